/*
 * Works the layout editor through its visible controls and checks what each edit does to the data
 * that would be saved. ReadFields turns the rules and the first layout into JSON, and Flatten
 * makes one "path value" line of each value, so a test can compare the lines before and after an
 * edit. The status text is the second witness: "spider" means nothing is unsaved, "spider*" means
 * something is. What a page lacks is read from its warning pictures by IncompletePages and from
 * the Problem texts.
 */
using System.Globalization;
using System.Numerics;
using System.Text.Json.Nodes;
using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.Tests.DevTools;

public sealed class EditorTabsTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each test case, so each InlineData row begins
    /// with an editor of its own and no edit reaches the next row.
    /// </summary>
    readonly SeenEditor editor = SeenEditor.Open();

    public void Dispose() => editor.Dispose();

    /// <summary>Each edit is "control > what changes in the file"; a control is clicked, or with "=" typed into.</summary>
    [Theory]
    [InlineData("Deck", "Hearts > Suits 5", "Spades > Suits 4", "Decks=-3 > DecksCount 3", "Decks/Row/Steps/chevron-up > DecksCount 4")]
    [InlineData("Foundation 2", "Max cards=26 > Foundations.1.MaxCards 26", "Same suit > Foundations.1.IsSameSuit false", "Ascending > Foundations.1.IsAscend false",
        "Position x=-3 > _columnPositions.1.x -3", "Position y=2 > _columnPositions.1.y 2",
        "Drop-down >", "Items/K > Foundations.1.StartRanks 4097", "Items/A > Foundations.1.StartRanks 4096", "Items/Any > Foundations.1.StartRanks 8191",
        "Items/None > Foundations.1.StartRanks 0")]
    [InlineData("Tableau 10", "Card states=00001 >", "Card states=0x02011 > Tableaux.9.CardStates.3 1", "A complete run goes home by itself > Tableaux.9.IsAutoMoveFullStack false")]
    [InlineData("Waste 1", "Draw count=3 > Wastes.0.DrawCount 3", "Pass limit=2 > Wastes.0.PassLimit 2", "Deals to the tableaux > Wastes.0.IsAutoDistribute false")]
    [InlineData("Stacking", "Max cards=12 > StackFormation.FormationMax 12", "Ascending > StackFormation.IsAscend true",
        "Same colour/Yes > StackFormation.SameColor 2", "Same suit/No > StackFormation.SameSuit 1")]
    [InlineData("Moving", "Max cards=5 > StackMovement.MovableMax 5", "Ascending > StackMovement.IsAscend true", "Depends on free cells > StackMovement.FreeCellDepended true",
        "Same colour/No > StackMovement.SameColor 3", "Same suit/Yes > StackMovement.SameSuit 0")]
    [InlineData("One card", "Matrix/Tableau/Foundation/ > SingleCardMatrix._rows.2.PossibleColumns 3", "Matrix/Tableau/Tableau/ > SingleCardMatrix._rows.2.PossibleColumns 1")]
    [InlineData("Stack", "Matrix/FreeCell/Waste/ > StackMatrix._rows.4.PossibleColumns 4")]
    [InlineData("Layout/Camera", "Size=-12 > _cameraOrthographicSize 12", "Position x=4 > _cameraPosition.x 4")]
    [InlineData("Card places", "Types/Waste >", "Cards 0..9 >", "Start place=2 > _columnTypeRules.1.CardRules.0.StartPlace 2", "End place=7 > _columnTypeRules.1.CardRules.0.EndPlace 7",
        "Offset y=-1 > _columnTypeRules.1.CardRules.0.ParentPositionOffset.y -1", "Face up/No > _columnTypeRules.1.CardRules.0.CardOpened 2",
        "Regular offset > _columnTypeRules.1.CardRules.0.PositionType 1", "Count places from the top > _columnTypeRules.1.CardRules.0.IsReverse true")]
    public void Each_control_changes_its_own_field_and_nothing_else(string page, params string[] edits)
    {
        // The edits of a row build on each other on this one page. Pages count from 1 and paths
        // from 0, so "Foundation 2" edits Foundations.1. StartRanks adds up one bit for each rank:
        // K joins A as 4096 + 1 = 4097, a click on A takes the 1 away again, and all 13 bits
        // together make 8191. A minus sign is dropped for Decks and Size but kept for positions.
        editor.Click(page);
        foreach (var edit in edits)
        {
            // "Decks=-3 > DecksCount 3" becomes the control ["Decks", "-3"] and the expected line
            // "DecksCount 3". The split is at " >" without a space behind it, so that "Drop-down
            // >" gives an empty expectation, which stands for an edit that changes no value.
            var (control, expected) = (edit.Split(" >")[0].Split('='), edit.Split(" >")[1].Trim());
            // Saving takes the star of the previous edit off the status. Without it, a step that
            // should change nothing would still find "spider*".
            editor.Host.Do(editor.Controller.Save);
            var before = ReadFields();

            // The pattern fits an array of exactly two parts, so a control without "=" falls
            // through to the click.
            if (control is [var label, var text]) editor.Enter(label, text);
            else editor.Click(control[0]);

            // Except keeps the lines that are new or have a new value. If an edit touched a second
            // field, its line would be joined on with a comma and the comparison would fail.
            Assert.Equal(expected, string.Join(", ", ReadFields().Except(before)));
            Assert.Equal(expected == "" ? "spider" : "spider*", editor.Status);
        }
    }

    [Fact]
    public void Looking_at_every_page_and_field_changes_nothing()
    {
        // The size has three decimals, so a field that wrote a shortened number back while it was
        // only being looked at would show up in the comparison.
        editor.Layout.CameraOrthographicSize = 9.123f;
        editor.Host.Do(editor.Controller.Save);
        // The saved layout is opened again before the values are read, so the comparison starts
        // from what the editor has loaded.
        editor.Click("Open", "spider");
        var before = ReadFields();

        // Fields and drop-downs are clicked and left again with nothing typed or chosen, because
        // taking and losing the focus must not count as an edit.
        editor.Click("Stacking", "Moving", "One card", "Stack", "Foundation 1", "Waste 1", "Pass limit/Row/Field", "Tableau 1", "Drop-down", "Beside");
        editor.Click("Card places", "Types/Tableau", "Cards 0..511", "Layout/Camera", "Size/Row/Field", "Deck");

        Assert.Equal(before, ReadFields());
        Assert.Equal("spider", editor.Status);
    }

    [Theory]
    [InlineData("Deck", "Decks", "two", "8")]
    [InlineData("Deck", "Decks", "-2147483648", "8")]
    [InlineData("Deck", "Decks", "2000000000", "2000000000")]
    [InlineData("Tableau 1", "Max cards", "x", "511")]
    [InlineData("Tableau 1", "Position y", "NaN", "0")]
    [InlineData("Layout/Camera", "Size", "0", "0")]
    public void A_wrong_value_is_refused_beside_its_field(string page, string label, string typed, string shown)
    {
        // "-2147483648" is a case of its own: Decks drops a minus sign, but the smallest int has
        // no positive counterpart. In the rows with "two", "-2147483648", "x" and "NaN" the field
        // ends on another value than the typed one, while 2000000000 and 0 stay readable beside
        // their refusal.
        editor.Click(page);
        editor.Enter(label, typed);

        Assert.NotEmpty(editor.Text(label + "/Refusal"));
        // Comparing only the start lets a field with decimals match, such as 0.00 for "0".
        Assert.StartsWith(shown, editor.Text(label + "/Row/Field"));
        Assert.Equal("spider", editor.Status);
    }

    [Theory]
    [InlineData("ar-SA", "-1.50")]
    [InlineData("fa-IR", "-1.50")]
    [InlineData("he-IL", "-1.50")]
    [InlineData("de-DE", "-1,50")]
    public void A_negative_number_can_be_typed_on_machines_of_every_language(string culture, string typed)
    {
        // The culture is set before the page opens, so that it holds for the texts the page shows
        // and for the number typed. In ar-SA, fa-IR and he-IL the culture's own negative sign can
        // differ from the plain hyphen of the keyboard or carry an invisible direction mark, and
        // de-DE takes a comma for the decimals.
        CultureInfo.CurrentCulture = new(culture);
        editor.Click("Tableau 1");
        editor.Enter("Position y", typed);

        Assert.Contains(-1.5f, editor.Layout.ColumnPositions.Select(place => place.Y));
        Assert.Equal(typed, editor.Text("Position y/Row/Field"));
    }

    [Fact]
    public void A_page_says_what_it_lacks_even_when_another_page_was_edited()
    {
        Assert.Empty(IncompletePages());

        // Hearts becomes a second suit beside Spades, so 8 decks of 13 ranks in 2 suits make 208
        // cards. The foundations still hold 104, which is why the Columns page gets a warning
        // although the edit was made on the Deck page.
        editor.Click("Hearts");
        Assert.Equal("Cards: 208", editor.Host.Find("DeckSettingsTab").Children[^1].Get<Caption>()!.Text);
        // Same colour starts with both answers allowed. The two clicks take away Yes and then No,
        // which leaves the Stacking page with no answer at all.
        editor.Click("Stacking", "Same colour/Yes", "Same colour/No", "Stack", "Matrix/Tableau/Tableau/", "Columns");
        Assert.Equal(["Columns", "Stacking", "Stack"], IncompletePages());
        Assert.Equal("The foundations hold 104 cards, but the deck has 208.", editor.Text("Footer/Problem"));

        // A new waste starts with a draw count that is refused, so its page shows a problem before
        // anything has been typed.
        editor.Click("Add/Waste");
        Assert.Equal("Draw count must be above 0.", editor.Text("Fields/Problem"));
        editor.Enter("Draw count", "1");
        // The Problem object stays in the tree once the draw count is right and is only switched
        // off, so the test asks for Active and not for a missing object.
        Assert.False(editor.Host.Find("Column/Fields").Find("Problem")!.Active);
    }

    [Fact]
    public void Card_rules_are_added_retitled_and_removed()
    {
        editor.Click("Card places", "Types/FreeCell", "Types/Tableau", "Types/FreeCell");
        // Single throws unless there is exactly one entry for FreeCell, so coming back to the type
        // must not add a second one. The list is kept for the check at the end, which holds only
        // if the page edits this very list.
        var rules = editor.Layout.ColumnTypeRules.Single(entry => entry.ColumnType == ColumnType.FreeCell).CardRules;
        Assert.Equal("spider", editor.Status);

        editor.Click("Add rule");
        editor.Enter("End place", "9");
        // The row is still found as "Cards 0..0", the name it was built with. Only its text
        // follows the new end place.
        Assert.Equal(("Cards 0..9", "spider*"), (editor.Text("Cards 0..0"), editor.Status));

        // The rule added last is the one that is selected, so Remove rule takes that one and
        // leaves the rule that ends at 9. No rule is selected afterwards, and the form for a rule
        // is empty.
        editor.Click("Add rule", "Remove rule");
        Assert.Equal(9, rules.Single().EndPlace);
        Assert.Empty(editor.Host.Find("Card rules/Rule").Children);
    }

    [Fact]
    public void The_camera_page_moves_the_view_and_the_limits_of_a_drag()
    {
        editor.Click("Layout/Camera");
        editor.Enter("Size", "20");
        editor.Enter("Position y", "0");
        editor.Drag("Tableau 1", new Vector2(0, -100));

        // A size of 20 is half the height of the view, so with the camera at y = 0 the lower edge
        // lies at -20. The drag has to stop just inside it, at about -18.6 with 0.6 to spare
        // either way. Index 8 is the place of Tableau 1 in the list of all columns.
        Assert.Equal(-20 + 1.4, editor.Layout.ColumnPositions[8].Y, 0.6);
    }

    /// <summary>
    /// A warning picture carries no page name itself, so the name is taken from the object it hangs
    /// on. The names come in the order of the tree, which the tests rely on when they compare whole
    /// lists.
    /// </summary>
    IEnumerable<string> IncompletePages() => editor.Host.Find("Pages").GetAllBelow<Image>()
        .Where(mark => mark.Picture!.Name == "warning").Select(mark => mark.Object.Parent!.Name);

    /// <summary>Every value of the rules and the first layout as it would be saved, with its path.</summary>
    List<string> ReadFields() => [.. new object[] { editor.Rules, editor.Layout }.SelectMany(record => Flatten(JsonNode.Parse(SeenEditor.ToJson(record))!, ""))];

    /// <summary>
    /// Each level adds ".name" or ".index" to the path, and path[1..] cuts off the dot in front:
    /// {"Foundations":[{"MaxCards":13}]} gives "Foundations.0.MaxCards 13". The root must therefore
    /// be an object or an array. A JSON null arrives here as a null node, on which ToJsonString
    /// would throw, so the records must hold none.
    /// </summary>
    static IEnumerable<string> Flatten(JsonNode node, string path) => node switch
    {
        JsonObject members => members.SelectMany(member => Flatten(member.Value!, $"{path}.{member.Key}")),
        JsonArray items => items.SelectMany((item, i) => Flatten(item!, $"{path}.{i}")),
        _ => [$"{path[1..]} {node.ToJsonString()}"],
    };
}
