/*
 * Builds the awards manager on top of a locally served awards service and connects it to the main
 * screen. Bind creates the service, the settings and the adapters and binds the manager; Start
 * initialises it and gives the main screen its way to open the awards; OnMenuLoaded passes on the
 * menu's window manager. Bind has to come first, since the other two fetch the manager with
 * Require.
 */
using Corvane.Awards;
using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.LiveOps;
using Corvane.LocalServer;
using Corvane.Platform;
using Corvane.Ui;

namespace Corvane.Game.App;

/// <summary>Joins the trophy cabinet to the main screen. The modules that award something hand it in through their own wirings.</summary>
sealed class AwardsWiring : ModuleWiring
{
    static CorvaneAwardsManager Awards => Require<CorvaneAwardsManager>();

    public override void Bind(ProjectContextCorvane root)
    {
        var service = new AwardsService(new(Path.Combine(root.Stage.Host.AssetsFolder, "awards")), EventProgramme.Shipped);
        // Without the config asset, default settings are used. Either way Link is overwritten with
        // what Serve returns, so a link in the asset has no effect.
        var settings = (ResourcesLoader.LoadAsset<AwardsManagerSettings>("Configs/Awards") ?? new()) with { Link = Require<ShippedWeb>().Serve("awards", service) };
        var ui = new CorvaneAwardsAdapterUi(
            Require<IDeviceTypeProvider>(), Require<EventManagerCorvane>(), Require<ScreenOpenedCountProvider>(), Require<IWindowsInfoProvider>(), Require<MainScreenFeatures>());
        var challenges = new CorvaneAwardsAdapterChallenges();
        var events = new CorvaneAwardsAdapterEvents();
        var setup = new AwardsManagerSetup
        {
            DataProvider = Require<IDataProvider>(),
            JsonProvider = new LibraryJsonProvider(),
            LumoAppController = Require<LumoAppController>(),
            DeviceTypeProvider = Require<IDeviceTypeProvider>(),
            StorageInfoProvider = Require<IStorageInfoProvider>(),
            Localization = Require<ILocalizationController>(),
            LocalizationListener = Require<ILocalizationListener>(),
            WebRequests = Require<EngineWebRequestProvider>(),
            ResourcesProvider = Require<ResourcesProvider>(),
            AwardsAdapterUi = ui,
            AwardsAdapterSounds = new CorvaneAwardsAdapterSounds(Require<AudioManager>()),
            AdapterChallenges = challenges,
            AdapterEvents = events,
        };
        // The last argument is the lookup method, not its result, so LiveOpsController may be
        // bound after this point, as LiveOpsWiring does in its Start.
        root.Bind(new CorvaneAwardsManager(new(setup, settings), ui, challenges, events, ProjectContext.GetInstance<LiveOpsController>));
    }

    public override void Start(ProjectContextCorvane root)
    {
        Awards.Init();
        var mainScreen = Require<MainScreenFeatures>();
        // Screen is read when the fallback runs, so the blocker is lifted on the screen present at
        // that moment, and nothing happens if there is none.
        mainScreen.OpenAwards = () => Awards.OpenAwards(onFallback: _ => mainScreen.Screen?.SetTouchBlockerActive(false));
    }

    public override void OnMenuLoaded(WindowsManager menu) => Awards.AwardsAdapterUi.WindowsManager = menu;
}
