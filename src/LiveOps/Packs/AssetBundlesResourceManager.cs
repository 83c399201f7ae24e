using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>Reads the cached resource, localization and banner packs. What is missing or damaged is null.</summary>
public sealed class AssetBundlesResourceManager(CacheManager cache)
{
    const string Tag = "[AssetBundlesResourceManager]";

    /// <summary>Reads a pack into memory, where it stays usable when its file is replaced.</summary>
    public AssetBundle? LoadBundle(string name)
    {
        try
        {
            return cache.IsFileExists(name) ? AssetBundle.Open(DataFolder.Read(cache.GetFilePath(name))) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Here.Error($"{LiveOpsSettings.Tag}{Tag} error: {error}");
            return null;
        }
    }

    /// <summary>Returns a record of a pack, by default the one named like its type.</summary>
    public T? LoadAsset<T>(string name, string? assetName = null) where T : class => LoadBundle(name)?.Load<T>(assetName);

    /// <summary>Reads a record on another thread.</summary>
    /// <exception cref="FileNotFoundException">There is no such pack.</exception>
    /// <exception cref="InvalidDataException">The pack has no such record.</exception>
    public Task<T> LoadAssetAsync<T>(string name, string assetName) where T : class => Task.Run(() => cache.IsFileExists(name)
        ? LoadAsset<T>(name, assetName) ?? throw new InvalidDataException($"{Tag} Asset not exists in bundle. File: {name}; Asset: {assetName}")
        : throw new FileNotFoundException($"{Tag} AssetBundle file not exists. File: {name}"));

    /// <summary>Returns the template that a banner pack names for this device.</summary>
    public UiTemplate? LoadBanner(string name, IPackTemplates templates) =>
        LoadBundle(name) is { } pack && pack.Load<LiveOpsBannerData>() is { } banner ? templates.GetBanner(banner.GetBannerPath(), pack) : null;

    /// <summary>Returns the name of the first scene that a pack lists in its entry "Scenes".</summary>
    public string? LoadSceneName(string name) => Path.GetFileNameWithoutExtension(LoadAsset<string[]>(name, "Scenes")?.FirstOrDefault());
}
