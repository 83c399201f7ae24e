using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>
/// The window over the table while a deal is played. It announces stages and wins, and is what the table asks for room;
/// numbers, hints, undo and the end of a run are components beside it.
/// </summary>
public abstract class GameScreen(GameScreenParts parts) : AbstractWindowViewController, IGameScreen, ITimedWindow, IReportedScreen, IOpen<string>
{
    /// <summary>The screen id of both game screens.</summary>
    public const string Id = "game_screen";

    /// <summary>The placement of a screen that replaces another because the phone was turned.</summary>
    public const string OrientationChangedPlacement = "orientation_changed";

    public override string ScreenId => Id;

    public GameScreenView View => parts.View;

    public GameHud Hud => View.Hud;

    /// <summary>Where the player came from.</summary>
    public string Placement { get; private set; } = "";

    public bool AllowAnalytics => parts.Provider.AllowAnalytics;

    public SceneObject? MedievalImageAnchor => Hud.BottomPoint;

    public SceneObject? TutorialVc => parts.Tutorial?.Object;

    public SceneObject TopPoint => Hud.TopPoint;

    public SceneObject BottomPoint => parts.Tutorial?.BottomPoint ?? Hud.BottomPoint;

    public virtual bool ToResultsButtonShown => false;

    public bool ScreenReady { get; private set; }

    CorvaneGame Game => parts.Controller.Game;

    public void Open(string data) => SetPlacement(data);

    public void SetPlacement(string placement) => Placement = placement;

    public void HideFadeImage() => View.Fade.HideFadeImage();

    public abstract void HideUI(bool instant, Action? onHidden);

    public abstract void ShowUI(bool instant, Action? onShown);

    public void ShowHint(string hintKey) => parts.Advice.Say(hintKey);

    public void ShowUndoTooltip(string locKey) => Hud.ShowUndoTooltip(locKey);

    public void SetBannerWaferColor(Color color) => View.BannerWafer.Color = color;

    public void ResizeWellDonePanel(float preferredWidth, float positionY) => View.WellDone.Resize(preferredWidth, positionY);

    public virtual void OnGameFieldReady() { }

    public virtual void ShowLandscapeTutorial(bool instant) { }

    protected override void OnStarted()
    {
        Game.OnGameStateChanged += OnGameStateChanged;
        ScreenReady = true;
    }

    protected override void AfterShow() => parts.StatusBar.SetStyle(StatusBarStyle.Light);

    protected override void OnSubscribe()
    {
        parts.Controller.UnPauseTimer();
        Manager.OnEscape = OnEscape;
    }

    /// <summary>The clock stands while something lies over the table.</summary>
    protected override void OnUnsubscribe()
    {
        parts.Controller.PauseTimer();
        // A hint that runs while the phone is turned is the next screen's to take up.
        if (parts.Provider.CurrentGameScreen == this) parts.Advice.Clear();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Game.OnGameStateChanged -= OnGameStateChanged;
    }

    protected virtual void OnEscape()
    {
        if (View.Fade.IsHudShown) parts.Navigation.OnEscape();
    }

    void OnGameStateChanged(GameState state)
    {
        if (state == GameState.Start && Game is { GameMode: GameMode.HighScore, GameWasStarted: false } && parts.Run.CurrentStage > 1)
        {
            View.NextStage.SetStage(parts.Run.CurrentStage);
            View.NextStage.PlayAnimation();
            parts.Audio.PlaySound(SoundType.HighscoreNoMoreMoves);
        }
        if (state == GameState.Finished && Game.Result == GameResult.Won) View.WellDone.Show(canSkip: Game.GameMode != GameMode.Tutorial);
    }
}
