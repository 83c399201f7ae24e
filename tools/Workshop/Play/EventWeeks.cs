using Corvane.LocalServer;
using Corvane.Stages;

namespace Corvane.Workshop.Play;

/// <summary>Finds the weeks of the shipped events by their looks, however many looks take turns.</summary>
public static class EventWeeks
{
    public static EventLook LookAt(DateTimeOffset time) => EventProgramme.Shipped.LookOf(EventProgramme.WeekOf(time.DateTime));

    /// <summary>Returns a time, moved back by as few whole weeks as it takes to reach one with this look.</summary>
    public static DateTimeOffset LatestWith(string look, DateTimeOffset time) =>
        Enumerable.Range(0, EventProgramme.Shipped.Looks.Count).Select(weeks => time.AddDays(-7 * weeks)).First(earlier => LookAt(earlier).Name == look);

    /// <summary>Sets the clock of a headless game to so many days into the latest week with this look.</summary>
    public static void Enter(Stage stage, string look, double days)
    {
        var host = (HeadlessHost)stage.Host;
        var monday = EventProgramme.StartOf(EventProgramme.WeekOf(LatestWith(look, host.Now).DateTime));
        host.SetNow(new(monday.AddDays(days), host.Now.Offset));
    }
}
