/*
 * Builds the HUD around the table and lays it out. Build creates the parts once; Arrange works out
 * their places from the window's size and the table's edges, and runs at creation, on resize and
 * when AlignWith brings new edges. Two separate tests shape the layout: IsRoomy goes by width
 * alone, while isLow finds a short, wide window, where PlaceBar turns the row of buttons into a
 * column. ShowRecord and Arrange apply the same rule for when the record is visible, so the two
 * have to change together.
 */
using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>What surrounds the table while a deal is played: its numbers above and the buttons below. It fits into a window of any shape.</summary>
public sealed class GameHud : Component
{
    static readonly Color Gold = "#E9C46A";
    static readonly Color RecordColor = Color.White.Alpha(0.7f);

    /// <summary>From this width on there is room for the stage and the record beside the other numbers.</summary>
    const float RoomyWidth = 600;

    /// <summary>Below this height, in a wide window, the buttons stand beside the cards, which need all of it.</summary>
    const float LowHeight = 600;

    const float Edge = 12;

    (float Left, float Right) table = (-300, 300);

    public required HudStat Score { get; init; }
    public required HudStat Time { get; init; }
    public required HudStat MovesMade { get; init; }
    public required Caption StageText { get; init; }
    public required Caption RecordText { get; init; }

    /// <summary>What holds the buttons.</summary>
    public required SceneObject Bar { get; init; }

    public required HudButton Menu { get; init; }
    public required HudButton NewGame { get; init; }
    public required HudButton Hint { get; init; }
    public required HudButton Undo { get; init; }

    /// <summary>Takes the bar's place when the deal can finish itself.</summary>
    public required Button Solve { get; init; }

    public required HintMessage Message { get; init; }
    public required SceneObject TopPoint { get; init; }
    public required SceneObject BottomPoint { get; init; }

    public bool IsSolveOffered
    {
        get => Solve.Object.Active;
        set => (Solve.Object.Active, Bar.Active) = (value, !value);
    }

    public static GameHud Build(SceneObject o)
    {
        var bar = o.AddChild("Bar");
        bar.Add(new Panel("#062A239E", 30));
        return o.Add(new GameHud
        {
            Score = HudStat.Build(o.AddChild("Score"), "game_score", FormatNumber),
            Time = HudStat.Build(o.AddChild("Time"), "game_time", FormatTime),
            MovesMade = HudStat.Build(o.AddChild("Moves"), "game_moves", FormatNumber),
            StageText = o.AddChild("Stage").Add(new Caption { Size = 18, LeastSize = 11, Weight = 600, Wraps = false, TakesClicks = false }),
            RecordText = o.AddChild("Record").Add(new Caption
            {
                Size = 16,
                LeastSize = 11,
                Wraps = false,
                Color = RecordColor,
                Align = new(1, 0.5f),
                TakesClicks = false,
            }),
            Bar = bar,
            Menu = HudButton.Build(bar.AddChild("Menu"), "menu", "game_screen_menu"),
            NewGame = HudButton.Build(bar.AddChild("New"), "plus", "game_screen_new"),
            Hint = HudButton.Build(bar.AddChild("Hint"), "hint", "game_screen_hint"),
            Undo = HudButton.Build(bar.AddChild("Undo"), "undo", "game_screen_undo"),
            Solve = BuildSolve(o),
            Message = HintMessage.Build(o.AddChild("Message")),
            TopPoint = o.AddChild("Top"),
            BottomPoint = o.AddChild("Bottom"),
        });
    }

    /// <summary>Stands the numbers above the table, whose edges are given from the middle of the window.</summary>
    public void AlignWith(float left, float right)
    {
        // Unchanged edges cost no new layout.
        if (table == (left, right)) return;
        table = (left, right);
        Arrange();
    }

    /// <summary>Shows the record to beat, or the score in gold once no record is left.</summary>
    public void ShowRecord(string text, bool isBeaten)
    {
        RecordText.Text = text;
        // The text is kept even while hidden, so that Arrange can bring it back when the window
        // grows to 600 or wider.
        RecordText.Object.Active = IsRoomy && text != "";
        // A caption that already has its colour is left alone, so that repeated calls do not start
        // the motion again.
        foreach (var (caption, usual) in ((Caption, Color)[])[(RecordText, RecordColor), (Score.Value, Color.White)])
            if (caption.Color != (isBeaten ? Gold : usual))
                caption.ColorTo(isBeaten ? Gold : usual, 0.3);
    }

    protected override void OnCreated() => Arrange();

    protected override void OnResized() => Arrange();

    bool IsRoomy => Object.Width >= RoomyWidth;

    void Arrange()
    {
        var (width, height) = (Object.Width, Object.Height);
        // Both conditions must hold: 844 by 390 is low, as 390 * 1.7 = 663, but 1000 by 590 is
        // not, as 590 * 1.7 = 1003.
        var isLow = height < LowHeight && width > height * 1.7f;
        var (labelSize, valueSize) = isLow ? (11, 17) : IsRoomy ? (13, 22) : (12, 20);
        var (middle, span) = ((table.Left + table.Right) / 2, table.Right - table.Left);
        // With room, a table 600 wide gives columns of 96; the limits take over below a span of
        // 575 and above about 1031. Without room, the three numbers share the window's whole
        // width.
        var column = IsRoomy ? Math.Clamp(span * 0.16f, 92, 165) : width / 3;
        var line = isLow ? -20 : IsRoomy ? -32 : -36;
        PlaceStat(Score, -1);
        PlaceStat(Time, 0);
        PlaceStat(MovesMade, 1);

        StageText.Object.Active = IsRoomy;
        RecordText.Object.Active = IsRoomy && RecordText.Text != "";
        // The three columns reach 1.5 columns to each side of the table's middle. What remains up
        // to its edge, less a gap of 8, goes to the stage or the record: 300 - 144 - 8 = 148 for a
        // table of 600, and 0 where nothing remains.
        var corner = MathF.Max(span / 2 - column * 1.5f - 8, 0);
        PlaceCorner(StageText.Object, 0, table.Left);
        PlaceCorner(RecordText.Object, 1, table.Right);

        // Has to come before the bottom point and the message, which are placed by the bar's new
        // width and height.
        PlaceBar(isLow);
        Put(Solve.Object, new(0.5f, 0), new(0, Edge + 4), new(MathF.Min(width - 2 * Edge, 240), 52));
        Put(TopPoint, new(0, 1), new(0, isLow ? -42 : IsRoomy ? -62 : -74), default);
        // Left of the column, at -70 - 5 = -75, or above the row, at 58 + 12 + 4 = 74 in a roomy
        // window.
        Put(BottomPoint, new(1, 0), isLow ? new(-Bar.Width - 5, Edge) : new(0, Bar.Height + Edge + 4), default);
        Message.Place(isLow ? Edge : Bar.Height + Edge + 12, width - 2 * Edge);

        void PlaceStat(HudStat stat, int place)
        {
            stat.Object.Anchor = new(0.5f, 1);
            stat.Object.Position = new((IsRoomy ? middle : 0) + place * column, line);
            stat.Arrange(column, labelSize, valueSize);
        }

        // The pivot follows the side, so the stage extends rightwards from the table's left edge
        // and the record leftwards from its right edge.
        void PlaceCorner(SceneObject o, int side, float x) =>
            (o.Anchor, o.Pivot, o.Position, o.Size) = (new(0.5f, 1), new(side, 0.5f), new(x, line), new(corner, 28));
    }

    /// <summary>A row below the cards, or a column beside them.</summary>
    void PlaceBar(bool isLow)
    {
        HudButton[] buttons = [Menu, NewGame, Hint, Undo];
        if (isLow)
            Put(Bar, new(1, 0.5f), new(-5, -14), new(70, buttons.Length * 62 + 16));
        else
            Put(Bar, new(0.5f, 0), new(0, Edge), new(MathF.Min(Object.Width - 2 * Edge, 505), IsRoomy ? 58 : 56));
        // The outer buttons keep clear of the bar's round ends.
        var (length, round) = isLow ? (Bar.Height, 8) : (Bar.Width, 12);
        // A row at its full 505 gives each button (505 - 24) / 4 = 120.25; the column of 4 * 62 +
        // 16 = 264 gives 62.
        var step = (length - 2 * round) / buttons.Length;
        for (var i = 0; i < buttons.Length; i++)
        {
            // Fill takes insets, so the far one is whatever lies beyond this button's step. The
            // extra 1 or 2 at both ends leaves gaps of 2 in the column and 4 in the row.
            var start = round + i * step;
            if (isLow)
                buttons[i].Object.Fill(3, length - start - step + 1, 3, start + 1);
            else
                buttons[i].Object.Fill(start + 2, 4, length - start - step + 2, 4);
        }
    }

    /// <summary>
    /// The anchor doubles as the pivot, so an object placed at an edge touches it with its own
    /// matching edge, and the position is the gap between them.
    /// </summary>
    static void Put(SceneObject o, Vector2 anchor, Vector2 position, Vector2 size) =>
        (o.Anchor, o.Pivot, o.Position, o.Size) = (anchor, anchor, position, size);

    static string FormatNumber(int number) => LocalizationController.Instance!.NumberFormatter.FormatNumber(number);

    /// <summary>
    /// Minutes do not roll over into hours: 3725 seconds give 62:05.
    /// </summary>
    static string FormatTime(int seconds) => $"{seconds / 60}:{seconds % 60:00}";

    static Button BuildSolve(SceneObject o)
    {
        var solve = o.AddFilledButton("game_screen_solve");
        solve.Object.Active = false;
        solve.Get<Panel>()!.Shadow = new(12, 3, Color.Black.Alpha(0.3f));
        return solve;
    }
}
