using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>What surrounds the table while a deal is played: numbers and round buttons above, the bar below. It fits a window of any shape.</summary>
public sealed class GameHud : Component
{
    /// <summary>From this width on the numbers have room between the round buttons; below it they stand in a row of their own.</summary>
    const float RoomyWidth = 600;

    /// <summary>Below this height, in a wide window, the bar stands beside the cards, which need all of it.</summary>
    const float LowHeight = 600;

    /// <summary>The width in which the longest message takes two lines.</summary>
    const float LeastMessageWidth = 260;

    const float Edge = 12;

    /// <summary>Leads to the menu.</summary>
    public required Button Back { get; init; }

    /// <summary>Stands in the place of <see cref="Back"/> where there is no menu.</summary>
    public required Button NewGame { get; init; }

    public required Button Customize { get; init; }

    public required Button Settings { get; init; }

    public required HudStats Stats { get; init; }

    public required BottomButtons Bar { get; init; }

    /// <summary>Takes the bar's place when the deal can finish itself.</summary>
    public required Button Solve { get; init; }

    public required HintMessage Message { get; init; }

    public required TooltipGameScreen UndoTooltip { get; init; }

    /// <summary>The upper left corner of the room for the cards.</summary>
    public required SceneObject TopPoint { get; init; }

    /// <summary>The lower right corner of the room for the cards.</summary>
    public required SceneObject BottomPoint { get; init; }

    /// <summary>
    /// The stock's distance from the middle of the window, on a phone on its side. Once it is set, the bar of a low window
    /// stands below the stock, and the numbers keep to that side.
    /// </summary>
    public float? StockX
    {
        get;
        set
        {
            field = value;
            Arrange();
        }
    }

    /// <summary>The width of the table, in the plain layout: the bar's buttons share it, and the auto-solve button stands above them.</summary>
    public float? TableWidth
    {
        get;
        set
        {
            field = value;
            Arrange();
        }
    }

    /// <summary>The height of an ad banner at the lower edge. Bar, messages and cards stay above it.</summary>
    public float BannerHeight
    {
        get;
        set
        {
            field = value;
            Arrange();
        }
    }

    /// <summary>Whether the window is as flat as a phone on its side.</summary>
    public bool IsLow => Object.Height < LowHeight && Object.Width > Object.Height * 1.7f;

    float BottomLine => BannerHeight + Edge;

    /// <summary>The lowest height that cards may reach.</summary>
    float CardsLine => IsLow ? BottomLine : BottomLine + Bar.Object.Height + 4;

    /// <summary>How far the auto-solve button stands above the bar's place.</summary>
    float SolveLift => TableWidth == null || IsLow ? 0 : Bar.Object.Height + Edge;

    bool IsRoomy => Object.Width >= RoomyWidth;

    /// <summary>The height of the middle of the round buttons, from the upper edge.</summary>
    public float TopLine => IsLow ? -23 : -32;

    public static GameHud Build(SceneObject o, ILocalizationController texts) => o.Add(new GameHud
    {
        Back = HudButton.BuildRound(o.AddChild("Back"), "back"),
        NewGame = HudButton.BuildRound(o.AddChild("New"), "plus"),
        Customize = HudButton.BuildRound(o.AddChild("Customize"), "palette"),
        Settings = HudButton.BuildRound(o.AddChild("Settings"), "settings"),
        Stats = HudStats.Build(o.AddChild("Stats"), texts),
        Bar = BottomButtons.Build(o.AddChild("Bar")),
        Solve = BuildSolve(o),
        Message = HintMessage.Build(o.AddChild("Message")),
        UndoTooltip = TooltipGameScreen.Build(o.AddChild("Tooltip")),
        TopPoint = o.AddChild("Top"),
        BottomPoint = o.AddChild("Bottom"),
    });

    /// <summary>Hides every button, for a deal that only the tutorial leads through.</summary>
    public void HideButtons()
    {
        foreach (var part in (Component[])[Back, NewGame, Customize, Settings, Bar]) part.Object.Active = false;
    }

    /// <summary>Shows or hides the offer to finish the deal. In a low window, messages stand above it.</summary>
    public void ShowSolve(bool isOffered)
    {
        Solve.Object.Active = isOffered;
        PlaceMessage();
    }

    /// <summary>Shows the undo tooltip above its button, or beside it where the bar is upright.</summary>
    public void ShowUndoTooltip(string key) => UndoTooltip.Show(key, Bar.Undo.Object, beside: IsLow);

    protected override void OnCreated() => Bar.Resized += PlaceMessage;

    protected override void OnStarted() => Arrange();

    protected override void OnResized() => Arrange();

    void Arrange()
    {
        var inset = IsLow ? 6 : Edge;
        Put(Back.Object, new(0, 1), inset);
        Put(NewGame.Object, new(0, 1), inset);
        Put(Settings.Object, new(1, 1), -inset);
        Put(Customize.Object, new(1, 1), -inset - HudButton.RoundSize - 2);
        PlaceStats(inset + 2 * HudButton.RoundSize + 4);
        PlaceBar();

        TopPoint.Anchor = new(0, 1);
        TopPoint.Y = IsLow ? -46 : IsRoomy ? -64 : -116;
        BottomPoint.Anchor = new(1, 0);
        BottomPoint.Position = new(IsLow && StockX == null ? -Bar.Object.Width - 5 : 0, CardsLine);
        PlaceMessage();

        void Put(SceneObject button, Vector2 corner, float x)
        {
            button.Anchor = corner;
            button.Pivot = new(corner.X, 0.5f);
            button.Position = new(x, TopLine);
        }
    }

    /// <param name="corner">The width that the round buttons take on a side.</param>
    void PlaceStats(float corner)
    {
        var room = Object.Width - 2 * (IsRoomy ? corner : Edge);
        var (labelSize, valueSize) = IsLow ? (11, 17) : IsRoomy ? (13, 22) : (12, 20);
        Stats.Arrange(room, IsLow ? 112 : 160, labelSize, valueSize);
        var towardsHand = IsLow && StockX is { } stock ? MathF.Sign(stock) * (room - Stats.Object.Width) / 2 : 0;
        Stats.Object.Anchor = new(0.5f, 1);
        Stats.Object.Position = new(towardsHand, IsRoomy ? TopLine : -84);
    }

    void PlaceBar()
    {
        var bar = Bar.Object;
        Bar.FillsRow = TableWidth != null;
        Bar.Arrange(isUpright: IsLow, MathF.Min(Object.Width - 2 * Edge, TableWidth ?? Object.Width));
        bar.Anchor = new(0.5f, 0);
        bar.Pivot = new(0.5f, 0);
        var outermost = (Object.Width - bar.Width) / 2 - 5;
        bar.Position = new(IsLow ? Math.Clamp(StockX ?? outermost, -outermost, outermost) : 0, BottomLine);

        var solve = Solve.Object;
        solve.Anchor = new(0.5f, 0);
        solve.Pivot = new(0.5f, 0);
        solve.Position = new(0, BottomLine + SolveLift + 3);
        solve.Size = new(MathF.Min(Object.Width - 2 * Edge, 240), 52);
    }

    /// <summary>No pile reaches the room beside the bar, so the message stands there if it fits.</summary>
    void PlaceMessage()
    {
        var besideBar = (Object.Width - Bar.Object.Width) / 2 - 2 * Edge;
        var solve = Solve.Object;
        if (IsLow) Message.PlaceInMiddle(solve.Active ? solve.Y + solve.Height + 8 : BottomLine, Object.Width - 2 * (Bar.Object.Width + Edge));
        else if (besideBar >= LeastMessageWidth) Message.PlaceBeside(Bar.Object, Edge, besideBar);
        else Message.PlaceInMiddle(CardsLine + SolveLift + 8, Object.Width - 2 * Edge);
    }

    static Button BuildSolve(SceneObject o)
    {
        var solve = o.AddChild("Solve");
        solve.Active = false;
        solve.Add(new Panel(Color.White, 26) { Shadow = new(12, 3, Color.Black.Alpha(0.3f)) });
        var text = solve.AddFeltText("game_screen_solve", ProjectFontStyle.HeadlineBold, Felt.Dark).Shaded();
        text.Object.Fill(16, 0, 16);
        return solve.Add(new Button());
    }
}
