using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.DailyChallenges.DailyChallengeConstants;

namespace Corvane.DailyChallenges;

/// <summary>The card in the middle of the calendar screen: a page for each month, arrows to turn them, and the Play button.</summary>
public sealed class CalendarCard : Component
{
    const float CornerRadius = 24, ArrowSize = 44;

    /// <summary>While a page is turned, two are seen.</summary>
    const int PagesInView = 2;

    readonly DailyChallengeController module;
    readonly SceneObject card, blue, blueGround, glow;
    readonly Group flares, previous, next;
    readonly Pager pager;
    readonly DailyChallengeScrollController list;
    readonly Button play;
    IReadOnlyList<DailyChallengeCalendarMonthData> months = [];
    CalendarLayout? layout;
    DateTime? offeredDay;

    CalendarCard(SceneObject room, DailyChallengeController module, Action playClicked)
    {
        this.module = module;
        card = room.AddChild("Card");
        card.Add(new Panel(Color.White, CornerRadius) { Shadow = new(32, 8, "#1B223014") }).Themed(DailyThemeColorKey.back_calendar_month);
        blue = card.AddChild("Blue");
        blue.Add(new Mask());
        blueGround = blue.AddChild("Ground");
        blueGround.Add(new Panel(Color.White, CornerRadius)).Themed(DailyThemeColorKey.back_calendar_cup);
        glow = blue.AddChild("Flares");
        glow.AddGlow(DailyThemeSpriteKey.calendar_cup_back_sprite);
        flares = glow.Add(new Group { Alpha = CalendarFlaresForLockedMonths });

        var pages = card.AddChild("Months").Fill();
        pages.Add(new ScrollView { Horizontal = true, Vertical = false });
        list = new(pages.Add(new CellList()), new Dictionary<int, Action<SceneObject>> { [DailyChallengeCalendarMonthData.CalendarMonth] = BuildPage });
        pager = pages.Add(new Pager { SnapSeconds = CalendarPagesMovingDuration, TurnsAlways = true });
        pager.PageChanged += page => Turned(page, CalendarMoving.swipe);

        previous = AddArrow("Previous", "chevron-left", -1);
        next = AddArrow("Next", "chevron-right", 1);
        play = card.AddButton(null, DailyThemeColorKey.button_default, CommonThemeColor.Label4, playClicked);
        play.Object.Name = "Play";
    }

    /// <summary>Whether a page is on its way.</summary>
    public bool IsJumpActive => pager.IsSnapping;

    /// <summary>The page that is shown, or being turned to, once it has come into view.</summary>
    public DailyChallengeCalendarMonthBehaviour? PresentPage => PageAt(pager.Page);

    public SceneObject PlayButton => play.Object;

    internal static CalendarCard Build(SceneObject room, DailyChallengeController module, Action playClicked) =>
        room.Add(new CalendarCard(room, module, playClicked));

    /// <summary>Reloads the model's months and shows the one that it opens on, or the nearest.</summary>
    public void Load()
    {
        months = [.. module.Calendar.GetMonthsData()];
        pager.Page = Math.Clamp(module.Calendar.OpeningMonthIndex, 0, months.Count - 1);
        Arrange();
        ShowPlace(arrowSeconds: 0);
        list.Reserve(DailyChallengeCalendarMonthData.CalendarMonth, PagesInView);
        module.Resources.CacheSprites(months[pager.Page].Month);
    }

    /// <summary>Turns to a page, or the nearest, unless one is on its way.</summary>
    public void MoveTo(int page, CalendarMoving by)
    {
        page = Math.Clamp(page, 0, months.Count - 1);
        if (IsJumpActive || page == pager.Page) return;
        pager.GoTo(page, CalendarPagesMovingDuration);
        Turned(page, by);
    }

    /// <summary>Reports the present month to analytics.</summary>
    public void ReportMonth(CalendarMoving by) => DailyChallengeAnalytics.DailyChallengeMonthShow(months[pager.Page].Month, by);

    // After the list has made its pages, which it does in the same event.
    protected override void OnCreated() => list.Scroller.View.Scrolled += SlidePages;

    protected override void OnResized()
    {
        if (months.Count == 0 || card.Size == CalendarLayout.GetCardSize(Object.Size)) return;
        if (PresentPage is { Data: { } month } page) month.CompletedLevelDate = page.SelectedDay?.Data.Date;
        Arrange();
    }

    protected override void OnLateUpdate()
    {
        if (PresentPage is not { } page || page.SelectedDay?.Data.Date == offeredDay) return;
        Offer(page.SelectedDay?.Data.Date);
    }

    void Offer(DateTime? day)
    {
        offeredDay = day;
        play.Usable = day != null;
        if (day is { } date) play.Says("dc_calendar_play", module.Texts.GetDayText(date));
        else play.Says("common_play");
    }

    DailyChallengeCalendarMonthBehaviour? PageAt(int index) => list.Scroller.CellAt(index)?.Get<DailyChallengeCalendarMonthBehaviour>();

    void BuildPage(SceneObject page)
    {
        var month = DailyChallengeCalendarMonthBehaviour.Build(page, module);
        if (layout != null) month.Arrange(layout);
    }

    Group AddArrow(string name, string icon, int step)
    {
        var arrow = card.AddSquare(name, ArrowSize);
        arrow.Add(new Panel(Color.White, ArrowSize)).Themed(UiElementsThemeColorKey.button_empty_color);
        arrow.AddIcon(icon, color: DailyThemeColorKey.calendar_arrow);
        arrow.Add(new Button { Colors = Buttons.OnlyUnderPointer }).Does(() => MoveTo(pager.Page + step, CalendarMoving.arrow_tap));
        return arrow.Add(new Group());
    }

    void Turned(int page, CalendarMoving by)
    {
        module.Calendar.OpeningMonthIndex = page;
        module.DailyChallengeSoundController.PlayClick();
        ReportMonth(by);
        ShowPlace(CalendarPagesMovingDuration);
    }

    /// <summary>Hides an arrow that leads nowhere, and lets the light shine fully behind the cup of a complete month.</summary>
    void ShowPlace(double arrowSeconds)
    {
        ShowArrow(previous, pager.Page > 0);
        ShowArrow(next, pager.Page < months.Count - 1);
        var light = months[pager.Page].IsCompletedMonth ? CalendarFlaresForUnlockedMonths : CalendarFlaresForLockedMonths;
        flares.FadeTo(light, CalendarPagesMovingDuration).Ease(Ease.InOutSine);

        void ShowArrow(Group arrow, bool leadsOn)
        {
            arrow.Usable = leadsOn;
            var fade = arrow.FadeTo(leadsOn ? 1 : 0, arrowSeconds);
            if (arrowSeconds == 0) fade.Complete();
        }
    }

    /// <summary>Lays the card out for the room that it has, with the present page in its middle.</summary>
    void Arrange()
    {
        card.Size = CalendarLayout.GetCardSize(Object.Size);
        layout = CalendarLayout.For(card.Size);
        blue.PlaceAt(layout.CupPanel);
        // It reaches beyond the mask, so that only its outer corners are round.
        blueGround.PlaceAt(card.Width > card.Height
            ? new(Vector2.Zero, blue.Size + new Vector2(CornerRadius, 0))
            : new(new(0, -CornerRadius), blue.Size));
        glow.PlaceAt(Box.At(layout.Cup.Center - layout.CupPanel.Min, layout.Cup.Size * 1.6f));
        var reach = new Vector2((layout.Title.Width - ArrowSize) / 2 - 12, 0);
        previous.Object.PlaceAt(Box.At(layout.Title.Center - reach, new(ArrowSize)));
        next.Object.PlaceAt(Box.At(layout.Title.Center + reach, new(ArrowSize)));
        play.Object.PlaceAt(layout.Play);

        foreach (var page in card.GetAllBelow<DailyChallengeCalendarMonthBehaviour>(withInactive: true)) page.Arrange(layout);
        foreach (var month in months) month.ElementWidth = card.Width;
        list.SetData(months, months.Count > 1 ? (float)pager.Page / (months.Count - 1) : 0);
        SlidePages();
        Offer(PresentPage?.SelectedDay?.Data.Date);
    }

    void SlidePages()
    {
        var shown = list.Scroller.ScrollPosition / card.Width;
        for (var index = (int)shown - 1; index <= shown + 1; index++) PageAt(index)?.Slide(index - shown);
    }
}
