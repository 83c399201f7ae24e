using System.Numerics;
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>What is shown over the table while a deal is played: score, time and moves above, the buttons below.</summary>
public sealed class GameScreenVc : AbstractWindowViewController, IGameScreen, ITimedWindow, IOpen<string>
{
    static readonly Color BarColor = "#062A239E";
    static readonly Color LabelColor = Color.White.Alpha(0.7f);

    CorvaneGame game = null!;
    CoreGameController controller = null!;
    GameController table = null!;
    IScoreProvider score = null!;
    VisualHintController hints = null!;

    public override string ScreenId => "game_screen";

    public required Caption StageText { get; init; }
    public required Caption Best { get; init; }
    public required Caption[] Stats { get; init; }
    public required SceneObject Bar { get; init; }
    public required Button NewGame { get; init; }
    public required Button Hint { get; init; }
    public required Button Undo { get; init; }
    public required Button Solve { get; init; }
    public required HintMessage Message { get; init; }
    public required SceneObject TopPoint { get; init; }
    public required SceneObject BottomPoint { get; init; }

    public SceneObject? MedievalImageAnchor => null;
    public SceneObject? TutorialVc => null;
    public bool ToResultsButtonShown => false;
    public bool ScreenReady { get; private set; }

    public static GameScreenVc Build(SceneObject window)
    {
        window.Fill();
        var stats = new[] { "game_score", "game_time", "game_moves" }.Select(key => AddStat(window, key)).ToArray();
        var bar = window.AddChild("Bar");
        bar.Add(new Panel(BarColor, 27));
        var row = bar.Add(new Row { StretchesWidth = true, StretchesHeight = true, Padding = new(12, 0, 12, 0) });
        return window.Add(new GameScreenVc
        {
            StageText = AddCorner(window, "Stage", 0, Color.White),
            Best = AddCorner(window, "Best", 1, LabelColor),
            Stats = stats,
            Bar = bar,
            NewGame = AddButton(bar, "New", "plus", "game_screen_new"),
            Hint = AddButton(bar, "Hint", "hint", "game_screen_hint"),
            Undo = AddButton(bar, "Undo", "undo", "game_screen_undo"),
            Solve = AddSolve(window),
            Message = HintMessage.Build(window.AddChild("Message")),
            TopPoint = window.AddChild("Top"),
            BottomPoint = window.AddChild("Bottom"),
        });
    }

    public void Open(string data) { }

    public void HideFadeImage() { }

    public void HideUI(bool instant, Action? onHidden) => Fade(0, instant, onHidden);

    public void ShowUI(bool instant, Action? onShown) => Fade(1, instant, onShown);

    public void SetPlacement(string placement) { }

    public void ShowHint(string hintKey) => Message.Show(hintKey);

    public void ShowUndoTooltip(string locKey) => Message.Show(locKey);

    public void SetBannerWaferColor(Color color) { }

    public void ResizeWellDonePanel(float preferredWidth, float positionY) { }

    public void OnGameFieldReady() { }

    public void ShowLandscapeTutorial(bool instant) { }

    protected override void OnInit()
    {
        game = ProjectContext.GetInstance<GamesManager>()!.Game!;
        controller = ProjectContext.GetInstance<CoreGameController>()!;
        table = (GameController)ProjectContext.GetInstance<IGameTable>()!;
        score = ProjectContext.GetInstance<IScoreProvider>()!;
        hints = ProjectContext.GetInstance<VisualHintController>()!;
        score.OnTotalScoreChanged += ShowScore;
        controller.OnSecondsChanged += ShowTime;
        controller.MoveExecutor.OnMovesCountChanged += ShowMoves;
        controller.OnAutoSolveStateChanged += ShowSolve;
        hints.HintChanged += (index, count) => Message.Show("hint_move_x_of_y", index + 1, count);
        hints.HintAnimationsFinished += Message.Hide;
        table.AutoSolveStarted += _ => ShowSolve(false);
        var run = ProjectContext.GetInstance<HighScoreProvider>()!;
        StageText.Says("newloop_stage", run.CurrentStage);
        Best.Says("common_best", run.CurrentHighScore);
        ShowScore(score.TotalScore);
        ShowTime(game.Stats.TimeInSeconds);
        ShowMoves(game.Stats.MovesCount);
        ShowSolve(game.Stats.AutoSolveShowed);
        Arrange();
    }

    protected override void OnSubscribe()
    {
        NewGame.Clicked += OnNewGame;
        Hint.Clicked += OnHint;
        Undo.Clicked += OnUndo;
        Solve.Clicked += table.AutoSolve;
    }

    protected override void OnUnsubscribe()
    {
        NewGame.Clicked -= OnNewGame;
        Hint.Clicked -= OnHint;
        Undo.Clicked -= OnUndo;
        Solve.Clicked -= table.AutoSolve;
    }

    protected override void OnResized() => Arrange();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (score != null)
            score.OnTotalScoreChanged -= ShowScore;
    }

    void Arrange()
    {
        var wide = Stage.Screen.IsWide;
        for (var i = 0; i < Stats.Length; i++)
        {
            var stat = Stats[i].Object.Parent!;
            stat.Anchor = new(wide ? 0.5f : (i + 0.5f) / Stats.Length, 1);
            stat.Position = new(wide ? (i - 1) * 150 : 0, wide ? -30 : -34);
        }
        StageText.Object.Active = Best.Object.Active = wide;
        Bar.Anchor = new(0.5f, 0);
        Bar.Pivot = new(0.5f, 0);
        Bar.Position = new(0, 12);
        Bar.Size = new(wide ? 460 : MathF.Min(Object.Width - 24, 520), 56);
        (TopPoint.Anchor, TopPoint.Position) = (new(0.5f, 1), new(0, wide ? -62 : -74));
        (BottomPoint.Anchor, BottomPoint.Position) = (new(0.5f, 0), new(0, 74));
        ScreenReady = true;
    }

    void OnNewGame() => ProjectContext.GetInstance<GamesManager>()!.StartNewHighScoreGame(ScreenId);

    void OnHint()
    {
        var hint = ProjectContext.GetInstance<IHintProvider>()!.GetHint();
        if (!hints.IsAnimating && hint.HintType != HintType.GeneralMoves)
            Message.Show(hint.HintType switch
            {
                HintType.EmptyColumn => "hint_move_to_empty_column",
                HintType.OpenCard => "hint_deal_cards",
                _ => "hint_no_moves",
            });
        hints.ShowOrStopHint(hint, showSpecialHint: false);
    }

    void OnUndo()
    {
        hints.Stop();
        table.Undo();
    }

    void ShowScore(int total) => Stats[0].Text = Format(total);

    void ShowTime(int seconds) => Stats[1].Text = $"{seconds / 60}:{seconds % 60:00}";

    void ShowMoves(int count) => Stats[2].Text = Format(count);

    void ShowSolve(bool offered) => Solve.Object.Active = offered;

    static string Format(int number) => LocalizationController.Instance!.NumberFormatter.FormatNumber(number);

    void Fade(float alpha, bool instant, Action? onFaded)
    {
        var group = Get<Group>()!;
        if (!instant)
        {
            group.FadeTo(alpha, 0.25).OnEnded(() => onFaded?.Invoke());
            return;
        }
        group.Alpha = alpha;
        onFaded?.Invoke();
    }

    static Caption AddStat(SceneObject window, string key)
    {
        Caption? value = null;
        window.AddChild(key, stat =>
        {
            stat.Size = new(120, 44);
            var label = stat.AddChild("Label").Fill(bottom: 26);
            label.Add(new Caption { Size = 12, Color = LabelColor, Align = new(0.5f), TakesClicks = false }).Says(key);
            var number = stat.AddChild("Value").Fill(top: 18);
            value = number.Add(new Caption { Size = 21, Weight = 700, Align = new(0.5f), TabularFigures = true, TakesClicks = false });
        });
        return value!;
    }

    static Caption AddCorner(SceneObject window, string name, float side, Color color)
    {
        var corner = window.AddChild(name);
        corner.Anchor = new(side, 1);
        corner.Pivot = new(side, 0.5f);
        corner.Position = new(side == 0 ? 46 : -46, -34);
        corner.Size = new(220, 24);
        return corner.Add(new Caption { Size = side == 0 ? 17 : 15, Weight = side == 0 ? 600 : 500, Color = color, Align = new(side, 0.5f), TakesClicks = false });
    }

    static Button AddButton(SceneObject bar, string name, string icon, string key)
    {
        Button? button = null;
        bar.AddChild(name, o =>
        {
            o.Add(new Panel(Color.White, 16));
            button = o.Add(new Button
            {
                Colors = new()
                {
                    Normal = Color.White.Alpha(0), Over = Color.White.Alpha(0.07f), Pressed = Color.White.Alpha(0.14f),
                    Selected = Color.White.Alpha(0.07f), Disabled = Color.White.Alpha(0),
                },
            });
            var sign = o.AddChild("Icon");
            (sign.Anchor, sign.Position, sign.Size) = (new(0.5f, 1), new(0, -21), new(28));
            sign.Add(new Image($"pictures/icons/{icon}") { TakesClicks = false });
            var text = o.AddChild("Text");
            (text.Anchor, text.Position, text.Size) = (new(0.5f, 0), new(0, 13), new(90, 14));
            text.Add(new Caption { Size = 11, Color = Color.White.Alpha(0.85f), Align = new(0.5f), TakesClicks = false }).Says(key);
        });
        return button!;
    }

    static Button AddSolve(SceneObject window)
    {
        Button? button = null;
        window.AddChild("Solve", o =>
        {
            (o.Anchor, o.Pivot, o.Position, o.Size) = (new(0.5f, 0), new(0.5f, 0), new(0, 80), new(180, 48));
            o.Add(new Panel("#14705A", 24) { Shadow = new(8, 2, Color.Black.Alpha(0.3f)) });
            button = o.Add(new Button());
            o.AddChild("Text").Fill().Add(new Caption { Size = 17, Weight = 600, Align = new(0.5f), TakesClicks = false }).Says("game_screen_solve");
        });
        return button!;
    }
}
