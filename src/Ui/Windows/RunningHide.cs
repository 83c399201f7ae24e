namespace Corvane.Ui;

/// <summary>The end of a window's hide. It runs once: when the animation is over, or earlier on demand.</summary>
sealed class RunningHide
{
    Action? ending;

    public bool IsRunning => ending != null;

    /// <summary>Begins a hide and returns the callback for its animation.</summary>
    public Action Begin(Action end)
    {
        End();
        ending = end;
        return () =>
        {
            if (ReferenceEquals(ending, end)) End();
        };
    }

    public void End()
    {
        var end = ending;
        ending = null;
        end?.Invoke();
    }
}
