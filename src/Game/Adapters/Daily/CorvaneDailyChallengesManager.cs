using Corvane.Core;
using Corvane.DailyChallenges;
using Corvane.Ui;

namespace Corvane.Game.Adapters;

/// <summary>Starts the daily challenges with the game's adapters, and holds the module from then on.</summary>
public sealed class CorvaneDailyChallengesManager(CorvaneDailyChallengesAppStateSender sender, IDailyChallengeNotificationAdapter notifications)
{
    DailyChallengeController? controller;

    public bool IsInitialized => controller != null;

    public CorvaneDailyChallengesAppStateSender DailyChallengesAppStateSender => sender;

    /// <exception cref="InvalidOperationException">The module has not been started.</exception>
    public DailyChallengeController DailyChallengeController => controller ?? throw new InvalidOperationException("The daily challenges have not been started.");

    /// <summary>Starts the module and takes over what older versions stored; a second call does nothing.</summary>
    public void Init(
        IDataProvider store, ILocalizationController texts, ILocalizationListener language, IDeviceTypeProvider device, IWindowsInfoProvider windowsInfo,
        IOrientationLock orientation)
    {
        if (IsInitialized) return;
        var settings = Load<DailyChallengeSettings>();
        var autorotation = new Autorotation(orientation, EnabledAutorotation: device.IsTablet());
        controller = DailyChallengeController.Initialize(
            settings,
            Load<DailyChallengeSoundSettings>(),
            new(null, MainScreenFeatures.AddTabBar, store, sender, texts, language, notifications, new LibraryJsonProvider(), device, autorotation));
        controller.WindowsManager.OpenWindow += window => windowsInfo.CurrentScreenId = window.ScreenId;

        var migration = new DailyChallengeMigration(controller, settings, store);
        migration.MigrateOldDailyData();
        migration.AdjustFirstDateForCurrentSettings();
    }

    static T Load<T>() where T : class => ResourcesLoader.Require<T>(ResourcesLoader.ConfigsFolderName + typeof(T).Name);
}
