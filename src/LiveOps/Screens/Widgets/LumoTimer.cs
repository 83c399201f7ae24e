using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>Counts down to a local time, and hides itself when that has passed.</summary>
/// <param name="format">Writes a remaining time, like "4d 06h".</param>
public sealed class LumoTimer(Func<TimeSpan, string> format) : Component
{
    Action? callback;
    DateTime targetTime;
    long shownSeconds;

    public required EventText RemainingTimeText { get; init; }

    /// <summary>Holds the text, and whatever is shown and hidden with it.</summary>
    public required SceneObject TimerLayout { get; init; }

    public bool IsStarted { get; private set; }

    /// <summary>Builds a line that says when the event ends. With a clock, whose hand keeps turning, it is drawn again every second.</summary>
    public static LumoTimer Build(SceneObject timer, Func<TimeSpan, string> format, Color color, float align, bool withClock)
    {
        timer.Add(new Row { StretchesWidth = true });
        var layout = timer.AddChild("Countdown");
        layout.Active = false;
        layout.Add(new Row { Spacing = 6, Align = new(align, 0.5f) });
        // A long title above it leaves it this much.
        layout.Add(new SizeHint { MinHeight = 18 });
        if (withClock) TimerAnimation.Build(layout.AddChild("Clock"), color);
        var text = layout.AddLine(null, ProjectFontStyle.SubheadlineDefault, color);
        text.TabularFigures = true;
        return timer.Add(new LumoTimer(format) { TimerLayout = layout, RemainingTimeText = text.Object.Add(new EventText("liveops_timer_ends_in", "{0}")) });
    }

    /// <summary>Shows the countdown. <paramref name="finished"/> is called once, at once if the target has passed.</summary>
    public void StartTimer(DateTime target, Action? finished)
    {
        targetTime = target;
        callback = finished;
        IsStarted = true;
        TimerLayout.Active = true;
        Tick(always: true);
    }

    /// <summary>Stops counting; the text stays.</summary>
    public void StopTimer() => IsStarted = false;

    /// <summary>Hides the countdown without stopping it.</summary>
    public void Hide() => TimerLayout.Active = false;

    public void OnLocalizationChanged() => Tick(always: true);

    protected override void OnUpdate() => Tick(always: false);

    void Tick(bool always)
    {
        if (!IsStarted) return;
        var remaining = targetTime - Stage.Time.Now;
        if (remaining < TimeSpan.Zero)
        {
            IsStarted = false;
            Hide();
            callback?.Invoke();
        }
        else if (always || (long)remaining.TotalSeconds != shownSeconds)
        {
            shownSeconds = (long)remaining.TotalSeconds;
            RemainingTimeText.Show(format(remaining));
        }
    }
}
