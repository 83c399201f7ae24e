/*
 * Fills one month page from its data and keeps track of the selected day. SetData sets the title
 * and weekday names, then UpdateDays writes the cells, hides unused weeks, refreshes the prize and
 * settles the selection; the landing of a star runs UpdateDays again on the same data. A click
 * moves the selection between two cells without refilling the page. Arrange and Slide only
 * position what is already built, and pass the same layout or share on to the prize.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DailyChallenges;

/// <summary>One page of the calendar: the month's name, its days, of which one is selected, and its cup.</summary>
public sealed class DailyChallengeCalendarMonthBehaviour : DailyChallengeAbstractScrollElement
{
    const int Weeks = 6, Weekdays = 7;

    readonly DailyChallengeController module;
    readonly MonthPrize prize;
    readonly SlidingPanel panel;
    readonly Caption title;
    readonly SceneObject weekdays, grid;
    readonly List<Caption> daysShort = [];
    /// <summary>
    /// Filled week by week, so cell i lies in week i / 7, column i % 7, and lines up with entry i
    /// of the month's Days.
    /// </summary>
    readonly List<DailyChallengeCalendarDayBehaviour> days = [];
    /// <summary>
    /// Holds the weekday header's row as well as the weeks, so that names and days get the same
    /// spacing and stay in line.
    /// </summary>
    readonly List<DailyChallengeCalendarLayoutGroupSpacesController> rows = [];

    DailyChallengeCalendarMonthBehaviour(SceneObject page, DailyChallengeController module)
    {
        this.module = module;
        prize = new(page, module);
        panel = new(page, "Days");
        title = panel.Content.AddText(null, ProjectFontStyle.Title2Bold, DailyThemeColorKey.text_calendar_title).Centred();
        title.Margins = new(Left: 44, Right: 44);
        title.Wraps = false;
        title.LeastSize = 14;
        weekdays = panel.Content.AddChild("Weekdays");
        AddRow(weekdays, cell => daysShort.Add(AddWeekday(cell)));
        grid = panel.Content.AddChild("Grid");
        grid.Add(new Column { StretchesWidth = true, StretchesHeight = true });
        for (var week = 0; week < Weeks; week++)
            AddRow(grid.AddChild("Week"), cell => days.Add(DailyChallengeCalendarDayBehaviour.Build(cell, module, OnDayClick)));
    }

    public DailyChallengeCalendarMonthData? Data { get; private set; }

    /// <summary>The day that Play starts; null in a month of which no day has begun.</summary>
    public DailyChallengeCalendarDayBehaviour? SelectedDay { get; private set; }

    /// <summary>The cup, a square.</summary>
    public SceneObject Cup => prize.Cup;

    internal static DailyChallengeCalendarMonthBehaviour Build(SceneObject page, DailyChallengeController module) =>
        page.Add(new DailyChallengeCalendarMonthBehaviour(page, module));

    public override void SetData(object data)
    {
        // Data of another type leaves the page as it was.
        if (data is not DailyChallengeCalendarMonthData month) return;
        Data = month;
        title.Text = module.Texts.GetMonthText(DailyChallengeConstants.MonthForCalendar, month.Month);
        UpdateShortDays();
        UpdateDays(month, month.CompletedLevelDate);
        // The date is used up by one fill; a later fill without a new date lets ChooseDay decide.
        month.CompletedLevelDate = null;
    }

    /// <summary>Returns the cell of a date, or null when the page shows another month.</summary>
    public DailyChallengeCalendarDayBehaviour? FindDay(DateTime date) =>
        days.Find(day => day.Data.State == DailyChallengeDayState.Day && day.Data.Date == date.Date);

    /// <summary>Shows the star that has landed, and selects the next day to solve.</summary>
    public void UpdateDayStateAfterStarAnimation()
    {
        // Null matches no day, so UpdateDays falls through to ChooseDay.
        if (Data != null) UpdateDays(Data, selected: null);
    }

    /// <summary>Lets a wave run over all cells.</summary>
    public IEnumerator<Wait> CupAnimation()
    {
        foreach (var day in days)
        {
            yield return Wait.Seconds(DailyChallengeConstants.DayShowAnimationDelay);
            day.ShowWinAnimation(DailyChallengeConstants.DayShowAnimationDuration);
        }
        yield return Wait.Seconds(DailyChallengeConstants.DayShowAnimationDuration);
    }

    /// <inheritdoc cref="MonthPrize.DisableCupForCupAnimation"/>
    public void DisableCupForCupAnimation() => prize.DisableCupForCupAnimation();

    internal void Arrange(CalendarLayout layout)
    {
        prize.Arrange(layout);
        panel.PlaceAt(layout.DaysPanel);
        panel.Place(title.Object, layout.Title);
        panel.Place(weekdays, layout.Weekdays);
        panel.Place(grid, layout.Grid);
        var gap = 0f;
        // The rows all get the same width and settings, so the gap of the last one holds for each.
        foreach (var row in rows) gap = row.UpdateValue(layout.Grid.Width);
        // The tighter of column width and week height decides, less 8 percent, up to 54. A grid of
        // 350 by 360 gives min(50, 60) * 0.92 = 46; one of 700 by 480 gives 73.6, cut to 54.
        var diameter = Math.Min(54, 0.92f * Math.Min(layout.Grid.Width / Weekdays, layout.Grid.Height / Weeks));
        foreach (var day in days) day.Fit(diameter, gap);
    }

    /// <summary>Tells the page by what share of its width it lies aside.</summary>
    internal void Slide(float share)
    {
        prize.Slide(share);
        panel.Slide(share);
    }

    static Caption AddWeekday(SceneObject cell)
    {
        var label = cell.AddText(null, ProjectFontStyle.FootnoteBold, DailyThemeColorKey.text_calendar_day_short).Centred();
        label.Object.Fill(-4, 0, -4, 0);
        label.Wraps = false;
        label.LeastSize = 8;
        return label;
    }

    /// <summary>The last unsolved day that has begun, or else the last solved one.</summary>
    static DateTime? ChooseDay(DailyChallengeCalendarMonthData month) =>
        (month.Days.LastOrDefault(day => day.IsUnlocked && !day.IsDone) ?? month.Days.LastOrDefault(day => day.IsUnlocked))?.Date;

    void AddRow(SceneObject row, Action<SceneObject> fillCell)
    {
        rows.Add(DailyChallengeCalendarLayoutGroupSpacesController.Build(row));
        for (var column = 0; column < Weekdays; column++) fillCell(row.AddChild("Cell"));
    }

    void UpdateShortDays()
    {
        // With Monday first, first is 1: column 0 gets key 2 and column 6 gets (1 + 6) % 7 + 1 =
        // 1, Sunday.
        var first = (int)DailyChallengeCalendarDataController.GetFirstDayOfWeek();
        // The keys count from 1, which is Sunday.
        for (var column = 0; column < Weekdays; column++) daysShort[column].Says(DailyChallengeConstants.DayShort + ((first + column) % Weekdays + 1));
    }

    void UpdateDays(DailyChallengeCalendarMonthData month, DateTime? selected)
    {
        // The wish counts only if it is a day of this month that has begun. A date from another
        // month, a future day or null is replaced by ChooseDay, which may itself return null.
        if (!month.Days.Any(day => day.IsUnlocked && day.Date == selected)) selected = ChooseDay(month);
        for (var i = 0; i < days.Count; i++)
        {
            // The page has 42 cells whatever the month's length; those past the end of its list
            // are blanked, which also clears what an earlier month left there.
            var day = i < month.Days.Count ? month.Days[i] : DailyChallengeCalendarDayData.Empty;
            days[i].SetData(day, day.Date == selected);
        }
        // A week shows if its first cell is within the list: with 35 entries the sixth week starts
        // at 35 and is hidden, with 36 it is shown.
        for (var week = 0; week < Weeks; week++) grid.Children[week].Active = week * Weekdays < month.Days.Count;
        prize.Show(month);
        // FindDay reads the data of the cells, so this must follow the loop that fills them.
        SelectedDay = selected is { } date ? FindDay(date) : null;
    }

    void OnDayClick(DailyChallengeCalendarDayBehaviour day)
    {
        // A second click on the selected day is ignored, without a sound.
        if (day == SelectedDay) return;
        module.DailyChallengeSoundController.PlayClick();
        SelectedDay?.SetSelected(false);
        SelectedDay = day;
        day.SetSelected(true);
    }
}
