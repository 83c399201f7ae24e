using Corvane.Stages;

namespace Corvane.Core;

/// <summary>
/// Delayed calls. One that is bound to a component is cancelled when that is destroyed or deactivated;
/// the others belong to the project's registry and outlive their scene.
/// </summary>
public static class Deferred
{
    /// <summary>Calls after seconds of game time; at once without a delay.</summary>
    public static Routine? InvokeWithDelay(float seconds, Action? callback, Component? bindTo = null)
    {
        if (seconds > 0) return Start(bindTo, After(Wait.Seconds(seconds), callback));
        callback?.Invoke();
        return null;
    }

    public static Routine WaitFrames(int framesCount, Action? action, Component? bindTo = null) =>
        Start(bindTo, After(Wait.Frames(framesCount), action));

    public static Routine DoNextFrame(Action? action, Component? bindTo = null) => WaitFrames(1, action, bindTo);

    /// <summary>Calls as soon as a condition holds, which may be now.</summary>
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
