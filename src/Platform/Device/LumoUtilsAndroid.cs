/*
 * Turns the device's services into static calls on the Android plug-in modules, and the plug-ins'
 * messages back into events. Initialize registers the listener and starts the rate module; the
 * states of the rate dialog and the answer about notifications then arrive in OnNativeMessage.
 * Apart from the initialized flag, the only state kept here is the status bar's style and whether
 * it was last shown.
 */
using System.Text.Json;
using Corvane.Ui;

namespace Corvane.Platform;

/// <summary>One of the player's preferred languages.</summary>
public sealed record Language(string Code, string Country, string Variant, string Script);

/// <summary>Gets the services of the device from the plug-ins.</summary>
public class LumoUtilsAndroid : ILumoUtils
{
    /// <summary>
    /// Compared with the permission named in a result, so that answers about other permissions
    /// don't raise the event.
    /// </summary>
    const string Notifications = "android.permission.POST_NOTIFICATIONS";

    bool isInitialized;

    public event Action<RateDialogState>? RateDialogStateChanged;
    public event Action<bool>? RequestForNotificationsResult;

    /// <summary>
    /// Also false before the first ShowStatusBar, so false alone doesn't prove that HideStatusBar
    /// was called.
    /// </summary>
    public bool IsStatusBarShowLastInvoke { get; private set; }

    public StatusBarStyle StatusBar
    {
        get;
        set
        {
            // Stored first, because ApplyStatusBar reads the property.
            field = value;
            ApplyStatusBar();
        }
    }

    public void Initialize()
    {
        if (isInitialized) return;
        isInitialized = true;
        // Both events depend on this listener, so neither is raised without Initialize. It comes
        // before RateInit so that no message of the start is missed.
        LumoDispatcherAndroid.RegisterListener(OnNativeMessage);
        LumoNativeAndroid.CallStatic(AndroidModule.Rate, "RateInit");
    }

    /// <summary>
    /// The doubled braces mark the inserted value and single ones are plain text: a delay of 500
    /// sends {"show_delay_ms":500}.
    /// </summary>
    public bool ShowRateDialog(int delayMilliseconds) =>
        LumoNativeAndroid.CallStatic<bool>(AndroidModule.Rate, "RateDialogShow", $$"""{"show_delay_ms":{{delayMilliseconds}}}""");

    public void ShowStatusBar()
    {
        LumoNativeAndroid.CallStatic(AndroidModule.EnginePlugin, "ShowStatusBar");
        IsStatusBarShowLastInvoke = true;
        ApplyStatusBar();
    }

    public void HideStatusBar()
    {
        LumoNativeAndroid.CallStatic(AndroidModule.EnginePlugin, "HideStatusBar");
        IsStatusBarShowLastInvoke = false;
    }

    /// <summary>
    /// Lowers the letters by invariant rules, so the name doesn't depend on the device's language;
    /// under Turkish rules "INFO" would get a dotless i.
    /// </summary>
    public void SetActiveScreenToModule(string screenId, bool toLowerCase) =>
        LumoNativeAndroid.CallStatic(AndroidModule.Ads, "SetAppScreen", toLowerCase ? screenId.ToLowerInvariant() : screenId);

    /// <summary>Seconds since the app last hung.</summary>
    public long SecondsFromLastAnr() => LumoNativeAndroid.CallStatic<long>(AndroidModule.Ads, "GetLastAnrTimeInterval");

    public long SecondsFromLastCrash() => LumoNativeAndroid.CallStatic<long>(AndroidModule.Ads, "GetLastCrashTimeInterval");

    /// <summary>
    /// A null answer becomes "", so callers needn't check for null.
    /// </summary>
    public string GetLocalizationCode() => LumoNativeAndroid.CallStatic<string>(AndroidModule.EngineUtils, "GetLocale") ?? "";

    /// <summary>Returns the codes of the player's preferred languages, in order of preference.</summary>
    public string[] GetPreferredLanguages() =>
        (LumoNativeAndroid.CallStatic<string>(AndroidModule.LumoUtils, "GetPreferredLanguagesObsolete") ?? "").Split(',');

    /// <summary>The same languages with all that the device knows of them.</summary>
    public IReadOnlyList<Language> GetDevicePreferredLanguages() =>
        LumoNativeAndroid.CallStatic<string>(AndroidModule.LumoUtils, "GetPreferredLanguages") is { } answer
            ? JsonSerializer.Deserialize<PreferredLanguages>(answer)?.Languages ?? []
            : [];

    /// <summary>
    /// Returns without the answer, which comes later through RequestForNotificationsResult.
    /// </summary>
    public void RequestPermissionForNotifications() => LumoNativeAndroid.CallStatic(AndroidModule.LumoUtils, "RequestNotificationPermission");

    public long GetAvailableDiskMemoryBytes() => LumoNativeAndroid.CallStatic<long>(AndroidModule.Stability, "GetAvailableDiskMemoryBytes");

    public bool IsStreamMute(int streamType) => LumoNativeAndroid.CallStatic<bool>(AndroidModule.EnginePlugin, "isStreamMute", streamType);

    public int GetStreamVolume(int streamType) => LumoNativeAndroid.CallStatic<int>(AndroidModule.EnginePlugin, "getStreamVolume", streamType);

    public bool IsDarkMode() => LumoNativeAndroid.CallStatic<bool>(AndroidModule.LumoUtils, "NativeIsDarkMode");

    public float GetDeviceScale() => LumoNativeAndroid.CallStatic<float>(AndroidModule.LumoUtils, "NativeGetDeviceScale");

    /// <summary>
    /// Sends true for Light and false for any other style except Default, for which no call is
    /// made.
    /// </summary>
    void ApplyStatusBar()
    {
        if (StatusBar != StatusBarStyle.Default)
            LumoNativeAndroid.CallStatic(AndroidModule.LumoUtils, "SetStatusBarStyle", StatusBar == StatusBarStyle.Light);
    }

    void OnNativeMessage(string message, string data)
    {
        // A state that can't be read gives null, and the message is then dropped, as its name
        // doesn't fit the second branch either.
        if (message == "ERDialogStateChanged" && MessageData.State<RateDialogState>(data) is { } state)
            RateDialogStateChanged?.Invoke(state);
        else if (message == "EPermissionRequestResult" && MessageData.Text(data, "permission") == Notifications)
            RequestForNotificationsResult?.Invoke(MessageData.IsTrue(data, "result"));
    }

    /// <summary>
    /// The root of the answer is an object, not an array. Without its list,
    /// GetDevicePreferredLanguages returns an empty one.
    /// </summary>
    sealed record PreferredLanguages(Language[]? Languages);
}
