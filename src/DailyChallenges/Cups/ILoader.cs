namespace Corvane.DailyChallenges;

/// <summary>Fetches a file without holding up the frame.</summary>
public interface ILoader
{
    /// <summary>Reports the file's bytes or an error on the main thread; <paramref name="timeOut"/> is in seconds.</summary>
    void Download(string url, int timeOut, Action<float>? onProgress, Action<byte[]> onComplete, Action<Exception>? onError);
}
