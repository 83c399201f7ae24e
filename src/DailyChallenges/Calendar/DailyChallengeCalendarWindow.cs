using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DailyChallenges;

/// <summary>What the calendar is opened with.</summary>
/// <param name="OnSubscribe">Called each time the player can use it.</param>
/// <param name="OnTabBarClick">Called with a tab that was clicked.</param>
/// <param name="OnBackEscape">Called for the back key.</param>
/// <param name="StarCorners">Where the win screen showed its star, in fractions of the window; null when the player comes from elsewhere.</param>
public sealed record DailyChallengeCalendarWindowSettings(
    Action? OnSubscribe = null,
    Action<TabBarButtonType>? OnTabBarClick = null,
    Action? OnBackEscape = null,
    Box? StarCorners = null);

/// <summary>The calendar screen. As it opens, the star of a day that was just solved flies to its cell, and complete months hand out their cups.</summary>
public sealed class DailyChallengeCalendarWindow : AbstractWindowViewController, IOpen<DailyChallengeCalendarWindowSettings>, IShowAnimation
{
    readonly DailyChallengeController module;
    readonly TabBarController tabs;
    readonly StarFlight starFlight;
    DailyChallengeCalendarWindowSettings settings = new();
    bool isCelebrating, isOutOfDate;

    DailyChallengeCalendarWindow(SceneObject window, DailyChallengeController module)
    {
        this.module = module;
        var page = window.AddPage();
        page.Get<Column>()!.Enabled = false;
        page.Get<SizeHint>()!.FlexibleWidth = 1;
        Card = CalendarCard.Build(page, module, OnPlayButtonClick);
        tabs = module.GetTabBarTemplate()(page);
        starFlight = StarFlight.Build(window);
        window.Add(new AutorotationHold(module.Autorotation, () => isCelebrating || Card.IsJumpActive));
    }

    public override string ScreenId => DailyChallengeAnalytics.CalendarScreenId;

    public CalendarCard Card { get; }

    DailyChallengeCalendarDataController Model => module.Calendar;

    public static DailyChallengeCalendarWindow Build(SceneObject window, DailyChallengeController module) => window.Add(new DailyChallengeCalendarWindow(window, module));

    public void Open(DailyChallengeCalendarWindowSettings data) => settings = data;

    public SceneObject GetPlayButtonRect() => Card.PlayButton;

    public void PlayShow(Action showLogic, Action? onComplete)
    {
        var solvedDay = Model.TakeCompletedLevel();
        showLogic();
        Arrange();
        foreach (var month in Model.GetMonthsData()) month.CompletedLevelDate = solvedDay;
        Load();
        Card.ReportMonth(CalendarMoving.show_calendar);
        Run(Celebrate(solvedDay, onComplete));
    }

    /// <summary>Makes the tabs and the pages before the window is first shown.</summary>
    internal void Prepare()
    {
        if (Card.PresentPage != null || IsShown) return;
        // Components are created, and take their theme and texts, when they are first active.
        Object.Active = true;
        SetTabs();
        Arrange();
        Load();
        Stage.Screen.Arrange();
        foreach (var image in Object.GetAllBelow<Image>(withInactive: true).DistinctBy(image => image.Picture)) image.PaintAhead();
        Object.Active = false;
    }

    protected override void ShowLogic(Action? onComplete)
    {
        Model.OnCalendarDataChanged += OnCalendarDataChanged;
        module.Resources.OnQzrSaved += Reload;
        module.AppStateSender.AppPopupStateChanged += OnAppPopupStateChanged;
        module.SetStatusBarStyle(StatusBarStyle.Light, true);
        SetTabs();
        base.ShowLogic(onComplete);
    }

    protected override void HideLogic(Action? onComplete)
    {
        Model.OnCalendarDataChanged -= OnCalendarDataChanged;
        module.Resources.OnQzrSaved -= Reload;
        module.AppStateSender.AppPopupStateChanged -= OnAppPopupStateChanged;
        starFlight.Finish();
        base.HideLogic(onComplete);
    }

    protected override void OnSubscribe()
    {
        tabs.Subscribe(settings.OnTabBarClick, module.DailyChallengeSoundController.PlayClick);
        Manager.OnEscape = () => settings.OnBackEscape?.Invoke();
        if (!isCelebrating) settings.OnSubscribe?.Invoke();
    }

    protected override void OnUnsubscribe()
    {
        tabs.Unsubscribe();
        IgnoreEscape();
    }

    protected override void OnOrientationChanged(LumoScreenOrientation orientation)
    {
        base.OnOrientationChanged(orientation);
        starFlight.Finish();
    }

    /// <summary>Plays the star's flight and then each cup that is due, the latest first. The player waits meanwhile.</summary>
    IEnumerator<Wait> Celebrate(DateTime? solvedDay, Action? onComplete)
    {
        isCelebrating = true;
        IgnoreEscape();
        if (solvedDay is { } day) yield return Wait.For(FlyStar(day));
        yield return Wait.EndOfFrame;
        while (Model.MonthIndicesForAnimation is [.., var index])
        {
            Model.MonthIndicesForAnimation.Remove(index);
            if (Model.GetMonthByIndex(index) is { IsCupDue: true } month) yield return Wait.For(HandOutCup(index, month.Month));
        }
        isCelebrating = false;
        if (isOutOfDate) Load();
        // A cup screen that closes has given the input back already.
        if (IsSubscribed) settings.OnSubscribe?.Invoke();
        else onComplete?.Invoke();
    }

    IEnumerator<Wait> FlyStar(DateTime day)
    {
        if (settings.StarCorners is not { } corners || FindStar() == null)
        {
            CompletedStarFlyAnimation();
            yield break;
        }
        module.DailyChallengeSoundController.PlaySound(DailyChallengeSoundType.StarFlyAnimation);
        // The routine goes on a frame later, and no frame may be without the star.
        yield return Wait.For(starFlight.Play(corners, FindStar).OnEnded(CompletedStarFlyAnimation));

        SceneObject? FindStar() => Card.PresentPage?.FindDay(day)?.Star;
    }

    void CompletedStarFlyAnimation()
    {
        Model.ShowAllStars();
        if (isOutOfDate) Load();
        else Card.PresentPage?.UpdateDayStateAfterStarAnimation();
    }

    IEnumerator<Wait> HandOutCup(int index, DateTime month)
    {
        Unsubscribe();
        module.Resources.PrepareLargeQzrCupSprite(month.Month);
        Card.MoveTo(index, CalendarMoving.show_calendar);
        yield return Wait.Until(() => !Card.IsJumpActive);
        if (Card.PresentPage is not { } page) yield break;
        module.DailyChallengeSoundController.PlaySound(DailyChallengeSoundType.CalendarMonthAnimation);
        yield return Wait.For(page.CupAnimation());

        // A resize may have put another page object in its place.
        page = Card.PresentPage ?? page;
        module.Progress.UpdateAwardStateForMonth(month, true);
        DailyChallengeAnalytics.DailyChallengeCupGot(module.Progress.GetCompletedCupsCount(), month, module.AppStateSender.UserLevel);
        Manager.Open<DailyChallengeCupWindow, DailyChallengeCupWindowSettings>(new(month, page.Cup.GetViewportCorners(), page.DisableCupForCupAnimation), isPopup: true);
        yield return Wait.Until(() => IsSubscribed);
    }

    void SetTabs() => tabs.SetButtons(module.AppStateSender.GetTabBarButtons(), TabBarButtonType.DailyChallenge);

    /// <summary>Lays the window out now: the card needs its size before it can be loaded.</summary>
    void Arrange() => Card.Object.Arrange();

    void IgnoreEscape() => Manager.OnEscape = () => { };

    void Load()
    {
        isOutOfDate = false;
        Card.Load();
    }

    void Reload()
    {
        if (isCelebrating) isOutOfDate = true;
        else Load();
    }

    void OnCalendarDataChanged()
    {
        if (isCelebrating || !IsSubscribed)
        {
            Reload();
            return;
        }
        Unsubscribe();
        PlayShow(() => { }, Subscribe);
    }

    void OnPlayButtonClick()
    {
        if (Card.IsJumpActive || Card.PresentPage?.SelectedDay?.Data is not { IsUnlocked: true } day) return;
        module.DailyChallengeSoundController.PlayClick();
        module.AppStateSender.RequestLevelStart(day.Date, day.Progress, PlayClickSource.calendar);
    }
}
