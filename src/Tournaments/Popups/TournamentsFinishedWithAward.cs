/*
 * Shows a single medal in a dialog. Open stores the settings and reports the screen, ShowLogic
 * then loads the picture through the controller's medal source, and Collect closes the popup and
 * tells the controller.
 */
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Tournaments.TournamentsAnalytics;

namespace Corvane.Tournaments;

/// <summary>Shows the one medal that a tournament has brought.</summary>
public sealed class TournamentsFinishedWithAward(TournamentsController controller) : AbstractWindowViewController, IOpen<TournamentAwardPopUpSettings>
{
    TournamentAwardPopUpSettings? settings;

    public override string ScreenId => "tournaments_finish_award";

    public required TournamentsAwardPageView MedalView { get; init; }

    public static TournamentsFinishedWithAward Build(
        SceneObject window, TournamentsController controller, Func<SceneObject, TournamentsAwardPageView> awardPage)
    {
        // The medal page fills the sheet before the button is added, so the button follows it; the
        // popup must exist by then because the button calls its Collect.
        var sheet = window.AddDialog();
        var popup = window.Add(new TournamentsFinishedWithAward(controller) { MedalView = awardPage(sheet) });
        sheet.AddFilledButton("tournaments_award_collect", window.Click(popup.Collect));
        return popup;
    }

    public void Open(TournamentAwardPopUpSettings data)
    {
        settings = data;
        TournamentScreen(data.Tournament.Name, PopupType.tr_event_reward, data.Placement);
    }

    protected override void OnSubscribe() => Manager.OnEscape = Object.Click(Collect);

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(onComplete);
        // Needs Open to have run first: without settings no picture is requested. The page gives
        // the picture back when it is disabled.
        if (settings != null) MedalView.Load(controller.Medals, settings.MedalId);
    }

    void Collect()
    {
        Manager.Back();
        controller.FinishPopUpClosed(settings?.Tournament.Name, PopupType.tr_event_reward, CloseAction.collect);
    }
}
