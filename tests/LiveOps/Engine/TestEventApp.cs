/*
 * Plays the game's side of the event engine in tests. Methods such as Win, Lose and LoseFocus
 * raise the events that the engine subscribes to, while settable properties decide what it is told
 * when it asks back. What the engine requests is kept in Opened, Reminders and LevelPackChecks for
 * a test to read; the remaining requests do nothing. Nothing happens by itself: without a
 * subscriber, raising an event has no effect.
 */
using Corvane.Core;
using Corvane.LiveOps;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>Stands in for the game and the screens around the event engine, and notes what it is asked for.</summary>
sealed class TestEventApp : ILiveOpsAppStateSender, ILiveOpsUiAdapter, ILiveOpsNotificationAdapter, ILiveOpsScreens, ILumoAbProvider, IStorageInfoProvider, ILocalizationListener
{
    string language = "en";

    public event LevelStartedHandler? LiveOpsLevelStarted;
    public event Action<string, float>? LiveOpsLevelProgressChanged;
    public event LevelCompleteHandler? LiveOpsLevelComplete;
    public event LevelFailedHandler? LiveOpsLevelFailed;
    public event Action? NotLiveOpsLevelComplete;
    public event Action? TutorialComplete;
    public event Action? SessionChanged;
    public event Action? NotificationsRequest;
    public event Action<string>? LocalizationChanged;
    /// <summary>
    /// Subscribers to this event and the next are not kept, because nothing here raises them.
    /// </summary>
    public event Action? HideLiveOpsUi { add { } remove { } }
    public event Action<bool>? AppPopupStateChanged { add { } remove { } }

    public bool IsTutorialComplete { get; set; }
    public int SessionNumber { get; set; } = 1;
    public int LevelsComplete { get; set; }
    public DateTime InstallDate { get; set; } = new(2026, 3, 14, 9, 0, 0);
    public int Segment { get; set; }
    /// <summary>
    /// Null means that the level pack is valid; any text makes ValidateLevelPack refuse it with
    /// that text.
    /// </summary>
    public string? LevelPackError { get; set; }
    public int LevelPackChecks { get; private set; }
    /// <summary>
    /// 1 &lt;&lt; 30 is 1,073,741,824 bytes, or 1 GiB. A test lowers it to play a full disk.
    /// </summary>
    public ulong FreeBytes { get; set; } = 1 << 30;
    public List<EventScreenSettings> Opened { get; } = [];
    /// <summary>
    /// Holds only what the last AddNotification call brought, since either overload replaces the
    /// list. It is null until the first call.
    /// </summary>
    public IReadOnlyList<NotificationData>? Reminders { get; private set; }

    public void Start(string level) => LiveOpsLevelStarted?.Invoke(level, 7);
    public void Reach(string level, float progress) => LiveOpsLevelProgressChanged?.Invoke(level, progress);
    /// <summary>
    /// Reports the win but leaves LevelsComplete alone, which only WinOtherDeal raises.
    /// </summary>
    public void Win(string level) => LiveOpsLevelComplete?.Invoke(level, 1, 60, new Dictionary<string, int> { ["undo"] = 2 });
    public void Lose(string level) => LiveOpsLevelFailed?.Invoke(level, 0, 30);
    public void FinishTutorial() => TutorialComplete?.Invoke();
    public void LoseFocus() => NotificationsRequest?.Invoke();

    public void Speak(string code)
    {
        // The code is stored before the event is raised, so that a handler calling GetLanguageCode
        // or IsArabic already gets the new language.
        language = code;
        LocalizationChanged?.Invoke(code);
    }

    public void WinOtherDeal()
    {
        // Counted first, so that a handler that reads LevelsComplete sees this win included.
        LevelsComplete++;
        NotLiveOpsLevelComplete?.Invoke();
    }

    public void BeginSession()
    {
        // The number goes up before the event, so handlers read the new session's number.
        SessionNumber++;
        SessionChanged?.Invoke();
    }

    public bool ValidateLevelPack(out string? error)
    {
        // Refused checks count too, so a test can tell how often the pack was looked at.
        LevelPackChecks++;
        error = LevelPackError;
        return error == null;
    }

    public int GetContentSegment() => Segment;
    public string? GetBannerType() => null;
    public string? GetGroup(string test) => "b c";
    public ulong GetAvailableSpace() => FreeBytes;
    public string GetLanguageCode() => language;
    public string GetDefaultLanguageCode() => "en";
    public bool IsArabic() => language == "ar";
    public void AddNotification(IReadOnlyList<NotificationData> data) => Reminders = data;
    public void AddNotification(NotificationData data) => Reminders = [data];
    public void OpenEventScreen(IWindowsManager windows, EventScreenSettings settings) => Opened.Add(settings);
    /// <summary>
    /// Makes a single prefab with a Group, which is the component that FindBanner searches for.
    /// </summary>
    public UiSceneSettingsBase? GetWindows(LiveOpsBundleData bundle, AssetBundle pack) => new UiSceneSettings().Add(banner => banner.Add(new Group()));
    /// <summary>
    /// "Banner" is the name that TestEventServer.Offer writes into its banner packs for both phone
    /// and tablet. Another name gives null, as if the pack had no such template.
    /// </summary>
    public UiTemplate? GetBanner(string templateName, AssetBundle pack) => templateName == "Banner" ? new(typeof(Group), banner => banner.Add(new Group())) : null;
    public UiTemplate? FindBanner(UiSceneSettingsBase windows) => windows.GetPrefab<Group>(isTablet: true);
    public void RequestLevelStart(PlayRequestData data) { }
    public void RequestPlaySound(AudioType audioType, Clip? clip, bool isOn) { }
    public void OpenStartScreen() { }
    public void CloseStartScreen() { }
    public void OpenLoadingScreen() { }
    public void ReadyToShowEvent() { }
    public void OpenAlertPopup(LiveOpsAlertPopupType alertPopupType) { }
}
