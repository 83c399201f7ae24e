using Corvane.Stages;

namespace Corvane.Platform;

/// <summary>Somebody made a second app controller.</summary>
public sealed class LumoMultipleControllerException(Type instanceType) : Exception(instanceType.Name)
{
    public Type InstanceType { get; } = instanceType;
}

/// <summary>Speaks with the plug-ins about the player: consent, ids, sessions, and what the law gives a right to. There is one in a run.</summary>
public sealed class LumoAppController : ILumoAppController
{
    const string RightsVersion = "4.2.2";

    bool isInitialized;

    /// <exception cref="LumoMultipleControllerException">There is one already.</exception>
    public LumoAppController()
    {
        var kept = Stage.Current.Get<Kept>();
        if (kept.Instance != null) throw new LumoMultipleControllerException(GetType());
        kept.Instance = this;
    }

    /// <summary>Called before the player is asked for consent.</summary>
    public event Action? ConsentShown;

    /// <summary>Called with each answer, also when the player changes it later.</summary>
    public event Action<bool>? ConsentAccepted;

    public event Action<LumoAppState>? AppStateChanged;

    public event Action<LumoSessionState>? SessionStateChanged;

    /// <summary>Called when the player asks for help on a screen of the plug-ins.</summary>
    public event Action? ContactSupport;

    /// <summary>Called when the player wants everything about them deleted. Each listener calls back when it has done so.</summary>
    public event Action<Action>? RemoveUserData;

    /// <summary>Called when the window gains or loses the player's attention.</summary>
    public event Action<bool>? EngineFocusChanged;

    /// <summary>The controller of this run, or null.</summary>
    public static ILumoAppController? ExistingInstance => Stage.Current.Get<Kept>().Instance;

    public string Euid
    {
        get => Ask("GetEuid");
        set => LumoNativeAndroid.CallStatic(AndroidModule.Id, "SetEuid", value);
    }

    public string Eaid => Ask("GetLumoAppId");

    public string InstallationId => Ask("GetInstallationId");

    public string AdvertisingId => Ask("GetAdvertisingId");

    public int SessionNumber => LumoNativeAndroid.CallStatic<int>(AndroidModule.Lifecycle, "GetCurrentSessionId");

    public DateTime InstallDate => LumoNativeAndroid.CallStatic<long>(AndroidModule.LumoUtils, "GetInstallDate") is var milliseconds and not -1
        ? DateTimeOffset.FromUnixTimeMilliseconds(milliseconds).UtcDateTime
        : Stage.Current.Device.InstalledAt;

    public bool IsConsentAccepted() => LumoNativeAndroid.CallStatic<bool>(AndroidModule.Consent, "HasConsent");

    public bool IsAgeRestrictedUser() =>
        LumoDispatcherAndroid.IsAtLeast(RightsVersion) && LumoNativeAndroid.CallStatic<bool>(AndroidModule.Consent, "IsAgeRestrictedUser");

    public void ShowPrivacySettings() => LumoNativeAndroid.CallStatic(AndroidModule.Consent, "ShowPrivacySettings");

    public void ShowPrivacyPolicy() => LumoNativeAndroid.CallStatic(AndroidModule.Consent, "ShowPrivacyPolicy");

    public void ShowTerms() => LumoNativeAndroid.CallStatic(AndroidModule.Consent, "ShowTerms");

    /// <summary>Starts the plug-ins, once. The player's consent comes later as an event.</summary>
    public void Initialize()
    {
        if (isInitialized) return;
        isInitialized = true;
        Stage.Current.Scenes.Lasting.Root.AddChild(nameof(LumoAppController)).Add(new Attention(this));
        LumoAppInfo.SetModuleInitialized();
        LumoDispatcherAndroid.RegisterListener(OnNativeMessage);
        ConsentShown?.Invoke();
        LumoNativeAndroid.CallStatic(AndroidModule.Consent, "ConsentInit");
        LumoNativeAndroid.CallStatic(AndroidModule.Lifecycle, "LifecycleInit");
        LumoNativeAndroid.CallStatic(AndroidModule.Consent, "SubscribeOnConsentChanges");
        if (LumoDispatcherAndroid.IsAtLeast(RightsVersion))
            LumoNativeAndroid.CallStatic(AndroidModule.Consent, "SubscribeOnDeleteUserData");
    }

    static string Ask(string method) => LumoNativeAndroid.CallStatic<string>(AndroidModule.Id, method) ?? "";

    void OnNativeMessage(string message, string data)
    {
        switch (message)
        {
            case "EConsent":
                ConsentAccepted?.Invoke(MessageData.IsTrue(data, "consent"));
                break;
            case "ELApplicationStateChanged" when MessageData.State<LumoAppState>(data) is { } state:
                AppStateChanged?.Invoke(state);
                break;
            case "ELSessionStateChanged" when MessageData.State<LumoSessionState>(data) is { } state:
                SessionStateChanged?.Invoke(state);
                break;
            case "EContactSupport":
                ContactSupport?.Invoke();
                break;
            case "EDeleteUserData":
                DeleteUserData();
                break;
        }
    }

    /// <summary>The plug-in hears that the data are gone when the last listener is done: at once when there is none.</summary>
    void DeleteUserData()
    {
        var awaited = 1;
        foreach (var listener in Delegate.EnumerateInvocationList(RemoveUserData))
        {
            awaited++;
            listener(Finished);
        }
        Finished();

        void Finished()
        {
            if (--awaited == 0) LumoNativeAndroid.CallStatic(AndroidModule.Consent, "DeleteUserDataFinished");
        }
    }

    sealed class Attention(LumoAppController controller) : Component
    {
        protected override void OnFocusChanged(bool focused) => controller.EngineFocusChanged?.Invoke(focused);
    }

    sealed class Kept
    {
        public LumoAppController? Instance { get; set; }
    }
}
