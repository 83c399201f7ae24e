using System.Security.Cryptography;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>Keeps downloaded files with their versions. An update waits beside its original until nobody reads that.</summary>
public sealed class CacheManager
{
    const string DataKey = "Vantrel.ResourceManagers.CacheManager";

    readonly IDataProvider store;
    readonly CacheManagerData data;

    /// <summary>Opens the cache. A file that is no longer as it was written is dropped, so that it is downloaded again.</summary>
    public CacheManager(string root, IDataProvider store)
    {
        this.store = store;
        Folder = new(root);
        data = store.GetValue<CacheManagerData?>(DataKey, null) ?? new();
        foreach (var name in data.Checksums.Keys.Where(IsDamaged).ToList()) RemoveFromCache(name);
    }

    public DataFolder Folder { get; }

    public string GetFilePath(string name) => Folder.GetPath(name);

    public bool IsFileExists(string name) => File.Exists(GetFilePath(name));

    public bool IsResourceExists(string name) => data.Versions.ContainsKey(name) && IsFileExists(name);

    /// <summary>Returns the version of a cached file, or null.</summary>
    public string? GetVersion(string name) => IsResourceExists(name) ? data.Versions[name] : null;

    /// <summary>Writes a file; returns false, and records nothing, when that fails.</summary>
    public bool SaveToCache(string name, byte[] bytes, string version)
    {
        if (!Write(name, bytes)) return false;
        data.Versions[name] = version;
        DropUpdates(update => update.OriginalPackPath == name);
        SaveData();
        return true;
    }

    /// <summary>Stages the next version of a cached file, in place of any that was staged before; returns whether it was written.</summary>
    public bool AddToUpdate(string name, byte[] bytes, string version)
    {
        var staged = $"{name}_{string.Concat(version.Select(c => char.IsAsciiLetterOrDigit(c) || c == '-' ? c : '_'))}";
        DropUpdates(update => update.OriginalPackPath == name);
        var isWritten = Write(staged, bytes);
        if (isWritten) data.PackToUpdates.Add(new(name, staged, version));
        SaveData();
        return isWritten;
    }

    public void ApplyUpdates() => ApplyUpdates(_ => true);

    public void ApplyUpdates(IReadOnlyCollection<string> names) => ApplyUpdates(names.Contains);

    /// <summary>Deletes every file and staged update but those of the names given.</summary>
    public void RemoveUnusedCache(IReadOnlyCollection<string> usedNames)
    {
        foreach (var name in data.Versions.Keys.Except(usedNames).ToList()) Delete(name);
        DropUpdates(update => !usedNames.Contains(update.OriginalPackPath));
        SaveData();
    }

    public void RemoveFromCache(string name)
    {
        Delete(name);
        data.PackToUpdates.RemoveAll(update => update.UpdatedPackPath == name);
        SaveData();
    }

    void ApplyUpdates(Func<string, bool> isWanted)
    {
        data.PackToUpdates.RemoveAll(update => update is not { OriginalPackPath.Length: > 0, UpdatedPackPath.Length: > 0 });
        SaveDataAfterUpdate(data.PackToUpdates.RemoveAll(update => isWanted(update.OriginalPackPath) && ApplyPackUpdate(update)));
    }

    void SaveDataAfterUpdate(int appliedCount)
    {
        if (appliedCount > 0) SaveData();
    }

    bool ApplyPackUpdate(PackToUpdate update)
    {
        var (original, staged, version) = update;
        var isMoved = false;
        OnDisk(() =>
        {
            if (!IsFileExists(staged)) return;
            var path = GetFilePath(original);
            lock (DataFolder.LockOf(path)) File.Move(GetFilePath(staged), path, overwrite: true);
            isMoved = true;
        });
        if (!isMoved) return false;

        data.Versions[original] = version;
        if (data.Checksums.Remove(staged, out var checksum)) data.Checksums[original] = checksum;
        else data.Checksums.Remove(original);
        return true;
    }

    void DropUpdates(Predicate<PackToUpdate> which)
    {
        foreach (var update in data.PackToUpdates.FindAll(which)) Delete(update.UpdatedPackPath);
        data.PackToUpdates.RemoveAll(which);
    }

    bool Write(string name, byte[] bytes) => OnDisk(() =>
    {
        var path = GetFilePath(name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        lock (DataFolder.LockOf(path))
        {
            // Truncating a file, even a new one, makes some file systems write it out as it is closed, in the middle of a frame.
            File.Delete(path);
            try
            {
                using var file = File.Open(path, FileMode.CreateNew);
                file.Write(bytes);
            }
            catch
            {
                // On a full disk, half a pack would take the space that the player's own files need.
                File.Delete(path);
                throw;
            }
        }
        data.Checksums[name] = Checksum(bytes);
    });

    void Delete(string name)
    {
        data.Versions.Remove(name);
        data.Checksums.Remove(name);
        OnDisk(() => DataFolder.Delete(GetFilePath(name)));
    }

    bool IsDamaged(string name)
    {
        var isIntact = false;
        OnDisk(() => isIntact = IsFileExists(name) && Checksum(File.ReadAllBytes(GetFilePath(name))) == data.Checksums[name]);
        return !isIntact;
    }

    static string Checksum(byte[] bytes) => Convert.ToHexStringLower(SHA256.HashData(bytes));

    /// <summary>Returns whether the work was done. A full or locked disk is logged and stops nothing else.</summary>
    bool OnDisk(Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Log.Here.Error(error, this);
            return false;
        }
    }

    void SaveData() => store.SetValue(DataKey, data);

    sealed record PackToUpdate(string OriginalPackPath, string UpdatedPackPath, string PackVersion);

    sealed class CacheManagerData
    {
        public Dictionary<string, string> Versions { get; init; } = [];

        public List<PackToUpdate> PackToUpdates { get; init; } = [];

        /// <summary>The SHA-256 of each cached or staged file.</summary>
        public Dictionary<string, string> Checksums { get; init; } = [];
    }
}
