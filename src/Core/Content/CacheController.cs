using System.Globalization;
using System.Text;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>The metadata stored beside a cached download.</summary>
sealed class CachedResourceMeta
{
    /// <summary>The ETag that the service sent with it, or "".</summary>
    public string ETag = "";

    /// <summary>How long it is kept after its last use; 0 for ever.</summary>
    public int ExpirationSeconds;

    /// <summary>When it was last downloaded or read.</summary>
    public string LastAccessTimeUtc = "";

    /// <summary>The address of the service that it came from; older versions wrote none.</summary>
    public string Server = "";
}

/// <summary>Caches downloads in the player's folder. Worker threads read and write the files; writes run in order, one at a time.</summary>
sealed class CacheController(IJsonProvider json, string server) : Component
{
    const string FolderName = "tamlo_cache";
    const string MetaEnding = ".vtm";
    const string CoordName = "coord";

    /// <summary>How long quitting waits for pending writes. A busy disk can take seconds for one file, and a write that is given up still runs on.</summary>
    static readonly TimeSpan LongestQuit = TimeSpan.FromSeconds(10);

    readonly Dictionary<string, Task> caching = [];
    DataFolder folder = null!;
    Task writing = Task.CompletedTask;
    Task removingExpired = Task.CompletedTask;

    /// <summary>Returns the stored list of mirrors as text, or "".</summary>
    public string GetCoordsContent() => ReadText(folder.GetPath(CoordName));

    public void CacheCoord(string content)
    {
        var path = folder.GetPath(CoordName);
        Write(() => Save(path, Encoding.UTF8.GetBytes(content)));
    }

    public void ClearCoordsContent() => Guard(() => DataFolder.Delete(folder.GetPath(CoordName)));

    /// <summary>Returns the file of a resource for use, which puts its expiry off; null when it isn't there.</summary>
    public string? ProvideResourcePath(string resourceId)
    {
        var path = GetPath(resourceId);
        if (path != null) UpdateLastAccessTime(path);
        return path;
    }

    /// <summary>The file of a resource, or null when it isn't there.</summary>
    public string? GetPath(string resourceId)
    {
        // An expired file must not be promised in the moment before it goes.
        removingExpired.Wait();
        return PathOf(resourceId) is { } path && File.Exists(path) ? path : null;
    }

    public void CacheResource(string resourceId, byte[] bytes, string etag, int expirationSeconds)
    {
        if (PathOf(resourceId) is not { } path) return;
        var meta = new CachedResourceMeta { ETag = etag, ExpirationSeconds = expirationSeconds, LastAccessTimeUtc = Now, Server = server };
        caching[path] = Write(() =>
        {
            // Half a download must not replace a good file. That keeps its old ETag, so the next refresh downloads it again.
            if (!QZRPackageParser.IsWhole(bytes) && File.Exists(path) && QZRPackageParser.IsWhole(DataFolder.Read(path))) return;
            // The old ETag is deleted first, so that it never describes the new bytes.
            DataFolder.Delete(path + MetaEnding);
            Save(path, bytes);
            SaveMeta(path, meta);
        });
    }

    /// <summary>Returns a task that completes when the resource is on disk, or its write has failed.</summary>
    public Task Cached(string resourceId) =>
        PathOf(resourceId) is { } path && caching.TryGetValue(path, out var task) ? task : Task.CompletedTask;

    /// <summary>Reads a resource and calls exactly one of the callbacks; at once when there is no file.</summary>
    public void ProvideResourceAsBytesArray(string resourceId, int timeOutSeconds, Action<byte[]> onSuccess, Action onFailed)
    {
        if (GetPath(resourceId) is { } path) Run(Read(path, timeOutSeconds, onSuccess, onFailed));
        else onFailed();
    }

    /// <summary>Returns the ETag of a cached resource, or "". Another service may give the same one to another file.</summary>
    public string GetETag(string resourceId) =>
        GetPath(resourceId) is { } path && ReadMeta(path) is { } meta && meta.Server == server ? meta.ETag : "";

    public void UpdateResourceExpirationSeconds(string resourceId, int seconds)
    {
        if (PathOf(resourceId) is not { } path) return;
        Write(() =>
        {
            if (ReadMeta(path) is not { } meta) return;
            meta.ExpirationSeconds = seconds;
            SaveMeta(path, meta);
        });
    }

    public void ClearCachedResource(string resourceId)
    {
        if (PathOf(resourceId) is not { } path) return;
        Guard(() => DeleteWithMeta(path));
        // A write of this resource may still be pending.
        Write(() => DeleteWithMeta(path));
    }

    protected override void OnCreated()
    {
        folder = new(Path.Join(Stage.Host.UserFolder, FolderName));
        var now = Stage.Time.UtcNow;
        removingExpired = Write(() => RemoveExpired(now));
    }

    protected override void OnQuit() => writing.Wait(LongestQuit);

    string Now => Stage.Time.UtcNow.ToString(CultureInfo.InvariantCulture);

    /// <summary>Returns a resource's path, or null for an invalid id.</summary>
    string? PathOf(string resourceId)
    {
        try
        {
            if (string.IsNullOrEmpty(resourceId)) throw new ArgumentException("Validate resource id failed - resourceId is null or empty");
            var path = folder.GetPath(resourceId);
            if (path.EndsWith(MetaEnding, StringComparison.Ordinal)) throw new ArgumentException($"Resource can't have format {MetaEnding}");
            if (path == folder.GetPath(CoordName)) throw new ArgumentException($"Resource id cant be equal to coords filename: {CoordName}");
            return path;
        }
        catch (ArgumentException error)
        {
            Stage.Log.Error(error.Message);
            return null;
        }
    }

    IEnumerator<Wait> Read(string path, int timeOutSeconds, Action<byte[]> onSuccess, Action onFailed)
    {
        var reading = Task.Run(() => DataFolder.Read(path));
        // The callback never runs inside the caller's own call, however fast the read was.
        yield return Wait.NextFrame;
        yield return Wait.For(timeOutSeconds > 0 ? Task.WhenAny(reading, Task.Delay(TimeSpan.FromSeconds(timeOutSeconds))) : Task.WhenAny(reading));
        if (!reading.IsCompletedSuccessfully)
        {
            // A file that was given up meanwhile is merely not in the cache.
            if (reading.Exception is { InnerException: not FileNotFoundException } error) Stage.Log.Error(error, this);
            onFailed();
            yield break;
        }
        UpdateLastAccessTime(path);
        onSuccess(reading.Result);
    }

    void UpdateLastAccessTime(string path)
    {
        var now = Now;
        Write(() =>
        {
            if (!File.Exists(path)) return;
            var meta = ReadMeta(path) ?? new();
            meta.LastAccessTimeUtc = now;
            SaveMeta(path, meta);
        });
    }

    void RemoveExpired(DateTime now)
    {
        if (!Directory.Exists(folder.Path)) return;
        foreach (var path in Directory.GetFiles(folder.Path))
        {
            if (path.EndsWith(CoordName, StringComparison.Ordinal) || path.EndsWith(MetaEnding, StringComparison.Ordinal)) continue;
            Guard(() =>
            {
                if (ReadMeta(path) is { ExpirationSeconds: > 0 } meta
                    && DateTime.TryParse(meta.LastAccessTimeUtc, CultureInfo.InvariantCulture, out var lastAccess)
                    && (now - lastAccess).TotalSeconds >= meta.ExpirationSeconds)
                    DeleteWithMeta(path);
            });
        }
    }

    CachedResourceMeta? ReadMeta(string path)
    {
        var file = path + MetaEnding;
        if (ReadText(file) is not { Length: > 0 } text) return null;
        try
        {
            return json.FromJson<CachedResourceMeta>(text);
        }
        catch (ArgumentException error)
        {
            Stage.Log.Error(error, file);
            DataFolder.Delete(file);
            return null;
        }
    }

    /// <summary>Returns the text of a small file, or "" when it is missing.</summary>
    string ReadText(string path)
    {
        var text = "";
        Guard(() => text = File.Exists(path) ? Payload.Text(DataFolder.Read(path)) : "");
        return text;
    }

    void SaveMeta(string path, CachedResourceMeta meta) => Save(path + MetaEnding, Encoding.UTF8.GetBytes(json.ToJson(meta)));

    static void Save(string path, byte[] bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        DataFolder.Replace(path, bytes);
    }

    static void DeleteWithMeta(string path)
    {
        DataFolder.Delete(path + MetaEnding);
        DataFolder.Delete(path);
    }

    Task Write(Action work) => writing = writing.ContinueWith(_ => Guard(work), TaskScheduler.Default);

    void Guard(Action work)
    {
        try
        {
            work();
        }
        catch (FileNotFoundException)
        {
            // Another thread has just deleted it.
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Stage.Log.Error(error, this);
        }
    }
}
