/*
 * Shows the results of a daily deal and hands its star over to the daily menu. Build creates the
 * star as the layout's prize, OnInit marks the daily deal as completed, and the continue button
 * stores where the star stands before it goes to the menu.
 */
using Corvane.DailyChallenges;
using Corvane.Game.Adapters;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>The results of a won daily deal. Its star flies on into the calendar.</summary>
public sealed class DailyWInScreenVc(ResultsServices services, ResultsLayout layout, SceneObject star) : WinScreenVc(services, layout)
{
    const double FireworkDelay = 0.25;
    static readonly ResultsColors CalendarColors = new("#2C5282", "#16294A");

    public override string ScreenId => "daily_win_screen";

    public static new DailyWInScreenVc Build(SceneObject window, ResultsServices services)
    {
        var layout = ResultsLayout.Build(window, CalendarColors, services.Device.IsTablet());
        var screen = window.Add(new DailyWInScreenVc(services, layout, layout.AddPrize("pictures/results/star")));
        layout.AddMainButton("common_continue", window.Click(screen.OnContinueButtonClick));
        return screen;
    }

    /// <summary>
    /// The firework sound is handed to PlayOpening as a callback instead of being started here.
    /// </summary>
    public override void PlayAnimations(bool instant) =>
        PlayOpening(instant, hasFireworks: true, () => Services.Audio.PlaySoundWithDelay(SoundType.Firework, FireworkDelay));

    protected override void OnInit()
    {
        base.OnInit();
        Services.Daily.SetDailyCompleted(Stage.Host.Now.DateTime, true);
    }

    protected override void Describe(ResultsHead head) =>
        head.Description.Says("daily_win_screen_description", Services.Texts.GetDayText(Services.Daily.LastSelectedDate));

    void OnContinueButtonClick()
    {
        Leave(WinScreenActions.Continue);
        var camera = Services.Table.Camera.Camera;
        // The corners are read while this screen still stands, since going to the menu comes last.
        var corners = star.BoundsIn();
        // Stored as fractions of the camera's view, so they do not depend on this window's own
        // units.
        Services.Features.StarCorners = new Box(camera.ToFraction(corners.Min), camera.ToFraction(corners.Max));
        Services.Clock.SetPauseState(false);
        Services.Flow.GoToMenu(ScreenType.Daily);
    }
}
