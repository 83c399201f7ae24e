using Corvane.Ui;

namespace Corvane.LiveOps;

// Opening and closing the module's windows. Each opening returns whether the event screen was opened.
public sealed partial class LiveOpsController
{
    public void OnBannerClicked() => CurrentEvent?.ReportOnBoarding(LiveOpsConstants.OnBoardingStep.Banner);

    public void HideAllLiveOpsUi() => WindowsManager.CloseAll();

    /// <summary>Closes the module's windows and shows the game's start screen.</summary>
    public void OpenStartScreen()
    {
        HideAllLiveOpsUi();
        UiAdapter.OpenStartScreen();
    }

    public bool OpenLiveOpsEventScreen(LiveOpsScreenPlacement placement)
    {
        if (CurrentEvent is not { IsInitialized: true }) return false;
        screens.OpenEventScreen(WindowsManager, new() { OpenPlacement = placement, Placement = LiveOpsAnalytics.GetAnalytics(placement) });
        return true;
    }

    public bool OpenLiveOpsScreenFromGame() => OpenLiveOpsEventScreen(LiveOpsScreenPlacement.GameScreen);

    public bool OpenLiveOpsScreenFromWinScreen() => OpenLiveOpsEventScreen(LiveOpsScreenPlacement.WinScreen);

    public bool OpenLiveOpsScreenFromLoseScreen() => OpenLiveOpsEventScreen(LiveOpsScreenPlacement.LoseScreen);

    public bool OpenLiveOpsFromBanner() => OpenLiveOpsEventScreen(LiveOpsScreenPlacement.Banner);

    /// <summary>Opens the current event when it is running and is the one that the link asks for.</summary>
    public bool OpenLiveOpsScreenFromDeeplink(string? deeplink)
    {
        if (LiveOpsDeeplink.Parse(deeplink) is not { } link || !link.IsLiveOpsLink()) return false;
        if (link.IsEventTypeParameter(out var type)) return OpenLiveOpsScreenFromDeeplink(type);
        return link.IsEventIdParameter(out var id) ? OpenLiveOpsScreenFromDeeplink(id) : OpenLiveOpsScreenFromDeeplink();
    }

    public bool OpenLiveOpsScreenFromDeeplink(LiveOpsDeeplinkType type) =>
        CurrentEvent is { IsStartEvent: false } ev
        && (type == LiveOpsDeeplinkType.any || ev.IsUniversal == (type == LiveOpsDeeplinkType.universal))
        && OpenLiveOpsScreenFromDeeplink();

    public bool OpenLiveOpsScreenFromDeeplink(int eventId) => eventId == CurrentEventId && OpenLiveOpsScreenFromDeeplink();

    public bool OpenLiveOpsScreenFromDeeplink() => CurrentEvent?.State == LiveOpsEventState.Started && OpenLiveOpsEventScreen(LiveOpsScreenPlacement.Deeplink);

    /// <summary>Takes the texts and windows of an event in place of those of the one before.</summary>
    void InitializeEventData(LiveOpsEvent ev)
    {
        Localization.RegisterSettings(ev.LocalizationSettings);
        var templates = new UiSceneSettingsAggregate(ev.Windows ?? new UiSceneSettings(), data.AppWindows);
        WindowsManager.Initialize(templates, data.DeviceTypeProvider, data.LocalizationListener);
    }

    void OnUiTimeFinished()
    {
        if (WindowsManager.GetTop() != null) OpenStartScreen();
    }

    void CloseTopmost()
    {
        if (WindowsManager.GetTop() != null) WindowsManager.CloseTopmost(withOpenPrevious: false);
    }
}
