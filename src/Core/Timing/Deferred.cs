using Corvane.Stages;

namespace Corvane.Core;

/// <summary>
/// Calls something later. A call bound to a component ends with it and when it is switched off;
/// the others belong to the project's registry and outlive their scene.
/// </summary>
public static class Deferred
{
    /// <summary>After seconds of game time; without a delay at once.</summary>
    public static Routine? InvokeWithDelay(float seconds, Action? callback, Component? bindTo = null)
    {
        if (seconds > 0) return Start(bindTo, After(Wait.Seconds(seconds), callback));
        callback?.Invoke();
        return null;
    }

    public static Routine WaitFrames(int framesCount, Action? action, Component? bindTo = null) =>
        Start(bindTo, After(Wait.Frames(framesCount), action));

    public static Routine DoNextFrame(Action? action, Component? bindTo = null) => WaitFrames(1, action, bindTo);

    /// <summary>As soon as a condition holds, which may be now.</summary>
    public static Routine WaitFor(Func<bool> wait, Action? callback, Component? bindTo = null) =>
        Start(bindTo, After(Wait.Until(wait), callback));

    public static void StopCoroutine(Routine? routine) => routine?.Stop();

    static Routine Start(Component? bindTo, IEnumerator<Wait> steps) =>
        (bindTo.Alive() ?? ProjectContext.Instance).Run(steps);

    static IEnumerator<Wait> After(Wait wait, Action? action)
    {
        yield return wait;
        action?.Invoke();
    }
}
