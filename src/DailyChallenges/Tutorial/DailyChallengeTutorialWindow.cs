using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DailyChallenges;

/// <summary>What the tutorial is opened with. It always begins on its first page.</summary>
public sealed record DailyChallengeTutorialSettings(SlidedPages Pages, int CurrentPage = -1, bool IsOnBoarding = false) : PagesSettings(Pages);

/// <summary>Explains the daily challenges on a few pages, the first time that the calendar opens.</summary>
public sealed class DailyChallengeTutorialWindow(DailyChallengeSoundController sounds) : SlidedPopUpVc<DailyChallengeTutorialSettings>
{
    public override string ScreenId => DailyChallengeAnalytics.TutorialScreenId;

    public static DailyChallengeTutorialWindow Build(SceneObject window, DailyChallengeSoundController sounds)
    {
        var sheet = window.AddDialog();
        var usual = window.Get<LumoPopupAnimation>()!;
        window.Add(new PopupDefaultAnimation(usual.Back, usual.Content));
        usual.Destroy();
        return window.Add(new DailyChallengeTutorialWindow(sounds)
        {
            Pages = sheet.AddPages(DailyChallengeTutorialPages.Height),
            ActiveButton = sheet.AddFilledButton("common_next"),
        });
    }

    protected override void OnSubscribe()
    {
        base.OnSubscribe();
        var turnBack = Manager.OnEscape;
        Manager.OnEscape = () => (Pages.Pager.Page == 0 ? ClosePopUp : turnBack)?.Invoke();
    }

    protected override void RequestButtonSound() => sounds.PlayClick();

    /// <summary>Analytics is told only that the tutorial was opened.</summary>
    protected override void SendOnBoardingStep(int step, int from) { }
}
