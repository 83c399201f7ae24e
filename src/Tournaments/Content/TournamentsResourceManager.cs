using System.Text.Json;
using Corvane.Core;
using static Corvane.Tournaments.TournamentsAnalytics;

namespace Corvane.Tournaments;

/// <summary>
/// Downloads a tournament's two bundles from the content service. Each is a <c>.qzr</c> container with one JSON entry.
/// Downloads that are damaged, unloaded or from another version of the app are deleted.
/// </summary>
public sealed class TournamentsResourceManager
{
    const string VersionKey = "TournamentsAppVersion";
    const string CachedResourcesKey = "TournamentsCachedResources";
    const string DefaultBundleResourceName = "TournamentsBundleData";
    const string DefaultBundleLocalizationResourceName = "TournamentsLocalizationRichFiles";

    readonly ResourcesProvider resources;
    readonly IDataProvider store;
    readonly IJsonProvider json;
    readonly TournamentsSettings settings;
    readonly Dictionary<ContentType, LoadedBundle> loaded = [];

    /// <summary>The content ids that this version of the app has downloaded.</summary>
    readonly List<string> downloaded;

    public TournamentsResourceManager(ResourcesProvider resources, IDataProvider store, IJsonProvider json, TournamentsSettings settings)
    {
        this.resources = resources;
        this.store = store;
        this.json = json;
        this.settings = settings;
        downloaded = store.GetValue<CachedResources?>(CachedResourcesKey, null)?.Resources ?? [];
        InvalidateResourcesFromOldVersion();
    }

    /// <summary>Loads the content bundle of an id, or without one the settings' default.</summary>
    public void LoadBundleData(string? resourceId, string? tournamentName, Action<TournamentsBundleData> success, Action fail) =>
        Load(ContentType.resources, Or(resourceId, settings.DefaultBundleDataName), DefaultBundleResourceName, tournamentName, success, fail);

    /// <summary>Loads the language bundle of an id, or without one the settings' default.</summary>
    public void LoadBundleLocalizationData(string? resourceId, string? tournamentName, Action<LocalizationRichFiles> success, Action fail) =>
        Load(ContentType.localization, Or(resourceId, settings.DefaultBundleLocalizationName), DefaultBundleLocalizationResourceName,
            tournamentName, success, fail);

    /// <summary>Returns the open bundle of a kind, or null.</summary>
    public QZRPackageParser? GetLoadedBundle(ContentType type) => loaded.GetValueOrDefault(type)?.BundleData;

    /// <summary>Closes and deletes both bundles, so that the next tournament downloads them again.</summary>
    public void ClearBundleData()
    {
        UnloadBundle(ContentType.resources);
        UnloadBundle(ContentType.localization);
    }

    /// <summary>Closes and deletes a bundle that could be read but not used, and reports it.</summary>
    public void OnBundleCorrupted(string? tournamentName, ContentType type)
    {
        UnloadBundle(type);
        ContentError(tournamentName, type);
    }

    static string Or(string? id, string fallback) => string.IsNullOrEmpty(id) ? fallback : id;

    void Load<T>(ContentType type, string id, string assetName, string? tournamentName, Action<T> success, Action fail) where T : class
    {
        resources.GetResourceAsBytesArray(id, Open, () =>
        {
            DownLoadError(tournamentName, type, "");
            fail();
        });

        void Open(byte[] bytes)
        {
            var bundle = new QZRPackageParser();
            if (!bundle.Initialize(bytes) || GetAssetFromBundle<T>(bundle, assetName) is not { } asset)
            {
                bundle.Dispose();
                ContentError(tournamentName, type);
                resources.InvalidateResource(id);
                fail();
                return;
            }
            GetLoadedBundle(type)?.Dispose();
            loaded[type] = new(id, bundle);
            if (downloaded.AddOnce(id)) SaveDownloaded();
            success(asset);
        }
    }

    T? GetAssetFromBundle<T>(QZRPackageParser bundle, string assetName) where T : class
    {
        try
        {
            return bundle.ResourceBytes(assetName) is { } bytes ? (T?)json.FromJson(Payload.Text(bytes), typeof(T)) : null;
        }
        catch (Exception error) when (error is InvalidDataException or JsonException or ArgumentException)
        {
            return null;
        }
    }

    void UnloadBundle(ContentType type)
    {
        if (!loaded.Remove(type, out var bundle)) return;
        bundle.BundleData.Dispose();
        downloaded.Remove(bundle.Id);
        SaveDownloaded();
        resources.InvalidateResource(bundle.Id);
    }

    void InvalidateResourcesFromOldVersion()
    {
        if (store.GetValue(VersionKey, "") == TournamentsSettings.AppVersion) return;
        downloaded.ForEach(resources.InvalidateResource);
        downloaded.Clear();
        SaveDownloaded();
        store.SetValue(VersionKey, TournamentsSettings.AppVersion);
    }

    void SaveDownloaded() => store.SetValue(CachedResourcesKey, new CachedResources(downloaded));

    sealed record LoadedBundle(string Id, QZRPackageParser BundleData);

    sealed record CachedResources(List<string>? Resources);
}
