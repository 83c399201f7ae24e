using Corvane.Stages;

namespace Corvane.Platform;

/// <summary>Thrown when a second <see cref="LumoAppController"/> is created.</summary>
public sealed class LumoMultipleControllerException(Type instanceType) : Exception(instanceType.Name)
{
    public Type InstanceType { get; } = instanceType;
}

/// <summary>Handles consent, player ids, sessions and data-protection requests through the plug-ins. There is one for each stage.</summary>
public sealed class LumoAppController : ILumoAppController
{
    const string RightsVersion = "4.2.2";

    bool isInitialized;

    /// <exception cref="LumoMultipleControllerException">A controller exists already.</exception>
    public LumoAppController()
    {
        var kept = Stage.Current.Get<Kept>();
        if (kept.Instance != null) throw new LumoMultipleControllerException(GetType());
        kept.Instance = this;
    }

    /// <summary>Raised before the player is asked for consent.</summary>
    public event Action? ConsentShown;

    /// <summary>Raised with each answer, also when the player changes it later.</summary>
    public event Action<bool>? ConsentAccepted;

    public event Action<LumoAppState>? AppStateChanged;

    public event Action<LumoSessionState>? SessionStateChanged;

    /// <summary>Raised when the player asks for help on a screen of the plug-ins.</summary>
    public event Action? ContactSupport;

    /// <summary>Raised when the player asks for their data to be deleted. Each listener calls back when it has done so.</summary>
    public event Action<Action>? RemoveUserData;

    /// <summary>Raised when the window gains or loses focus.</summary>
    public event Action<bool>? EngineFocusChanged;

    /// <summary>The stage's controller, or null.</summary>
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
                AppStateChanged.Raise(state);
                break;
            case "ELSessionStateChanged" when MessageData.State<LumoSessionState>(data) is { } state:
                SessionStateChanged.Raise(state);
                break;
            case "EContactSupport":
                ContactSupport?.Invoke();
                break;
            case "EDeleteUserData":
                DeleteUserData();
                break;
        }
    }

    /// <summary>Confirms the deletion to the plug-in when the last listener is done; at once when there is none.</summary>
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
