using System.Globalization;
using Corvane.Core;
using Corvane.Platform;
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>Holds what the server has sent: the configuration, the list of mirrors, and the packs, which it downloads and reads.</summary>
public sealed partial class LiveOpsResourceManager : IDisposable
{
    const string DataKey = "LiveOpsResourceManager.Data";

    /// <summary>The format of packs that can be read. Those of format 0 hold drawings as SVG text.</summary>
    const int PackFormat = 1;

    readonly IDataProvider store;
    readonly IJsonProvider json;
    readonly IStorageInfoProvider storage;
    readonly ILumoAbProvider abTests;
    readonly LiveOpsSettings settings;
    readonly ILiveOpsBackendApi backend;
    readonly LiveOpsAnalytics analytics;
    readonly Component host;
    readonly ResourceManagerData data;
    readonly CacheManager cache;
    readonly QzrResourceManager containers;
    readonly AssetBundlesResourceManager bundles;

    /// <summary>Opens the cache and applies the updates that an earlier run has staged. Retries wait on <paramref name="host"/>.</summary>
    public LiveOpsResourceManager(
        IDataProvider store, IJsonProvider json, ILiveOpsBackendApi backend, LiveOpsSettings settings,
        IStorageInfoProvider storage, ILumoAbProvider abTests, LiveOpsAnalytics analytics, Component host)
    {
        this.store = store;
        this.json = json;
        this.storage = storage;
        this.abTests = abTests;
        this.settings = settings;
        this.backend = backend;
        this.analytics = analytics;
        this.host = host;
        data = store.GetValue<ResourceManagerData?>(DataKey, null) ?? new();
        // Older versions stored no server: they had the present one.
        data.ConfigUrl ??= settings.ConfigUrl;
        // Another server may give the same ids to other events and packs. In a new record the packs count as unreadable.
        if (data.ConfigUrl != settings.ConfigUrl) data = new() { ConfigUrl = settings.ConfigUrl };
        // A changed copy would stay for good: the server only confirms the hash that came with it.
        if (data.ConfigChecksum == null) data.ConfigHash = null;
        else if (data.ConfigChecksum != GetConfigChecksum()) ClearSavedConfig();
        cache = new(Path.Combine(Stage.Current.Host.UserFolder, "LiveOps"), store);
        containers = new(cache.Folder);
        bundles = new(cache);
        if (data.PackFormat != PackFormat)
        {
            // All packs are downloaded again.
            cache.RemoveUnusedCache([]);
            data.PackFormat = PackFormat;
            SaveData();
        }
        cache.ApplyUpdates();
    }

    public bool IsInternetConnection => backend.IsInternetConnection;

    /// <summary>The address of the mirror in use, or null.</summary>
    public string? CdnUrl => data.Cdn?.ElementAtOrDefault(data.CdnIndex);

    public LiveOpsConfig? GetCachedConfig() => data.Config;

    public void ClearSavedConfig()
    {
        data.Config = new();
        data.ConfigHash = "";
        SaveData();
    }

    /// <summary>Asks the server for the configuration, and calls back with it and with whether it is the stored one, unchanged.</summary>
    /// <param name="currentEventId">The event that the player sees, which the server should keep listing; -1 for none.</param>
    /// <param name="bannerType">The kind of banner that the game wants, or null.</param>
    /// <param name="onComplete">Called with the configuration.</param>
    /// <param name="onError">Called in its place.</param>
    public void RequestConfig(int currentEventId, string? bannerType, Action<LiveOpsConfig?, bool> onComplete, FallbackDelegate onError)
    {
        var url = new UrlBuilder(settings.ConfigUrl)
            .AddParameter("cached", currentEventId == -1 ? null : currentEventId.ToString(CultureInfo.InvariantCulture))
            .AddParameter("ab", abTests.GetGroup(LiveOpsConstants.AbTest))
            .AddParameter("banner_type", bannerType);
        backend.RequestConfig(url.ToString(), data.ConfigHash, LiveOpsSettings.AppVersion, onError, (config, hash) =>
        {
            if (config != null)
            {
                data.Config = config;
                data.ConfigHash = hash;
                SaveData();
            }
            onComplete(data.Config, config == null);
        });
    }

    /// <summary>Returns the version of a pack on disk, or null.</summary>
    public string? GetResourceVersion(PackId pack) => cache.GetVersion(pack.FileName);

    public string GetResourceFile(int id, LiveOpsResourceType type) => cache.GetFilePath(new PackId(type, id).FileName);

    /// <summary>Puts the staged updates of some packs in the place of their originals.</summary>
    public void ApplyUpdates(IEnumerable<PackId>? packs) => cache.ApplyUpdates([.. packs?.Select(pack => pack.FileName) ?? []]);

    /// <summary>Throws away a pack that is unusable, so that the next job downloads it again.</summary>
    public void Discard(PackId pack) => cache.RemoveFromCache(pack.FileName);

    /// <summary>Deletes the packs that neither the current event nor any unfinished one needs.</summary>
    public void RemoveUnusedPackages(LiveOpsEventConfig? current, LiveOpsConfig? config, IReadOnlyCollection<int> finished)
    {
        var events = (config?.content ?? []).Where(entry => !finished.Contains(entry.id)).Append(current);
        cache.RemoveUnusedCache([.. events.SelectMany(entry => entry?.GetPackIds() ?? []).Select(pack => pack.FileName)]);
    }

    public void Dispose()
    {
        UnloadResources();
        backend.Dispose();
    }

    void SaveData()
    {
        data.ConfigChecksum = GetConfigChecksum();
        store.SetValue(DataKey, data);
    }

    string GetConfigChecksum() => HashUtils.GetHashUtf8Encoding(json.ToJson(data.Config), HashAlgorithmType.SHA256);

    sealed class ResourceManagerData
    {
        /// <summary>Of the server that all of this came from; older versions wrote none.</summary>
        public string? ConfigUrl { get; set; }

        public string? ConfigHash { get; set; }

        public LiveOpsConfig? Config { get; set; } = new();

        /// <summary>Of <see cref="Config"/> as it was stored; older versions wrote none.</summary>
        public string? ConfigChecksum { get; set; }

        public string? CdnHash { get; set; }

        public string[]? Cdn { get; set; }

        public int CdnIndex { get; set; }

        /// <summary>Of the packs on disk; older versions wrote none.</summary>
        public int PackFormat { get; set; }
    }
}
