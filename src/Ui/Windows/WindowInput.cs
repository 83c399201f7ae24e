using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Enables and disables a window's input, and applies its multi-touch setting.</summary>
sealed class WindowInput(SceneObject window, LumoUiMultiTouch multiTouch)
{
    readonly Group clicks = window.Get<Group>() ?? window.Add(new Group());
    bool multiTouchBefore;

    public bool IsOn { get; private set; }

    /// <summary>Until it is first given input, the window swallows the clicks on all that it covers.</summary>
    public void Close() => clicks.SwallowsClicks = true;

    public void Give()
    {
        IsOn = true;
        clicks.SwallowsClicks = false;
        var input = window.Stage.Input;
        multiTouchBefore = input.ManyFingers;
        if (multiTouch != LumoUiMultiTouch.Ignore) input.ManyFingers = multiTouch == LumoUiMultiTouch.Enabled;
    }

    public void Take()
    {
        IsOn = false;
        clicks.SwallowsClicks = true;
        if (multiTouch != LumoUiMultiTouch.Ignore) window.Stage.Input.ManyFingers = multiTouchBefore;
    }
}
