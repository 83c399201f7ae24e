using System.Globalization;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Awards;

/// <summary>The downloaded packages: one file for each, named by its id, and its record in the cabinet.</summary>
public sealed class AwardPackages(AwardsCabinet cabinet, DataFolder folder)
{
    Task writing = Task.CompletedTask;

    /// <summary>Raised with the id of each award in a package that was just stored.</summary>
    public event Action<string>? AwardLoaded;

    public string GraphicFolderPath => folder.Path;

    public string GetPath(int packageId) => GetPath(packageId.ToString(CultureInfo.InvariantCulture));

    /// <exception cref="ArgumentException">The id leads out of the folder.</exception>
    public string GetPath(string packageId) => folder.GetPath(packageId);

    /// <summary>Returns the file and the entry of the first package that lists an award; no file if none does.</summary>
    public (string? File, uint Hash) GetPath(AwardMeta award)
    {
        foreach (var (id, package) in cabinet.Data.GraphicsPackages)
            if (package.awards.Find(item => item.id == award.id) is { } item)
                return (GetPath(id), item.hash);
        return (null, 0);
    }

    /// <summary>Stores a copy of a container that is on this machine; a missing file changes nothing.</summary>
    public void OnRequestSaveQzrPackage(AwardsManualQzrPackage manual)
    {
        if (!File.Exists(manual.qzr_path)) return;
        CoroutineManager.StartCor(Save(() => DataFolder.Read(manual.qzr_path), manual.ToGraphicPackage(), () => { }, problem => Log.Here.Error($"[Awards] {problem}")));
    }

    /// <summary>Stores a download if it is a sound container. Otherwise the older file stays, and <paramref name="failed"/> receives the reason.</summary>
    internal void SaveAwardsComboQzr(byte[] bytes, AwardsGraphicPackage package, Action saved, Action<string> failed) =>
        CoroutineManager.StartCor(Save(() => bytes, package, saved, failed));

    /// <summary>Stops listing an award whose entry is missing or damaged, so that the next session fetches it again.</summary>
    internal void Forget(AwardMeta award)
    {
        foreach (var package in cabinet.Data.GraphicsPackages.Values) package.awards.RemoveAll(item => item.id == award.id);
        cabinet.Save();
    }

    IEnumerator<Wait> Save(Func<byte[]> read, AwardsGraphicPackage package, Action saved, Action<string> failed)
    {
        // One at a time: two downloads of one package would share the file that is written aside.
        var write = writing.ContinueWith(_ => Write(read(), package), TaskScheduler.Default);
        writing = write;
        yield return Wait.For(Task.WhenAny(write));
        if (write.Exception is { } error)
        {
            failed(error.GetBaseException().Message);
            yield break;
        }
        using var container = write.Result;
        // The service may list only the awards that it was asked for.
        var known = cabinet.Data.GraphicsPackages.GetValueOrDefault(package.id)?.awards ?? [];
        package = package with { awards = [.. package.awards.UnionBy(known.Where(item => container.ContainsHash(item.hash)), item => item.id)] };
        cabinet.Data.GraphicsPackages[package.id] = package;
        cabinet.Save();
        foreach (var item in package.awards.ToArray()) AwardLoaded?.Invoke(item.id);
        saved();
    }

    QZRPackageParser Write(byte[] bytes, AwardsGraphicPackage package)
    {
        var container = new QZRPackageParser();
        if (!container.Initialize(bytes)) throw new InvalidDataException($"Package {package.id} is no container.");
        // Unpacking throws for an entry that is cut off.
        foreach (var item in package.awards) container.ResourceBytes(item.hash);
        var path = GetPath(package.id);
        // The older file may hold awards that this answer doesn't list.
        if (File.Exists(path) && !QZRPackageParser.IsWhole(bytes)) throw new InvalidDataException($"Package {package.id} is cut off.");
        Directory.CreateDirectory(folder.Path);
        DataFolder.Replace(path, bytes);
        return container;
    }
}
