/*
 * Compares two JSON providers with different contracts and checks how damaged stored records are
 * salvaged. EngineJsonProvider maps fields and replaces nulls with empty values, while
 * LibraryJsonProvider also handles properties, dictionaries and dates and writes nulls. Small
 * nested types supply the cases, and most results are compared as exact text, so the order of
 * members matters.
 */
using System.Numerics;
using System.Text.Json.Serialization;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Tests;

public class JsonTests
{
    /// <summary>
    /// No member has the value 0, so an unset Suit is written as 0, and Hearts is 4 to tell a value
    /// from a position.
    /// </summary>
    public enum Suit { Spades = 1, Hearts = 4 }

    public class Column
    {
        public int Id;
        public byte[]? CardStates;
        public Suit Suit;
    }

    /// <summary>
    /// Mixes members that the two providers treat differently: nullable references, a vector, a
    /// dictionary, a date, a private field marked for inclusion, an ignored field and a property.
    /// </summary>
    public class Rules
    {
        public string? Name;
        public List<Column>? Columns;
        public Column? First;
        public Vector3 Offset;
        public float Speed = 1.5f;
        public Dictionary<Suit, int>? Counts;
        public DateTime Made;
        [JsonInclude] int _draws = 3;
        [JsonIgnore] public int Cached = 9;
        public int Draws { get => _draws; set => _draws = value; }
    }

    readonly EngineJsonProvider engine = new();
    readonly LibraryJsonProvider library = new();

    /// <summary>
    /// Null text, list and object become "", [] and a blank Column. The dictionary, the date, the
    /// ignored field and the property are left out.
    /// </summary>
    [Fact]
    public void Field_mapping_writes_fields_only_and_never_null()
    {
        var json = engine.ToJson(new Rules { Offset = new(1, 2, 3) });

        Assert.Equal(
            """{"Name":"","Columns":[],"First":{"Id":0,"CardStates":[],"Suit":0},"Offset":{"x":1,"y":2,"z":3},"Speed":1.5,"_draws":3}""",
            json);
    }

    /// <summary>
    /// Unknown names are skipped, Speed keeps its initial 1.5 because the text lacks it, and a null
    /// object still gives an instance.
    /// </summary>
    [Fact]
    public void Field_mapping_reads_what_it_knows_and_keeps_the_rest()
    {
        var rules = engine.FromJson<Rules>(
            """{"Columns":[{"Id":7,"CardStates":[0,0,1],"Suit":4}],"First":null,"_draws":1,"Unknown":{"a":[1]}}""");

        var column = Assert.Single(rules.Columns!);
        Assert.Equal((7, Suit.Hearts), (column.Id, column.Suit));
        Assert.Equal([0, 0, 1], column.CardStates!);
        Assert.NotNull(rules.First);
        Assert.Equal((1, 1.5f), (rules.Draws, rules.Speed));
    }

    /// <summary>
    /// The top level must be an object: lists, bare values, null, and empty or cut text all raise
    /// exactly ArgumentException.
    /// </summary>
    [Theory]
    [InlineData("[1,2]", typeof(Rules))]
    [InlineData("{\"Name\":", typeof(Rules))]
    [InlineData("", typeof(Rules))]
    [InlineData("null", typeof(Rules))]
    [InlineData("[1,2]", typeof(List<int>))]
    [InlineData("3", typeof(Suit))]
    public void Field_mapping_refuses_what_is_no_record(string json, Type type) =>
        Assert.Throws<ArgumentException>(() => engine.FromJson(json, type));

    /// <summary>
    /// The private _draws counts as a field and so precedes the property Draws. A Suit used as a
    /// key is written by name.
    /// </summary>
    [Fact]
    public void Full_serializer_writes_fields_then_properties_with_nulls()
    {
        var made = new DateTime(2024, 3, 15, 12, 30, 45, DateTimeKind.Utc);
        var json = library.ToJson(new Rules { Name = "Ü\"", Counts = new() { [Suit.Hearts] = 2 }, Made = made });

        Assert.Equal(
            """{"Name":"Ü\"","Columns":null,"First":null,"Offset":{"X":0,"Y":0,"Z":0},"Speed":1.5,"Counts":{"Hearts":2},"Made":"2024-03-15T12:30:45Z","_draws":3,"Draws":3}""",
            json);
        Assert.Equal(made, library.FromJson<Rules>(json).Made);
        Assert.Equal(2, library.FromJson<Rules>(json).Counts![Suit.Hearts]);
    }

    [Theory]
    [InlineData("4")]
    [InlineData("\"Hearts\"")]
    public void Full_serializer_reads_an_enumeration_by_number_or_name(string json) =>
        Assert.Equal(Suit.Hearts, library.FromJson<Suit>(json));

    /// <summary>
    /// As a value, a Suit is written as its number, unlike a dictionary key.
    /// </summary>
    [Fact]
    public void Full_serializer_writes_single_values() =>
        Assert.Equal(["4", "\"a\"", "null", "[1,2]"],
            new object?[] { Suit.Hearts, "a", null, new[] { 1, 2 } }.Select(library.ToJson));

    /// <summary>
    /// Collects members that are hard to restore: a readonly field, a private setter, lists without
    /// setters, an init property and a computed value.
    /// </summary>
    public class Kept
    {
        readonly List<int> hidden = [];

        public readonly int Fixed;

        public int Games { get; private set; }
        public int Wins { get; set; }
        public List<int> Scores { get; } = [7];
        public List<int> Shown => hidden;
        public Dictionary<string, Column> Months { get; init; } = [];
        public int Losses => Games - Wins;
    }

    class Foundation : Column
    {
        public bool IsAscend = true;
    }

    [Fact]
    public void Field_mapping_writes_the_fields_of_a_base_first() =>
        Assert.Equal("""{"Id":0,"CardStates":[],"Suit":0,"IsAscend":true}""", engine.ToJson(new Foundation()));

    /// <summary>
    /// Scores starts with 7 and must be replaced, not extended, and Shown can be filled only
    /// through the list it returns. Losses has nothing to store into, but 5 - 2 gives the same 3
    /// again.
    /// </summary>
    [Fact]
    public void Full_serializer_reads_back_every_member_that_it_writes()
    {
        const string json = """{"Fixed":1,"Games":5,"Wins":2,"Scores":[3,4],"Shown":[6],"Months":{},"Losses":3}""";
        Assert.Equal(json, library.ToJson(library.FromJson<Kept>(json)));
    }

    /// <summary>
    /// Read directly, the text is refused as a whole. Read from the preferences, Wins falls back to
    /// 0 and the second month loses its Suit but keeps its Id of 2. The text as it was stays under
    /// "kept.damaged".
    /// </summary>
    [Fact]
    public void One_wrong_value_is_refused_by_the_reader_and_costs_a_stored_record_only_that_value()
    {
        const string json = """{"Games":50,"Wins":"x","Months":{"2024 1":{"Id":1},"2024 2":{"Id":2,"Suit":[]}}}""";
        using var host = new HeadlessHost();
        host.Expect("could not be converted");
        host.Do(() =>
        {
            Assert.Throws<ArgumentException>(() => library.FromJson<Kept>(json));

            host.Stage.Preferences.SetText("kept", json);
            var kept = new PrefsDataProvider(library).GetValue("kept", new Kept());
            Assert.Equal((50, 0, 1, 2), (kept.Games, kept.Wins, kept.Months["2024 1"].Id, kept.Months["2024 2"].Id));
            Assert.Equal(json, host.Stage.Preferences.GetText("kept.damaged"));
        });
    }

    public record Pair(string Key, int Count = 0);

    public record Pairs(List<Pair>? Sure, Pair?[]? Unsure = null, Dictionary<int, string>? Names = null);

    /// <summary>
    /// A null second column means that the text is undamaged and comes back unchanged. In the third
    /// row, an entry without a usable Key is dropped, while a wrong Count merely falls back to 0.
    /// In the fourth, "x" is no int key and null no allowed value, so just "2" remains.
    /// </summary>
    [Theory]
    [InlineData("""{"Sure":null,"Unsure":[null],"Names":null}""", null)]
    [InlineData("null", """{"Sure":[],"Unsure":null,"Names":null}""")]
    [InlineData("""{"Sure":[null,{"Key":"a","Count":"x"},{"Key":null},{},7]}""", """{"Sure":[{"Key":"a","Count":0}],"Unsure":null,"Names":null}""")]
    [InlineData("""{"Names":{"1":null,"x":"a","2":"b"}}""", """{"Sure":null,"Unsure":null,"Names":{"2":"b"}}""")]
    public void A_stored_null_is_damage_only_where_the_record_declares_none(string stored, string? salvaged)
    {
        using var host = new HeadlessHost();
        host.Expect("Json");
        string? damage = null;
        var read = host.Do(() => StoredText.ReadOrSalvage(stored, library, new Pairs([]), out damage));
        Assert.Equal((salvaged ?? stored, salvaged != null), (library.ToJson(read), damage != null));
    }

    class Look
    {
        public Color Felt = "#1C7A63";
        public Ease Ease = Ease.OutBack;
    }

    [Fact]
    public void Settings_name_colours_and_eases_as_people_do()
    {
        const string json = """{"Felt":"#D23A34","Ease":"InOutCubic"}""";
        Assert.All(new IJsonProvider[] { engine, library }, provider =>
        {
            var look = provider.FromJson<Look>(json);
            Assert.Equal(("#D23A34", Ease.InOutCubic), (look.Felt, look.Ease));
            Assert.Equal(json, provider.ToJson(look));
            // An absent Ease leaves the initial object in place, the same instance and not a copy.
            Assert.Same(Ease.OutBack, provider.FromJson<Look>("{}").Ease);
        });
    }

    /// <summary>
    /// These cultures differ in decimal sign or calendar; under the Thai calendar, 2024 would be
    /// 2567.
    /// </summary>
    [Theory]
    [InlineData("de-DE")]
    [InlineData("ar-SA")]
    [InlineData("th-TH")]
    public void Numbers_and_dates_survive_every_language(string language)
    {
        using var machine = new MachineIn(language);
        var made = new DateTime(2024, 3, 15, 12, 30, 45, DateTimeKind.Utc);
        var back = library.FromJson<Rules>(library.ToJson(new Rules { Speed = -0.25f, Made = made }));
        Assert.Equal((-0.25f, made), (back.Speed, back.Made));
        // The digits are year, month, day, hour, minute and second in a row; 307 seconds below are
        // 5 × 60 + 7.
        Assert.Equal(20240315123045, made.ToSecondsPrecision());
        Assert.Equal("05:07", 307.ConvertToMMSS());
    }
}
