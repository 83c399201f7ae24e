using Corvane.Core;
using Corvane.Stages;

namespace Corvane.DailyChallenges;

/// <summary>Reads a file of this machine, by its path or its file address, on a worker thread.</summary>
public sealed class EngineWebRequestLoader(Routines routines) : ILoader
{
    const string FileScheme = "file://";

    public void Download(string url, int timeOut, Action<float>? onProgress, Action<byte[]> onComplete, Action<Exception>? onError)
    {
        var path = url.StartsWith(FileScheme, StringComparison.Ordinal) ? url[FileScheme.Length..] : url;
        routines.Run(Read());

        IEnumerator<Wait> Read()
        {
            var reading = Task.Run(() => DataFolder.Read(path)).WaitAsync(TimeSpan.FromSeconds(timeOut));
            onProgress?.Invoke(0);
            // Waiting for the task itself would end the routine with its error.
            yield return Wait.For(Task.WhenAny(reading));
            if (reading.Exception is { } error) onError?.Invoke(error.GetBaseException());
            else onComplete(reading.Result);
        }
    }
}
