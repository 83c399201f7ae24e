/*
 * Shows a month's cup and a text and bar of its solved days. Show keeps the month, swaps the cup
 * picture and recounts the days; UpdateImageColor then colours the cup from the kept month, both
 * at once in Show and after the delay in DisableCupForCupAnimation.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DailyChallenges;

/// <summary>The cup of a month page, and how many of its days are solved.</summary>
sealed class MonthPrize
{
    /// <summary>Seconds in which the cup screen covers the calendar.</summary>
    const double CupAwayDuration = 0.6;

    readonly DailyChallengeController module;
    readonly SlidingPanel panel;
    readonly CupImage cup;
    readonly Caption progress;
    readonly SceneObject solvedBar;
    DailyChallengeCalendarMonthData? month;

    public MonthPrize(SceneObject page, DailyChallengeController module)
    {
        this.module = module;
        panel = new(page, "Prize");
        cup = CupImage.Build(panel.Content.AddChild("Cup"));
        var lines = panel.Content.AddChild("Progress");
        progress = lines.AddText(null, ProjectFontStyle.HeadlineBold, DailyThemeColorKey.text_calendar_month_info).Centred();
        progress.Object.Fill(bottom: 14);
        progress.Wraps = false;
        progress.LeastSize = 11;
        var bar = lines.AddChild("Bar");
        bar.Size = new(184, 0);
        bar.Inset(Edge.Bottom, 0, 7);
        bar.Add(new Panel(Color.White.Alpha(0.18f), 4) { TakesClicks = false });
        solvedBar = bar.AddChild("Solved").Fill();
        solvedBar.Add(new Panel(Color.White, 4) { TakesClicks = false }).Themed(DailyThemeColorKey.day_progress_unlocked);
    }

    public SceneObject Cup => cup.Object;

    public void Show(DailyChallengeCalendarMonthData data)
    {
        month = data;
        // The picture of the month shown before is released by its name before the next one takes
        // its place.
        if (cup.Picture is { } before) module.Resources.UnloadSprite(before.ToString());
        cup.Picture = module.Resources.LoadQzrCupSprite(data.Month.Month);
        UpdateImageColor();

        // Taken from the calendar, because data.Days also counts the empty cells before the 1st.
        var days = DateTime.DaysInMonth(data.Month.Year, data.Month.Month);
        // A day whose star is still to land is left out, so text and bar move on only when the
        // page is refilled after the landing.
        var solved = data.Days.Count(day => day.IsDone && !day.IgnoreProgressForAnimation);
        progress.Text = module.Texts.GetText("dc_calendar_progress", solved, days);
        solvedBar.Active = solved > 0;
        // The right edge is a fraction of the bar: 12 of 30 days gives 0.4. Without the cast,
        // integer division would give 0 until the month is full.
        solvedBar.AnchorMax = new((float)solved / days, 1);
    }

    /// <summary>Hides the cup while its large copy flies off, and brings it back in its colours.</summary>
    public void DisableCupForCupAnimation()
    {
        Cup.Active = false;
        Moves.Later(CupAwayDuration, UpdateImageColor).RealTime().On(Cup);
    }

    public void Arrange(CalendarLayout layout)
    {
        panel.PlaceAt(layout.CupPanel);
        panel.Place(Cup, layout.Cup);
        panel.Place(progress.Object.Parent!, layout.Progress);
    }

    public void Slide(float share) => panel.Slide(share);

    void UpdateImageColor()
    {
        // A complete month whose cup is not yet handed out keeps the locked colour, as does a null
        // month.
        var isWon = month is { IsCompletedMonth: true, IsAwardReceived: true };
        cup.Colored.Color = (isWon ? DailyThemeColorKey.cup_unlocked : DailyThemeColorKey.cup_locked).ToColor();
        // Ends the hiding begun in DisableCupForCupAnimation; Show comes through here too, so a
        // refill also makes the cup visible.
        Cup.Active = true;
    }
}
