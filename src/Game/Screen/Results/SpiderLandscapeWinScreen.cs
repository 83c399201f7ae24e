/*
 * Builds, opens and reports the results of a high-score run on a phone in landscape. Build judges
 * the run once, and that outcome then sets the title, rays, sound and reported names.
 * WinScreenProvider opens the window and calls PlayAnimations; when the device turns it calls
 * StopAnimations and later opens other results.
 */
using Corvane.Game.Session;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>The results of a run on a phone that lies on its side. Its one button starts a new run.</summary>
public sealed class SpiderLandscapeWinScreen(ResultsServices services, RunOutcome outcome, SpiderLandscapeWinScreenOpenAnimation opening)
    : AbstractWindowViewController, IWinScreen, IWonScreen
{
    public override string ScreenId => "endless_mode_win_screen";

    public bool AllowAnalytics => services.Provider.AllowAnalytics;

    public static SpiderLandscapeWinScreen Build(SceneObject window, ResultsServices services)
    {
        // Equalling the record counts: a total of 500 against a cached 500 gives "new_highscore",
        // and a new run is then placed at "new_highscore_screen".
        var outcome = RunOutcome.OfAllTime(services.HighScore);
        var layout = ResultsLayout.Build(window, services.TableColors, isTablet: false);
        // The table is captured during the build, which is why the provider waits for it to refit
        // before reopening.
        var board = layout.AddBoard(services.Table.CaptureGameViewAsTexture());
        outcome.ShowOn(layout, services);
        // Must follow AddBoard, since the opening copies the board picture as it is constructed.
        var opening = window.Add(new SpiderLandscapeWinScreenOpenAnimation(layout, board, outcome.IsRecord));
        var screen = window.Add(new SpiderLandscapeWinScreen(services, outcome, opening) { IsOneOff = true });
        layout.AddMainButton("game_newgame", window.Click(screen.StartNewGame));
        return screen;
    }

    public void PlayAnimations(bool instant)
    {
        if (instant)
        {
            // Taken after a turn, so the sound isn't played a second time.
            opening.PlayInstant();
            return;
        }
        services.Audio.PlaySound(outcome.Sound);
        opening.Play();
    }

    public void StopAnimations() => opening.Abort();

    protected override void OnInit()
    {
        if (AllowAnalytics) services.Events.SendWinScreenShown(services.HighScore.TotalScore, services.Game.GameMode, outcome.Name);
    }

    void StartNewGame()
    {
        Unsubscribe();
        services.Events.SendWinScreenAction(WinScreenActions.NewGame, services.Game.GameMode, outcome.Name);
        services.Flow.StartNewGame(outcome.NewGamePlacement);
    }
}
