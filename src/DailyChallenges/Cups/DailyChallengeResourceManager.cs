using Corvane.Core;
using Corvane.Stages;
using static Corvane.DailyChallenges.DailyChallengeConstants;

namespace Corvane.DailyChallenges;

/// <summary>Copies the package of the twelve cups into the player's folder, and makes pictures of its textures.</summary>
public sealed class DailyChallengeResourceManager(IPathResolver pathResolver, ILoader loader, Routines routines)
{
    const int CopyTimeOut = 5;
    const float PixelsPerUnit = 300;

    /// <summary>Pixels at which a cup is painted as it is decoded: about its width on the calendar.</summary>
    const int FirstWidth = 300;

    readonly Dictionary<string, Task<Picture?>> cache = [];
    readonly Dictionary<int, Task<Picture?>> preparedLarge = [];
    bool hasCopied;

    /// <summary>Raised when the package has been copied.</summary>
    public event Action? OnQzrSaved;

    /// <summary>The full path of the copy.</summary>
    public string QzrPath { get; } = pathResolver.GetPath(CupsImagePath, DownloadSource.LocalData);

    /// <summary>Returns the name of the calendar's cup of a month in the package.</summary>
    public static string GetCupName(int month) => $"Cups/{CupsImageName}{month}";

    /// <summary>Returns the name of the cup screen's cup of a month in the package.</summary>
    public static string GetLargeCupName(int month) => $"Cups1024/{CupsImageName}{month}";

    /// <summary>Returns an entry of a package, or null when it is missing or damaged. Any thread may call it.</summary>
    public static byte[]? LoadQzrBytes(string path, string entryName)
    {
        try
        {
            lock (DataFolder.LockOf(path))
            {
                using var package = new QzrResourceManager(new(Path.GetDirectoryName(path)!)).GetPackageParser(Path.GetFileName(path));
                return package?.ResourceBytes(entryName);
            }
        }
        catch (Exception error) when (error is InvalidDataException or IOException)
        {
            return null;
        }
    }

    /// <summary>Copies the package, unless a copy is there that can be read to its last entry.</summary>
    public void Initialize()
    {
        if (LoadQzrBytes(QzrPath, GetCupName(12)) == null) PreloadCupSprite();
    }

    public bool IsQzrExists() => File.Exists(QzrPath);

    /// <summary>Begins to decode the calendar's cup of a month on a worker thread.</summary>
    public void CacheQzrCupSprite(int month)
    {
        var name = GetCupName(month);
        if (cache.GetValueOrDefault(name) is null or { IsCompleted: true, Result: null or { IsGone: true } }) cache[name] = Decode(name);
    }

    /// <summary>Begins to decode the cups of a year, from a month backwards, in the order in which their pages are reached.</summary>
    public void CacheSprites(DateTime month)
    {
        for (var back = 0; back < CachedSpritesCount; back++) CacheQzrCupSprite(month.AddMonths(-back).Month);
    }

    /// <summary>Begins to decode what the next <see cref="LoadLargeQzrCupSprite"/> of this month returns.</summary>
    public void PrepareLargeQzrCupSprite(int month) => preparedLarge[month] = Decode(GetLargeCupName(month));

    /// <summary>Returns the calendar's cup of a month, which stays in the cache; null when it can't be read.</summary>
    public Picture? LoadQzrCupSprite(int month)
    {
        CacheQzrCupSprite(month);
        return Finish(cache[GetCupName(month)]);
    }

    /// <summary>Returns the large cup of a month, which the caller frees; null when it can't be read.</summary>
    public Picture? LoadLargeQzrCupSprite(int month) =>
        Finish(preparedLarge.Remove(month, out var prepared) ? prepared : Decode(GetLargeCupName(month)));

    /// <summary>Frees a cached cup, but only while the cache holds more than a year's.</summary>
    public void UnloadSprite(string name)
    {
        if (cache.Count > CachedSpritesCount && cache.Remove(name, out var sprite)) sprite.Result?.Free();
    }

    /// <summary>Frees all cached cups.</summary>
    public void UnloadResources()
    {
        foreach (var sprite in cache.Values) sprite.Result?.Free();
        cache.Clear();
    }

    /// <summary>Waits for the worker threads, so that none opens the package after the game has ended.</summary>
    internal void FinishDecoding() => Task.WaitAll([.. cache.Values, .. preparedLarge.Values]);

    Task<Picture?> Decode(string name) => Decode(name, Stage.Current.Host.PaintsFrames);

    Task<Picture?> Decode(string name, bool paintsAhead) => Task.Run(() =>
    {
        var cup = LoadQzrBytes(QzrPath, name) is { } bytes ? Sprites.ToSprite(bytes, isPvr: true, PixelsPerUnit, name) : null;
        if (!paintsAhead) return cup;
        cup?.PaintAhead(FirstWidth);
        cup?.Grey.PaintAhead(FirstWidth);
        return cup;
    });

    /// <summary>Waits for a cup. One that can't be read means a damaged copy, which is replaced once in a run.</summary>
    Picture? Finish(Task<Picture?> decoding)
    {
        if (decoding.Result == null && !hasCopied) PreloadCupSprite();
        return decoding.Result;
    }

    void PreloadCupSprite()
    {
        hasCopied = true;
        var shipped = pathResolver.GetPath(CupsImagePath, DownloadSource.StreamingAssetDataWebRequest);
        loader.Download(shipped, CopyTimeOut, onProgress: null,
            package => routines.Run(Save(package)),
            error => Log.Here.Warning($"The cups can't be read: {error.Message}"));
    }

    IEnumerator<Wait> Save(byte[] package)
    {
        var writing = Task.Run(() =>
        {
            Directory.CreateDirectory(Path.GetDirectoryName(QzrPath)!);
            DataFolder.Replace(QzrPath, package);
        });
        yield return Wait.For(Task.WhenAny(writing));
        if (writing.Exception is { } error) Log.Here.Warning($"The cups can't be written to {QzrPath}: {error.GetBaseException().Message}");
        else OnQzrSaved?.Invoke();
    }
}
