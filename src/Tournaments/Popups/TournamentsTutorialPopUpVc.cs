/*
 * Shows the tutorial's pages above a single button and reports the player's way through them,
 * counting pages from 1. A step reports an action for the page being left, then a screen for the
 * page reached.
 */
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Tournaments.TournamentsAnalytics;

namespace Corvane.Tournaments;

/// <summary>Explains tournaments on a few pages.</summary>
public sealed class TournamentsTutorialPopUpVc(TournamentsController controller) : SlidedPopUpVc<TournamentWithStepsSettings>
{
    const float PageHeight = 272;

    public override string ScreenId => "tournaments_tutorial_popup";

    public static TournamentsTutorialPopUpVc Build(SceneObject window, TournamentsController controller)
    {
        var sheet = window.AddDialog();
        var pages = sheet.AddPages(PageHeight, TournamentsThemeColorsKey.tn_pagination_on, TournamentsThemeColorsKey.tn_pagination_off);
        return window.Add(new TournamentsTutorialPopUpVc(controller) { Pages = pages, ActiveButton = sheet.AddFilledButton() });
    }

    protected override void OnOpen() => ReportPage(1);

    protected override void RequestButtonSound() => controller.PlayClick();

    protected override void SendOnBoardingStep(int step, int from)
    {
        // Without this, a step onto the same page would be reported as "back".
        if (step == from) return;
        // From 2 to 3 this reports "continue" on page 2; from 3 to 2, "back" on page 3.
        ReportAction(step > from ? CloseAction.@continue : CloseAction.back, from);
        ReportPage(step);
    }

    protected override void ClosePopUp()
    {
        // Names the last page, whichever one is showing: with 3 pages, page 3.
        ReportAction(CloseAction.ok, Pages.Pages.Count);
        base.ClosePopUp();
    }

    void ReportPage(int page)
    {
        // Without settings there is no tournament to name, so nothing is reported.
        if (Settings != null) TournamentScreenWithStep(Settings.Tournament.Name, PopupType.tr_onboarding, Settings.Placement, page);
    }

    void ReportAction(CloseAction action, int page)
    {
        if (Settings != null) TournamentScreenActionWithStep(Settings.Tournament.Name, PopupType.tr_onboarding, action, page);
    }
}
