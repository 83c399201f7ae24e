/*
 * Builds one sheet of four titled cards in a grid, each filled by its own method with live
 * controls: buttons, choices, a long scrolling list and swipeable pages. Build makes the
 * background and the grid first, and Card returns the object that the filling method adds to.
 * Steps that depend on the finished layout are put off, either by posting them to the stage or by
 * waiting for a resize.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Workshop.Sheets;

/// <summary>The pieces that windows are put together from, side by side.</summary>
static class ControlsSheet
{
    public static void Build(SceneObject sheet)
    {
        sheet.Add(new Panel()).Themed(CommonThemeColor.Background);
        var columns = sheet.AddChild("Columns").Fill(24, 24, 24, 24);
        // Two cells side by side need 2 * 344 + 24 = 712 units, and all four in one row need 1448.
        columns.Add(new Grid { CellSize = new(344, 472), Spacing = new(24), Align = new(0.5f, 0.5f) });
        Buttons(Card(columns, "Buttons"));
        Choices(Card(columns, "Choices"));
        List(Card(columns, "A long list"));
        Pages(Card(columns, "Pages"));
    }

    /// <summary>A white card with a title; what is added stands below it.</summary>
    static SceneObject Card(SceneObject parent, string title)
    {
        // The title serves both as the object's name and as the text shown at the top of the card.
        var card = parent.AddChild(title);
        card.Add(new Panel(Color.White, 20)).Themed(CommonThemeColor.Background2);
        card.Add(new Column { Padding = new(24, 24, 24, 20), Spacing = 12, StretchesWidth = true });
        card.AddText(null, ProjectFontStyle.Title2Bold).Text = title;
        return card;
    }

    static void Buttons(SceneObject card)
    {
        var note = card.AddText(null, ProjectFontStyle.SubheadlineDefault, CommonThemeColor.Label2);
        note.Text = "One filled button on a sheet, the next one soft, the last one plain text.";
        card.AddFilledButton("game_newgame");
        card.AddSoftButton("common_continue");
        card.AddPlainButton("common_cancel");
        card.AddFilledButton("common_play").Usable = false;
        // Takes up the height that is left over, which pushes the row below it to the bottom of
        // the card.
        card.AddChild("Spring").Add(new SizeHint { FlexibleHeight = 1 });
        var row = card.AddChild("Row");
        row.Add(new Row { Align = new(0.5f), Spacing = 16 });
        row.AddRoundButton("cup");
        row.AddProgressRing(64).SetProgress(0.7f);
        row.AddSpinner();
    }

    static void Choices(SceneObject card)
    {
        var field = card.AddChild("Name");
        field.Add(new Panel(Color.White, 12) { BorderWidth = 1, Border = "#E6E8E6" }).Themed(CommonThemeColor.Background);
        field.Add(new SizeHint { PreferredHeight = 48 });
        var text = field.Add(new TextField { Text = "Corvane" });
        text.Caption.Themed(CommonThemeColor.Label);
        // Focus is given by a posted action, after this method has gone on to build the rest of
        // the card, and not while the field is still being put together.
        text.Stage.Post(() => text.Stage.Input.Focus = text);
        var rows = card.AddRows();
        rows.AddSwitch("settings_sound").SetIsOn(true);
        rows.AddSwitch("settings_left_hand");
        rows.AddRow("settings_suits").Value.Says("settings_suitsmode_suits2");
        var suits = card.AddSegments();
        // The callback receives the index of the chosen segment and selects it on the same
        // control, so a choice here moves the selection and does nothing else.
        suits.Init(new([("1", 0), ("2", 0), ("4", 7)], index => suits.SelectControl(index, animated: true)));
        // Index 1 is the segment "2", in keeping with the row above that names two suits. It
        // follows Init, which supplies the segments to select from.
        suits.SelectControl(1, animated: false);
    }

    static void List(SceneObject card)
    {
        var list = card.AddChild("List");
        list.Add(new SizeHint { FlexibleHeight = 1 });
        list.Add(new ScrollView());
        var cells = list.Add(new CellList { Source = new Days(), Spacing = 8 });
        // The loader runs on every resize, so the cells are laid out again whenever the list gets
        // another size, not just the first time.
        list.Add(new Loader { Load = () => cells.Reload(0.3f) });
    }

    static void Pages(SceneObject card)
    {
        var pages = card.AddPages(340);
        // The cast gives the tuples a Color as their second part, so that the colour strings are
        // converted.
        foreach (var (name, color) in ((string, Color)[])[("Spades", "#2C5282"), ("Hearts", "#D23A34"), ("Clubs", "#1C7A63")])
        {
            pages.AddPage(page =>
            {
                page.Add(new Panel(color, 16));
                page.AddText(null, ProjectFontStyle.Title1Bold, CommonThemeColor.Label4).Centred().Text = name;
            });
        }
        // Posted so that the first page is chosen after the three pages have been added and this
        // method has returned.
        card.Stage.Post(() => pages.GoTo(0, animated: false));
    }

    /// <summary>Fills a list once its size is known.</summary>
    sealed class Loader : Component
    {
        public required Action Load { get; init; }
        protected override void OnResized() => Load();
    }

    /// <summary>
    /// Supplies 365 cells of equal height. With the list's spacing of 8 each day takes 64 units, so
    /// the content is far taller than its card and has to scroll.
    /// </summary>
    sealed class Days : ICellSource
    {
        public int CellCount => 365;
        public float GetCellSize(int index) => 56;

        public SceneObject GetCell(CellList list, int index)
        {
            var cell = list.Take(0, parent =>
            {
                var made = parent.AddChild("Day");
                made.Add(new Panel(Color.White, 12)).Themed(CommonThemeColor.Background);
                made.AddText(null, ProjectFontStyle.HeadlineBold).Object.Fill(16);
                made.Add(new Button());
                return made;
            });
            // Set outside the function that makes a cell, so the text fits this index whether the
            // cell was just made or had been used before. Index 0 reads "Day 1".
            cell.GetBelow<Caption>()!.Text = $"Day {index + 1}";
            return cell;
        }
    }
}
