/*
 * Measures the calendar of daily challenges over a long stored history, and makes that history for
 * other benches too. Run stores the data, starts at the menu, opens the calendar, pages back in
 * three ways, then leaves and opens it again. StoreYearsOfPlay writes through the preferences, so
 * it has to run before the game reads them.
 */
using System.Numerics;
using Corvane.Core;
using Corvane.DailyChallenges;
using Corvane.Game.Menus;
using Corvane.Workshop.Play;

namespace Corvane.Workshop.Bench;

/// <summary>Opens a calendar of ten years and turns its pages.</summary>
static class CalendarBench
{
    const int Months = 120;

    public static void Run(TextWriter output)
    {
        using var game = new TimedGame(output, stage =>
        {
            StoreYearsOfPlay(Months);
            QuickStart.AtMenu(stage);
        });
        game.WaitFor<MainScreenViewController>(seconds: 1.5);
        game.Measure("first opening", Open);
        game.Measure("a year back by the arrow", () => game.Repeat(12, () => game.Click("Card/Previous"), pause: 0.25));
        var middle = game.Host.PlaceOf(game.Host.Find("Card"));
        game.Measure("a year back by dragging", () => game.Repeat(12, () => game.Drag(middle, new Vector2(300, 0), steps: 10), pause: 0.25));
        // The arrow and the drags have turned 12 pages each, so 120 - 24 = 96 are left.
        game.Measure("to the first month by the wheel", () => game.Repeat(Months - 24, () => game.Wheel(middle, 1), pause: 0.05));
        game.Escape();
        game.WaitFor<MainScreenViewController>(seconds: 1.5);
        game.Measure("second opening", Open);
        game.PrintTotal();

        void Open()
        {
            game.Click("Tabs/DailyChallenge");
            game.Run(1.5);
        }
    }

    /// <summary>Stores a player who has solved every second month whole, and most days of the others.</summary>
    public static void StoreYearsOfPlay(int months)
    {
        var today = DailyChallengeTimeManager.Today;
        var data = new DailyChallengeCommonData { IsTutorialShown = true };
        // Starts at last month, so the current one gets no stored days.
        for (var ago = 1; ago <= months; ago++)
        {
            var month = new DailyChallengeMonthData(today.AddMonths(-ago));
            // Months an even number back get 1 for each day. In the others days 1 to 5 get 0.5, 1,
            // 1, 1 and 0, as day 3 gives 1.5, which is cut to 1, and day 5 leaves no remainder.
            for (var day = 1; day <= month.Count; day++) month[day] = ago % 2 == 0 ? 1 : Math.Min(1, day % 5 / 2f);
            // Comes after the loop, since whether the month is full depends on the days just set.
            month.IsCompletedMonth = month.IsAwardReceived = month.IsFull;
            data.Months[month.Key] = month;
        }
        new PrefsDataProvider(new LibraryJsonProvider()).SetValue("DailyChallenge_Data", data);
    }
}
