using System.Numerics;
using Corvane.Stages;

namespace Corvane.Workshop.Sheets;

/// <summary>The controls and layouts of the stage: what the game's windows are put together from.</summary>
static class ControlsSheet
{
    static readonly Color Ink = "#1B2230", Muted = "#6B7480", Line = "#E6E8E6", Green = "#14705A", Soft = "#E4EFEB";

    public static void Build(SceneObject sheet)
    {
        sheet.Add(new Panel("#F3F5F3"));
        var columns = sheet.AddChild("Columns").Fill(24, 24, 24, 24);
        columns.Add(new Grid { CellSize = new(344, 472), Spacing = new(24), Align = new(0.5f, 0.5f) });
        Buttons(Card(columns, "Buttons"));
        Choices(Card(columns, "Choices"));
        List(Card(columns, "A long list"));
        Pages(Card(columns, "Pages"));
    }

    /// <summary>A white card with a title; what is added stands below it.</summary>
    static SceneObject Card(SceneObject parent, string title)
    {
        var card = parent.AddChild(title);
        card.Add(new Panel("#FFFFFF", 20) { Shadow = new(24, 6, Color.Black.Alpha(0.08f)) });
        card.Add(new Column { Padding = new(24, 24, 24, 20), Spacing = 12, StretchesWidth = true });
        Text(card, title, 22, 700, Ink);
        return card;
    }

    static Caption Text(SceneObject parent, string text, float size, int weight, Color color, Vector2? align = null) =>
        parent.AddChild(text, o => o.Add(new Caption { Text = text, Size = size, Weight = weight, Color = color, Align = align ?? new(0, 0.5f), TakesClicks = false })).Get<Caption>()!;

    static Button Push(SceneObject parent, string text, Color ground, Color ink)
    {
        var button = parent.AddChild(text);
        button.Add(new Panel(ground, 14));
        button.Add(new SizeHint { MinHeight = 48, PreferredHeight = 48 });
        Text(button, text, 17, 600, ink, new(0.5f, 0.5f)).Object.Fill();
        return button.Add(new Button());
    }

    static void Buttons(SceneObject card)
    {
        Text(card, "One filled button on a sheet, the next one soft, the last one plain text.", 15, 500, Muted);
        Push(card, "New game", Green, "#FFFFFF");
        Push(card, "Continue", Soft, Green);
        Push(card, "Not now", Color.White, Green);
        Push(card, "Switched off", Green, "#FFFFFF").Usable = false;
        card.AddChild("Spring").Add(new SizeHint { FlexibleHeight = 1 });
        var row = card.AddChild("Row");
        row.Add(new Row { Spacing = 12, StretchesWidth = true });
        Push(row, "Undo", Soft, Green);
        Push(row, "Hint", Soft, Green);
    }

    static void Choices(SceneObject card)
    {
        var field = card.AddChild("Name");
        field.Add(new Panel("#F3F5F3", 12) { Border = Line, BorderWidth = 1 });
        field.Add(new SizeHint { PreferredHeight = 48 });
        var text = field.Add(new TextField { Text = "Corvane" });
        (text.Caption.Color, text.Caption.Size) = (Ink, 17);
        text.Stage.Post(() => text.Stage.Input.Focus = text);
        foreach (var name in (string[])["Sound", "Left-handed", "Big cards"]) Switch(card, name, name != "Left-handed");
        card.AddChild("Line").Add(new Panel(Line)).Object.Add(new SizeHint { PreferredHeight = 1 });
        var suits = card.AddChild("Suits");
        suits.Add(new Panel("#F3F5F3", 12));
        suits.Add(new Row { Padding = Margins.All(4), Spacing = 4, StretchesWidth = true });
        suits.Add(new SizeHint { PreferredHeight = 52 });
        var group = suits.Add(new ToggleGroup());
        foreach (var name in (string[])["1 suit", "2 suits", "4 suits"])
        {
            var choice = suits.AddChild(name);
            choice.Add(new Panel(Color.Clear, 9));
            choice.Add(new SizeHint { PreferredHeight = 44 });
            var mark = choice.AddChild("Mark").Fill();
            mark.Add(new Panel(Color.White, 9) { Shadow = new(6, 1, Color.Black.Alpha(0.12f)), TakesClicks = false });
            Text(choice, name, 15, 600, Ink, new(0.5f, 0.5f)).Object.Fill();
            choice.Add(new Toggle { Group = group, Mark = mark, IsOn = name == "2 suits" });
        }
    }

    static void Switch(SceneObject card, string name, bool isOn)
    {
        var row = card.AddChild(name);
        row.Add(new Panel(Color.Clear));
        row.Add(new Row { Align = new(0, 0.5f) });
        row.Add(new SizeHint { PreferredHeight = 44 });
        Text(row, name, 17, 500, Ink).Object.Add(new SizeHint { FlexibleWidth = 1 });
        var track = row.AddChild("Track");
        track.Add(new Panel("#C9D1CE", 15) { TakesClicks = false });
        track.Add(new SizeHint { PreferredWidth = 50, PreferredHeight = 30 });
        var on = track.AddChild("On").Fill();
        on.Add(new Panel(Green, 15) { TakesClicks = false });
        var thumb = track.AddChild("Thumb");
        thumb.Add(new Panel(Color.White, 13) { Shadow = new(4, 1, Color.Black.Alpha(0.15f)), TakesClicks = false });
        (thumb.Size, thumb.X) = (new(26), isOn ? 10 : -10);
        var toggle = row.Add(new Toggle { Mark = on, IsOn = isOn });
        toggle.Changed += now => thumb.MoveXTo(now ? 10 : -10, 0.15);
    }

    static void List(SceneObject card)
    {
        var list = card.AddChild("List");
        list.Add(new SizeHint { FlexibleHeight = 1 });
        list.Add(new ScrollView());
        var cells = list.Add(new CellList { Source = new Days(), Spacing = 8 });
        list.Add(new Loader { Load = () => cells.Reload(0.3f) });
    }

    /// <summary>Fills a list once its size is known.</summary>
    sealed class Loader : Component
    {
        public required Action Load { get; init; }
        protected override void OnResized() => Load();
    }

    sealed class Days : ICellSource
    {
        public int CellCount => 365;
        public float GetCellSize(int index) => 56;

        public SceneObject GetCell(CellList list, int index)
        {
            var cell = list.Take(0, parent =>
            {
                var made = parent.AddChild("Day");
                made.Add(new Panel("#F3F5F3", 12));
                Text(made, "Title", 17, 600, Ink).Object.Fill(16);
                made.Add(new Button());
                return made;
            });
            cell.GetBelow<Caption>()!.Text = $"Day {index + 1}";
            return cell;
        }
    }

    static void Pages(SceneObject card)
    {
        var view = card.AddChild("View");
        view.Add(new SizeHint { FlexibleHeight = 1 });
        var scroll = view.Add(new ScrollView { Horizontal = true, Vertical = false });
        scroll.Content.Add(new Row());
        var pager = view.Add(new Pager());
        foreach (var (name, color) in ((string, Color)[])[("Spades", "#2C5282"), ("Hearts", "#D23A34"), ("Clubs", "#1C7A63")])
        {
            var page = scroll.Content.AddChild(name);
            page.Add(new SizeHint { PreferredWidth = 296, FlexibleHeight = 1 });
            page.AddChild("Ground").Fill().Add(new Panel(color, 16));
            Text(page, name, 28, 700, Color.White, new(0.5f, 0.5f)).Object.Fill();
        }
        var dots = card.AddChild("Dots");
        dots.Add(new Row { Spacing = 8, Align = new(0.5f, 0.5f) });
        for (var i = 0; i < 3; i++)
        {
            var (page, dot) = (i, dots.AddChild("Dot").Add(new Panel(i == 0 ? Green : Line, 4)));
            dot.Object.Add(new SizeHint { PreferredWidth = 8, PreferredHeight = 8 });
            pager.PageChanged += now => dot.ColorTo(now == page ? Green : Line, 0.2);
        }
    }
}
