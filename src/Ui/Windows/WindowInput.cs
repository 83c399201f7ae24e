using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Gives a window its input and takes it away: clicks, and what it wants of several fingers.</summary>
sealed class WindowInput(SceneObject window, LumoUiMultiTouch multiTouch)
{
    readonly Group clicks = window.Get<Group>() ?? window.Add(new Group());
    bool multiTouchBefore;

    public bool IsOn { get; private set; }

    /// <summary>Nothing in the window takes clicks until it is first given input.</summary>
    public void Close() => clicks.TakesClicks = false;

    public void Give()
    {
        IsOn = true;
        clicks.TakesClicks = true;
        var touch = window.Stage.Get<TouchPolicy>();
        multiTouchBefore = touch.ManyFingers;
        if (multiTouch != LumoUiMultiTouch.Ignore) touch.ManyFingers = multiTouch == LumoUiMultiTouch.Enabled;
    }

    public void Take()
    {
        IsOn = false;
        clicks.TakesClicks = false;
        if (multiTouch != LumoUiMultiTouch.Ignore) window.Stage.Get<TouchPolicy>().ManyFingers = multiTouchBefore;
    }
}

/// <summary>Whether the table and the screens listen to more than one finger.</summary>
public sealed class TouchPolicy
{
    public bool ManyFingers { get; set; } = true;
}
