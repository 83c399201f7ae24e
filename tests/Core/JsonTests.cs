using System.Numerics;
using System.Text.Json.Serialization;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Tests;

public class JsonTests
{
    public enum Suit { Spades = 1, Hearts = 4 }

    public class Column
    {
        public int Id;
        public byte[]? CardStates;
        public Suit Suit;
    }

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

    [Fact]
    public void Field_mapping_writes_fields_only_and_never_null()
    {
        var json = engine.ToJson(new Rules { Offset = new(1, 2, 3) });

        Assert.Equal(
            """{"Name":"","Columns":[],"First":{"Id":0,"CardStates":[],"Suit":0},"Offset":{"x":1,"y":2,"z":3},"Speed":1.5,"_draws":3}""",
            json);
    }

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

    [Theory]
    [InlineData("[1,2]", typeof(Rules))]
    [InlineData("{\"Name\":", typeof(Rules))]
    [InlineData("", typeof(Rules))]
    [InlineData("null", typeof(Rules))]
    [InlineData("[1,2]", typeof(List<int>))]
    [InlineData("3", typeof(Suit))]
    public void Field_mapping_refuses_what_is_no_record(string json, Type type) =>
        Assert.Throws<ArgumentException>(() => engine.FromJson(json, type));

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

    [Fact]
    public void Full_serializer_writes_single_values() =>
        Assert.Equal(["4", "\"a\"", "null", "[1,2]"],
            new object?[] { Suit.Hearts, "a", null, new[] { 1, 2 } }.Select(library.ToJson));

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
            Assert.Same(Ease.OutBack, provider.FromJson<Look>("{}").Ease);
        });
    }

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
        Assert.Equal(20240315123045, made.ToSecondsPrecision());
        Assert.Equal("05:07", 307.ConvertToMMSS());
    }
}
