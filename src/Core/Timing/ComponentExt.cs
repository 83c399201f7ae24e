using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Delayed calls on a component. They are cancelled when it is destroyed or deactivated.</summary>
public static partial class ComponentExt
{
    const float NoDelay = 0.001f;

    /// <summary>Calls after seconds of game or real time: 0 means in the next frame, less than 0 at once.</summary>
    public static Routine InvokeAction(this Component behaviour, Action? action, float delay, bool isRealTime = false) =>
        behaviour.Run(After(action, delay, isRealTime, Wait.NextFrame));

    /// <summary>Calls with an argument after a delay; here 0 means at the end of this frame.</summary>
    public static Routine InvokeAction<T>(this Component behaviour, Action<T>? action, float delay, T arg, bool isRealtime = false) =>
        behaviour.Run(After(() => action?.Invoke(arg), delay, isRealtime, Wait.EndOfFrame));

    /// <summary>Calls with two arguments after seconds of game time.</summary>
    public static Routine InvokeAction<T1, T2>(this Component behaviour, Action<T1, T2>? action, T1 arg1, T2 arg2, float delay) =>
        behaviour.Run(After(() => action?.Invoke(arg1, arg2), delay, real: false, Wait.EndOfFrame));

    /// <summary>Calls with three arguments after seconds of game time.</summary>
    public static Routine InvokeAction<T1, T2, T3>(this Component behaviour, Action<T1, T2, T3>? action, T1 arg1, T2 arg2, T3 arg3, float delay) =>
        behaviour.Run(After(() => action?.Invoke(arg1, arg2, arg3), delay, real: false, Wait.EndOfFrame));

    /// <summary>Calls at the end of the n-th frame, this one included, after layout; at once for 0.</summary>
    public static Routine DelayFrames(this Component behaviour, Action? action, int frames)
    {
        return behaviour.Run(Steps());

        IEnumerator<Wait> Steps()
        {
            for (var i = 0; i < frames; i++) yield return Wait.EndOfFrame;
            action?.Invoke();
        }
    }

    /// <summary>Calls with an argument at the end of the n-th frame.</summary>
    public static Routine DelayFrames<T>(this Component behaviour, Action<T>? action, T arg, int frames) =>
        behaviour.DelayFrames(() => action?.Invoke(arg), frames);

    /// <summary>Downloads a URL, reporting the progress from 0 to 1 in every frame, and then the response or the error.</summary>
    public static void Download(
        this Component behaviour, string url, int timeOut, Action<float>? onProgress, Action<string>? onError, Action<WebRequestResponse>? onComplete)
    {
        var isDone = false;
        var headers = new Dictionary<string, string> { ["keep-alive"] = "timeout=5, max=1000" };
        var request = new EngineWebRequestProvider(behaviour).Get(url, timeOut, headers, response =>
        {
            isDone = true;
            if (response.Success) onComplete?.Invoke(response);
            else onError?.Invoke(response.Error);
        });
        if (request != null && onProgress != null) behaviour.Run(ReportProgress());

        IEnumerator<Wait> ReportProgress()
        {
            while (!isDone)
            {
                onProgress(request.DownloadProgress);
                yield return Wait.NextFrame;
            }
        }
    }

    static IEnumerator<Wait> After(Action? action, float delay, bool real, Wait none)
    {
        if (MathF.Abs(delay) < NoDelay) yield return none;
        else if (delay > 0) yield return real ? Wait.RealSeconds(delay) : Wait.Seconds(delay);
        action?.Invoke();
    }
}
