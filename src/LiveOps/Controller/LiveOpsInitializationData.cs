using Corvane.Core;
using Corvane.Platform;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>All that the module needs of the game.</summary>
public sealed record LiveOpsInitializationData
{
    public required ILumoAbProvider AbProvider { get; init; }

    public required ILiveOpsAppStateSender AppStateSender { get; init; }

    public required IDataProvider DataProvider { get; init; }

    public required IDeviceTypeProvider DeviceTypeProvider { get; init; }

    public required IJsonProvider JsonProvider { get; init; }

    public required ILocalizationListener LocalizationListener { get; init; }

    /// <summary>Without one, a key that the event's texts lack is shown as it is.</summary>
    public ILiveOpsLocalizationAdapter? LocalizationAdapter { get; init; }

    public required ILiveOpsNotificationAdapter NotificationAdapter { get; init; }

    public required ILiveOpsProgressCollection ProgressCollection { get; init; }

    public required ILiveOpsUiAdapter UiAdapter { get; init; }

    public required IStorageInfoProvider StorageProvider { get; init; }

    /// <summary>Shows the module's windows, and no others.</summary>
    public required WindowsManager WindowsManager { get; init; }

    /// <summary>Makes the templates, which need the controller that shows them.</summary>
    public required Func<LiveOpsController, ILiveOpsScreens> Screens { get; init; }

    /// <summary>The templates of the game's own windows that open over the event screen.</summary>
    public UiSceneSettingsBase AppWindows { get; init; } = new UiSceneSettings();

    /// <summary>Called once, when the module has started.</summary>
    public Action? InitializedCallback { get; init; }

    /// <summary>When above 0, replaces <see cref="LiveOpsSettings.AppId"/>.</summary>
    public int AppId { get; init; }
}
