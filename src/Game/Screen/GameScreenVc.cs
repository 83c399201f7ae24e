using System.Numerics;
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>The screen over the table while a deal is played: it shows how the deal stands, and does what the player asks for.</summary>
public sealed class GameScreenVc : AbstractWindowViewController, IGameScreen, ITimedWindow, IReportedScreen, IOpen<string>
{
    const double FadeSeconds = 0.25;

    CorvaneGame game = null!;
    CoreGameController controller = null!;
    GameController table = null!;
    GamesManager games = null!;
    HighScoreProvider run = null!;
    MoveAdvice advice = null!;
    EventManagerCorvane events = null!;
    InputLocker inputLocker = null!;
    AudioManager audio = null!;
    DealQuestions questions = null!;
    bool wantsUndo, wasLocked;

    public override string ScreenId => "game_screen";

    public required GameHud Hud { get; init; }

    /// <summary>Fades everything of the screen but what covers the table.</summary>
    public required Group HudGroup { get; init; }

    /// <summary>Covers the table while something else is shown.</summary>
    public required Panel FadeImage { get; init; }

    public required NextStageView NextStage { get; init; }

    /// <summary>Stands in the middle of the cards that celebrate a won deal.</summary>
    public required Caption WellDone { get; init; }

    /// <summary>Covers the screen while a won deal is celebrated.</summary>
    public required Button SkipWinAnimation { get; init; }

    public SceneObject? MedievalImageAnchor => null;
    public SceneObject? TutorialVc => null;
    public SceneObject TopPoint => Hud.TopPoint;
    public SceneObject BottomPoint => Hud.BottomPoint;
    public bool ToResultsButtonShown => false;
    public bool ScreenReady { get; private set; }

    /// <summary>Where the player came from.</summary>
    public string Placement { get; private set; } = "";

    /// <summary>Whether the next deal has begun, and this one is only seen until white has covered it.</summary>
    bool IsLeft => games.Game != game;

    public static GameScreenVc Build(SceneObject window)
    {
        window.Fill();
        var fade = window.AddChild("Fade").Fill();
        var skip = window.AddChild("Skip").Fill();
        skip.Active = false;
        skip.Add(new Panel(Color.Clear));
        var wellDone = skip.AddChild("Well done");
        wellDone.Size = new(280, 80);
        var tap = skip.AddChild("Text");
        (tap.Anchor, tap.Position, tap.Size) = (new(0.5f, 0), new(0, 48), new(300, 24));
        tap.Add(new Caption { Size = 15, Color = Color.White.Alpha(0.7f), Align = new(0.5f), TakesClicks = false }).Says("game_screen_skip");
        var hud = window.AddChild("Hud").Fill();
        return window.Add(new GameScreenVc
        {
            SafeArea = hud.Add(new CorvaneSafeArea()),
            HudGroup = hud.Add(new Group()),
            Hud = GameHud.Build(hud),
            FadeImage = fade.Add(new Panel(Color.Clear) { TakesClicks = false }),
            NextStage = NextStageView.Build(window.AddChild("Next stage")),
            WellDone = wellDone.Add(new Caption { Size = 40, LeastSize = 20, Weight = 700, Align = new(0.5f), TakesClicks = false }).Says("win_screen_solved"),
            SkipWinAnimation = skip.Add(new Button()),
        });
    }

    public void Open(string data) => SetPlacement(data);

    public void SetPlacement(string placement) => Placement = placement;

    public void HideFadeImage() => FadeImage.Color = Color.Clear;

    public void HideUI(bool instant, Action? onHidden) => Fade(0, instant, onHidden);

    public void ShowUI(bool instant, Action? onShown) => Fade(1, instant, onShown);

    public void ShowHint(string hintKey) => advice.Say(hintKey);

    public void ShowUndoTooltip(string locKey) => advice.Say(locKey);

    /// <summary>There is no banner whose ground could have a colour.</summary>
    public void SetBannerWaferColor(Color color) { }

    public void ResizeWellDonePanel(float preferredWidth, float positionY)
    {
        var o = WellDone.Object;
        o.Width = preferredWidth;
        o.Y = positionY - o.Height / 2;
    }

    /// <summary>The cards find their place by themselves.</summary>
    public void OnGameFieldReady() { }

    /// <summary>Nobody turns a desktop round.</summary>
    public void ShowLandscapeTutorial(bool instant) { }

    protected override void OnInit()
    {
        games = ProjectContext.Require<GamesManager>();
        game = games.Game!;
        controller = ProjectContext.Require<CoreGameController>();
        table = ProjectContext.Require<GameController>();
        run = ProjectContext.Require<HighScoreProvider>();
        events = ProjectContext.Require<EventManagerCorvane>();
        inputLocker = ProjectContext.Require<InputLocker>();
        audio = ProjectContext.Require<AudioManager>();
        questions = new(Manager);
        advice = new(Hud.Message, table);
        Hud.Object.Add(new DealNumbers { Hud = Hud });

        controller.OnAutoSolveStateChanged += ShowSolve;
        table.AutoSolveStarted += started =>
        {
            // At its end the deal is celebrated without the buttons.
            if (started)
                ShowSolve(false);
        };
        table.CardsMover.MoveFinished += ShowUndo;
        table.Camera.Fitted += AlignWithTable;
        ShowUndo();
        Hud.IsSolveOffered = game.Stats.AutoSolveShowed;
    }

    protected override void OnStarted()
    {
        game.OnGameStateChanged += OnGameStateChanged;
        ScreenReady = true;
    }

    protected override void AfterShow() => ProjectContext.Require<StatusBarProvider>().SetStyle(StatusBarStyle.Light);

    protected override void OnSubscribe()
    {
        // The clock stands while something lies over the table.
        controller.UnPauseTimer();
        Manager.OnEscape = OpenMenu;
        Hud.Menu.Button.Clicked += OpenMenu;
        Hud.Hint.Button.Clicked += OnHint;
        Hud.Undo.Button.Clicked += OnUndo;
        Hud.NewGame.Button.Clicked += OnNewGame;
        Hud.Solve.Clicked += OnSolve;
        SkipWinAnimation.Clicked += table.WinAnimation.Skip;
    }

    protected override void OnUnsubscribe()
    {
        controller.PauseTimer();
        advice.Clear();
        Hud.Menu.Button.Clicked -= OpenMenu;
        Hud.Hint.Button.Clicked -= OnHint;
        Hud.Undo.Button.Clicked -= OnUndo;
        Hud.NewGame.Button.Clicked -= OnNewGame;
        Hud.Solve.Clicked -= OnSolve;
        SkipWinAnimation.Clicked -= table.WinAnimation.Skip;
    }

    protected override void OnUpdate()
    {
        var input = Stage.Input;
        // While a complete run waits to go home no button takes a click, and a player who undoes quickly must not lose any.
        wantsUndo |= input.WentDown(Key.Backspace)
            || (input.WentDown(Key.Z) && input.Modifiers.HasFlag(Modifiers.Command))
            // A click that the button has heard locks the table within this frame, and counts once.
            || (wasLocked && input.WentDown(MouseButton.Left) && IsOver(Hud.Undo.Object));
        wasLocked = inputLocker.IsLocked;
        if (!IsSubscribed || !HudGroup.TakesClicks || game.State == GameState.Finished)
            wantsUndo = false;
        else if (inputLocker.IsLocked || IsLeft)
            return;
        else if (wantsUndo)
            OnUndo();
        else if (input.WentDown(Key.Space))
            OnHint();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // The deal outlives the scene; all else that the screen listens to goes with it.
        game?.OnGameStateChanged -= OnGameStateChanged;
    }

    void ShowUndo() => Hud.Undo.IsReady = game.Moves.Count > 0 && game.State != GameState.Finished;

    void ShowSolve(bool isOffered)
    {
        if (isOffered && !Hud.IsSolveOffered)
            audio.PlaySound(SoundType.AutoSolveReached);
        Hud.IsSolveOffered = isOffered;
    }

    void AlignWithTable()
    {
        var (camera, places) = (table.Camera.Camera, table.Camera.Table);
        var (one, other) = (GetX(places.Min), GetX(places.Max));
        Hud.AlignWith(MathF.Min(one, other), MathF.Max(one, other));

        // In a mirrored window left and right are exchanged.
        float GetX(Vector2 place) => MathF.Round(Stage.Screen.ToLocal(camera.ToScreen(place), Hud.Object).X);
    }

    void OnGameStateChanged(GameState state)
    {
        if (state == GameState.Start && !game.GameWasStarted && game.GameMode == GameMode.HighScore && run.CurrentStage > 1)
        {
            NextStage.SetStage(run.CurrentStage);
            NextStage.PlayAnimation();
            audio.PlaySound(SoundType.HighscoreNoMoreMoves);
        }
        else if (state == GameState.Finished && game.Result == GameResult.Won)
        {
            OnWin();
        }
        else if (state == GameState.Finished && game is { Result: GameResult.Lost, GameMode: GameMode.HighScore })
        {
            Hud.Undo.IsReady = Hud.Hint.IsReady = false;
            Deferred.WaitFor(() => IsSubscribed && !table.AreCardsMoving, TellNoMoves, this);
        }
    }

    void OnWin()
    {
        (Hud.Bar.Active, Hud.Solve.Object.Active) = (false, false);
        SkipWinAnimation.Object.Active = true;
        WellDone.Color = Color.White.Alpha(0);
        WellDone.FadeTo(1, 1).Delay(1);
    }

    void TellNoMoves()
    {
        if (!IsLeft)
            Manager.Open<NoMovesVc, string>(ScreenId, isPopup: true);
    }

    void OpenMenu()
    {
        if (!HudGroup.TakesClicks || IsLeft) return;
        audio.PlaySound(SoundType.ButtonClick);
        events.SendScreenAction(ScreenId, "settings");
        Manager.Open<GameMenuVc>(isPopup: true);
    }

    void OnNewGame()
    {
        audio.PlaySound(SoundType.ButtonClick);
        events.SendScreenAction(ScreenId, "back_new_game");
        questions.AskForNewGame();
    }

    void OnSolve()
    {
        audio.PlaySound(SoundType.ButtonClick);
        table.AutoSolve();
    }

    void OnHint()
    {
        if (game.State == GameState.Finished)
        {
            TellNoMoves();
            return;
        }
        if (!advice.ShowHint())
            EndWithoutMoves();
    }

    /// <summary>A run ends at once; any other deal may still be saved by a joker.</summary>
    void EndWithoutMoves()
    {
        if (game.GameMode != GameMode.HighScore) TellNoMoves();
        ProjectContext.Require<DealFlow>().OnNoMovesHinted();
    }

    bool IsOver(SceneObject o) => o.IsActive && o.Bounds.Contains(Stage.Screen.ToLocal(Stage.Input.MousePosition, o));

    void OnUndo()
    {
        wantsUndo = false;
        if (game.State == GameState.Finished)
        {
            TellNoMoves();
            return;
        }
        advice.StopHint();
        if (table.Undo())
        {
            events.SendHintUse("undo", 1);
            return;
        }
        if (game.Moves.Count > 0) return;
        audio.PlaySound(SoundType.Fail);
        if (game.Stats.JokersCount > 0)
            advice.Say(CorvaneLocalKeys.HintCantUndoMovesBeforeJoker);
    }

    /// <summary>Takes everything of the screen away and then covers the table, or brings it back.</summary>
    void Fade(float alpha, bool instant, Action? onFaded)
    {
        HudGroup.TakesClicks = alpha > 0;
        if (alpha > 0)
            HideFadeImage();
        if (instant)
        {
            (HudGroup.Alpha, FadeImage.Color) = (alpha, Color.Black.Alpha(1 - alpha));
            onFaded?.Invoke();
            return;
        }
        var inputLock = inputLocker.LockInput(lockGamePlayInput: true);
        new Sequence().Append(HudGroup.FadeTo(alpha, FadeSeconds)).Append(FadeImage.FadeTo(1 - alpha, FadeSeconds)).OnEnded(() =>
        {
            inputLock.Unlock();
            onFaded?.Invoke();
        });
    }
}
