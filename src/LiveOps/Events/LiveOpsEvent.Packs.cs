using System.Globalization;
using Corvane.Ui;

namespace Corvane.LiveOps;

// Reading the event's downloaded packs, each of which earns a flag.
public partial class LiveOpsEvent
{
    static readonly (InitState Flag, LiveOpsResourceType Type)[] Validations =
    [
        (InitState.validate_banner, LiveOpsResourceType.Banner),
        (InitState.validate_res, LiveOpsResourceType.ResourcePack),
        (InitState.validate_local, LiveOpsResourceType.Localization),
        (InitState.validate_levels, LiveOpsResourceType.LevelsPack),
    ];

    /// <summary>For each validation, the version of the file that it left on disk: null when it threw the file away.</summary>
    readonly Dictionary<InitState, string?> validatedVersions = [];

    public LiveOpsLocalizationSettings? LocalizationSettings { get; private set; }

    public LiveOpsBundleData? BundleData { get; private set; }

    /// <summary>The templates of the event's screen and popups.</summary>
    public UiSceneSettingsBase? Windows { get; private set; }

    /// <summary>The template of the event's banner on the start screen.</summary>
    public UiTemplate? Banner { get; private set; }

    /// <summary>Whether a pack was unusable and has to be downloaded again.</summary>
    public bool HasRefusedPacks => validatedVersions.ContainsValue(null);

    LiveOpsResourceManager Resources => data.ResourceManager;

    /// <summary>Reads all packs that haven't been read; returns whether nothing more is missing.</summary>
    public bool InitializeData()
    {
        if (InitState.HasFlag(InitState.Data)) return true;
        if (State < LiveOpsEventState.Started) Progress = LiveOpsEventProgress.GetStartProgress(Config);
        AddFlags(ValidateLocalization() | ValidateBanner() | ValidateResources() | ValidateLevels());
        return IsInitialized;
    }

    public void TryToValidateBanner() => AddFlags(ValidateBanner());

    /// <summary>Returns the packs that haven't been read yet, or null. Only those may be replaced while the event runs.</summary>
    public List<PackId>? GetAllowedToUpdatePacks() => InitState.HasFlag(InitState.Data)
        ? null
        : [.. Validations.Where(v => !InitState.HasFlag(v.Flag) && Config.GetPack(v.Type) != null).Select(v => Config.GetPackId(v.Type))];

    InitState ValidateLocalization() => Validate(InitState.validate_local, LiveOpsResourceType.Localization, pack =>
    {
        LocalizationSettings = Resources.LoadBundle(pack) is { } bundle ? LiveOpsLocalizationSettings.Load(bundle) : null;
        return LocalizationSettings == null ? "wrong_localization" : null;
    });

    InitState ValidateResources() => Validate(InitState.validate_res, LiveOpsResourceType.ResourcePack, pack =>
    {
        var bundle = Resources.LoadBundle(pack);
        if (bundle?.Load<LiveOpsBundleData>() is not { } look || data.Templates.GetWindows(look, bundle) is not { } windows) return "wrong_resources";
        BundleData = look;
        Windows = windows;
        return null;
    });

    InitState ValidateBanner()
    {
        if (!InitState.HasFlag(InitState.download_banner)) return InitState.None;
        if (Config.banner_pack != null)
            return Validate(InitState.validate_banner, LiveOpsResourceType.Banner, pack => TakeBanner(Resources.LoadBanner(pack.Id, data.Templates)));

        return ValidateResources() | Validate(InitState.validate_banner, LiveOpsResourceType.ResourcePack,
            _ => TakeBanner(Windows == null ? null : data.Templates.FindBanner(Windows)));
    }

    string? TakeBanner(UiTemplate? banner)
    {
        Banner = banner;
        if (banner != null) return null;
        return data.AppStateSender.GetBannerType() is { Length: > 0 } type ? "wrong_banner_type_" + type : "wrong_banner";
    }

    // The levels depend on the segment, which is chosen when the event starts.
    InitState ValidateLevels() => InitState.HasFlag(InitState.ReadyToStart)
        ? Validate(InitState.validate_levels, LiveOpsResourceType.LevelsPack, pack => Implementation.Initialize(out var error) ? AskApp(pack) : error)
        : InitState.None;

    /// <summary>Returns why the game refuses a level pack, or null. The game is asked once for each version.</summary>
    string? AskApp(PackId pack)
    {
        var key = pack.Id.ToString(CultureInfo.InvariantCulture) + Resources.GetResourceVersion(pack);
        if (GetCustomValue(key, out var refusal)) return string.IsNullOrEmpty(refusal) ? null : refusal;

        if (!data.AppStateSender.ValidateLevelPack(out var error)) refusal = string.IsNullOrEmpty(error) ? nameof(Config.level_pack) : error;
        SetCustomValue(key, refusal);
        return refusal;
    }

    /// <summary>Returns the flag when <paramref name="read"/> finds no error in the pack. Each file is tried once; an unusable one is deleted.</summary>
    InitState Validate(InitState flag, LiveOpsResourceType type, Func<PackId, string?> read)
    {
        if (InitState.HasFlag(flag)) return InitState.None;
        var pack = Config.GetPackId(type);
        if (validatedVersions.TryGetValue(flag, out var tried) && tried == Resources.GetResourceVersion(pack)) return InitState.None;

        var error = read(pack);
        if (error != null)
        {
            data.Analytics.LiveopsValidationError(Config, LiveOpsAnalytics.FailReason.content, error);
            Resources.Discard(pack);
        }
        validatedVersions[flag] = Resources.GetResourceVersion(pack);
        return error == null ? flag : InitState.None;
    }
}
