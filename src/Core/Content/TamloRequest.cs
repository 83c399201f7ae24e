using Corvane.Stages;

namespace Corvane.Core;

/// <summary>The progress of a resource request.</summary>
public sealed class TamloRequest
{
    int progress;
    Routine? watch;

    internal TamloRequest(ulong id) => Id = id;

    /// <summary>Raised with the new progress each time that it rises.</summary>
    public event Action<int>? OnProgressChanged;

    public ulong Id { get; }

    /// <summary>From 0 to 100; it only ever rises.</summary>
    public int Progress
    {
        get => progress;
        internal set
        {
            if (value <= progress) return;
            progress = value;
            OnProgressChanged?.Invoke(value);
        }
    }

    internal void StartWatchingWebRequest(Component helper, WebRequest? webRequest)
    {
        StopWatchingWebRequest();
        if (webRequest != null) watch = helper.Run(Watch(webRequest));
    }

    internal void StopWatchingWebRequest() => watch?.Stop();

    IEnumerator<Wait> Watch(WebRequest webRequest)
    {
        while (progress < 100)
        {
            yield return Wait.NextFrame;
            Progress = (int)(webRequest.DownloadProgress * 100);
        }
    }
}
