using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>The texts of the module's windows: those of the registered packs, and the game's for every key that they lack.</summary>
public sealed class LiveOpsLocalization : IFixedTexts
{
    public const string Arabic = "ar";

    static readonly CountdownFormat Countdown = new(
        nameof(LiveOpsLKeys.liveops_active_timer_d), nameof(LiveOpsLKeys.liveops_active_timer_h),
        nameof(LiveOpsLKeys.liveops_active_timer_m), nameof(LiveOpsLKeys.liveops_active_timer_s));

    readonly ILocalizationListener listener;
    readonly ILiveOpsLocalizationAdapter? adapter;
    readonly List<LiveOpsLocalizationProvider> providers = [];
    bool usePersianNumbers;

    public LiveOpsLocalization(ILocalizationListener listener, ILiveOpsLocalizationAdapter? adapter)
    {
        this.listener = listener;
        this.adapter = adapter;
        listener.LocalizationChanged += _ => OnLocalizationChanged();
    }

    /// <summary>Raised when the language has changed or a pack was registered.</summary>
    public event Action? LocalizationChanged;

    event Action? ITexts.OnLanguageChange
    {
        add => LocalizationChanged += value;
        remove => LocalizationChanged -= value;
    }

    /// <summary>The first two letters of the game's language.</summary>
    public string LangCode => new LocalizationCode(listener.GetLanguageCode()).LanguageCode;

    public bool IsArabic => LangCode == Arabic;

    /// <summary>Adds the texts of a pack; those registered before it go first.</summary>
    public void RegisterSettings(LiveOpsLocalizationSettings? settings)
    {
        if (settings == null) return;
        usePersianNumbers = settings.UsePersianNumbers;
        providers.Add(new(settings, listener));
        OnLocalizationChanged();
    }

    public void UnregisterSettings(LiveOpsLocalizationSettings? settings) => providers.RemoveAll(provider => provider.Settings == settings);

    public string GetTranslation(string key)
    {
        foreach (var provider in providers)
            if (provider.GetTranslation(key, out var text))
                return text;
        return adapter?.GetTranslation(key) ?? key;
    }

    public string GetTranslation(LiveOpsLKeys key) => GetTranslation(key.ToString());

    string ITexts.GetValueByKey(string key) => GetTranslation(key);

    /// <summary>Returns how the pack registered last sets a style, or null.</summary>
    public LiveOpsFontAsset? GetFontAsset(LiveOpsFontStyle fontStyle) => providers.LastOrDefault()?.GetFontAsset(fontStyle);

    /// <summary>Returns the languages of the pack registered first, or null.</summary>
    public List<string>? GetLanguageCodes() => providers.FirstOrDefault()?.Settings.GetLanguages();

    /// <summary>Writes the digits of a text as the event's Arabic does.</summary>
    public string FixArabic(string value) => ArabicFixer.Fix(value, showTashkeel: true, usePersianNumbers);

    /// <summary>In Arabic, returns a value in the event's digits; in other languages, as it is.</summary>
    public string FixValue(string value) => IsArabic ? FixArabic(value) : value;

    /// <summary>Returns the two largest units of the time left, like "3d 05h"; "" when none is left.</summary>
    public string FormatTimer(TimeSpan left) => FixValue(Countdown.Write(left, this));

    void OnLocalizationChanged()
    {
        foreach (var provider in providers) provider.LocalizationChanged();
        LocalizationChanged?.Invoke();
    }
}
