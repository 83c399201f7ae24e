using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Calls something later on a component: never once the component is gone or switched off.</summary>
public static partial class ComponentExt
{
    const float NoDelay = 0.001f;

    /// <summary>After seconds of game or real time: 0 means the next frame, less means at once.</summary>
    public static Routine InvokeAction(this Component behaviour, Action? action, float delay, bool isRealTime = false) =>
        behaviour.Run(After(action, delay, isRealTime, Wait.NextFrame));

    /// <summary>As above, but 0 means the end of this frame.</summary>
    public static Routine InvokeAction<T>(this Component behaviour, Action<T>? action, float delay, T arg, bool isRealtime = false) =>
        behaviour.Run(After(() => action?.Invoke(arg), delay, isRealtime, Wait.EndOfFrame));

    /// <summary>As above, with two arguments and in game time.</summary>
    public static Routine InvokeAction<T1, T2>(this Component behaviour, Action<T1, T2>? action, T1 arg1, T2 arg2, float delay) =>
        behaviour.Run(After(() => action?.Invoke(arg1, arg2), delay, real: false, Wait.EndOfFrame));

    /// <summary>As above, with three arguments.</summary>
    public static Routine InvokeAction<T1, T2, T3>(this Component behaviour, Action<T1, T2, T3>? action, T1 arg1, T2 arg2, T3 arg3, float delay) =>
        behaviour.Run(After(() => action?.Invoke(arg1, arg2, arg3), delay, real: false, Wait.EndOfFrame));

    /// <summary>At the end of the n-th frame, this one included, when everything is laid out; at once for 0.</summary>
    public static Routine DelayFrames(this Component behaviour, Action? action, int frames)
    {
        return behaviour.Run(Steps());

        IEnumerator<Wait> Steps()
        {
            for (var i = 0; i < frames; i++) yield return Wait.EndOfFrame;
            action?.Invoke();
        }
    }

    /// <summary>As above, with an argument.</summary>
    public static Routine DelayFrames<T>(this Component behaviour, Action<T>? action, T arg, int frames) =>
        behaviour.DelayFrames(() => action?.Invoke(arg), frames);

    /// <summary>Downloads an address, reporting the progress from 0 to 1 in every frame, and then the answer or the error.</summary>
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
