/*
 * Shows several medals as pages of one dialog, with a single button whose clicks the base class
 * handles. The overrides here add the medal pictures, the click sound and the analytics for
 * opening, changing pages and collecting.
 */
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Tournaments.TournamentsAnalytics;

namespace Corvane.Tournaments;

/// <summary>Shows the medals that a tournament has brought, one on each page.</summary>
public sealed class TournamentsFinishedWithAwards(TournamentsController controller) : SlidedPopUpVc<TournamentAwardsPopUpSettings>
{
    public override string ScreenId => "tournaments_finish_awards";

    public static TournamentsFinishedWithAwards Build(SceneObject window, TournamentsController controller)
    {
        var sheet = window.AddDialog();
        var pages = sheet.AddPages(TournamentsAwardPageView.Height, TournamentsThemeColorsKey.tn_pagination_on, TournamentsThemeColorsKey.tn_pagination_off);
        return window.Add(new TournamentsFinishedWithAwards(controller) { Pages = pages, ActiveButton = sheet.AddFilledButton() });
    }

    protected override void OnOpen() => TournamentScreen(Settings?.Tournament.Name, PopupType.tr_event_reward, Settings?.Placement);

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(onComplete);
        // Zip pairs pages with medal ids in order and stops at the shorter list: three pages and
        // two ids load only the first two. Without settings nothing is loaded.
        foreach (var (page, medalId) in Pages.Pages.Zip(Settings?.Medals ?? [])) page.Get<TournamentsAwardPageView>()?.Load(controller.Medals, medalId);
    }

    protected override void RequestButtonSound() => controller.PlayClick();

    protected override void SendOnBoardingStep(int step, int from)
    {
        // Reports the page that was left: going from 0 to 1 sends continue with 0, going from 1 to
        // 0 sends back with 1, and an unchanged page sends nothing.
        if (Settings != null && step != from)
            TournamentScreenActionWithStep(Settings.Tournament.Name, PopupType.tr_event_reward, step > from ? CloseAction.@continue : CloseAction.back, from);
    }

    protected override void ClosePopUp()
    {
        // The name is read before closing, so the report does not depend on Settings outlasting
        // the base call.
        var name = Settings?.Tournament.Name;
        base.ClosePopUp();
        controller.FinishPopUpClosed(name, PopupType.tr_event_reward, CloseAction.collect);
    }
}
