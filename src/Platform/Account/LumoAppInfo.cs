using System.Text.Json.Serialization;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Platform;

/// <summary>Knows whether the app or its plug-ins have changed since they last ran.</summary>
public static class LumoAppInfo
{
    const string StoreKey = "InternalAppInfo";

    // The key is a hash of the entry's name; stored records depend on its value.
    const int AppVersionKey = 3617362;
    const int ModuleVersionKey = -1148631950;

    /// <summary>Raised once, when the plug-ins have been started.</summary>
    public static event Action? ModuleInitialized
    {
        add => Current.ModuleInitialized += value;
        remove => Current.ModuleInitialized -= value;
    }

    /// <summary>Whether the plug-ins may be called. After an update that is only once they have been started.</summary>
    public static bool AllowRequests => !IsAppVersionChanged || Current.IsModuleInitialized;

    public static bool IsAppVersionChanged => Loaded.IsAppVersionChanged;

    public static bool IsModuleVersionChanged => Loaded.IsModuleVersionChanged;

    /// <summary>The app's version when it last ran, or "".</summary>
    public static string PreviousAppAppVersion => Loaded.PreviousAppVersion;

    public static string ModuleVersion => LumoDispatcherAndroid.ModuleVersion;

    static Kept Current => Stage.Current.Get<Kept>();

    static Kept Loaded
    {
        get
        {
            var kept = Current;
            if (!kept.IsLoaded) Load(kept);
            return kept;
        }
    }

    /// <summary>Tells that the plug-ins have been started.</summary>
    public static void SetModuleInitialized()
    {
        Current.IsModuleInitialized = true;
        Current.ModuleInitialized?.Invoke();
    }

    static void Load(Kept kept)
    {
        kept.IsLoaded = true;
        var store = new PrefsDataProvider(new EngineJsonProvider());
        var record = store.GetValue(StoreKey, new Record());
        kept.IsAppVersionChanged = Update(record, AppVersionKey, Stage.Current.Device.Version, out var previous);
        kept.PreviousAppVersion = previous;
        kept.IsModuleVersionChanged = Update(record, ModuleVersionKey, ModuleVersion, out _);
        if (kept.IsAppVersionChanged || kept.IsModuleVersionChanged) store.SetValue(StoreKey, record);
    }

    static bool Update(Record record, int key, string value, out string previous)
    {
        var entry = record.Entries.Find(e => e.Key == key);
        previous = entry?.Value ?? "";
        if (entry?.Value == value) return false;
        if (entry == null) record.Entries.Add(entry = new() { Key = key });
        entry.Value = value;
        return true;
    }

    sealed class Record
    {
        [JsonPropertyName("_entries")]
        public List<AppInfoEntry> Entries = [];
    }

    sealed class AppInfoEntry
    {
        public int Key;
        public string Value = "";
    }

    sealed class Kept
    {
        public Action? ModuleInitialized { get; set; }
        public bool IsModuleInitialized { get; set; }
        public bool IsLoaded { get; set; }
        public bool IsAppVersionChanged { get; set; }
        public bool IsModuleVersionChanged { get; set; }
        public string PreviousAppVersion { get; set; } = "";
    }
}
