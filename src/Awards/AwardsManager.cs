/*
 * Builds the parts of the awards module in its constructor and sets them going in Init. From then
 * on the adapters' events change the Cabinet, which saves itself, while a changed event award or a
 * started session makes Downloads fetch the pictures that Sprites can't find. Downloads hands them
 * to Packages, which records them in the same Cabinet data that Sprites searches through it.
 */
using Corvane.Platform;
using Corvane.Stages;

namespace Corvane.Awards;

/// <summary>The awards module: it joins the game's adapters to the cabinet, and holds the services of the awards screen.</summary>
public sealed class AwardsManager
{
    readonly AwardsManagerSetup setup;

    /// <summary>Reads the stored cabinet; nothing is heard, written or fetched before <see cref="Init"/>.</summary>
    public AwardsManager(AwardsManagerSetup setup, AwardsManagerSettings settings)
    {
        this.setup = setup;
        Settings = settings;
        // The order matters from here: Packages needs the Cabinet, Sprites and Downloads need
        // Packages, and Scene receives this manager itself, so it comes last, when the other
        // properties are set.
        Cabinet = new(setup.DataProvider, settings);
        Packages = new(Cabinet, new(Path.Combine(Stage.Current.Host.UserFolder, "Awards", "Graphics")));
        Cups = new(setup.ResourcesProvider);
        Sprites = new(settings.Catalog, Packages, Cups);
        Downloads = new(new BackEndApi(setup.WebRequests, setup.JsonProvider, settings), settings, Packages, setup.StorageInfoProvider);
        Texts = new(setup.Localization);
        Scene = new(this, setup);
    }

    public AwardsManagerSettings Settings { get; }

    public AwardsCabinet Cabinet { get; }

    public AwardPackages Packages { get; }

    public AwardDownloads Downloads { get; }

    public CupSprites Cups { get; }

    public AwardSprites Sprites { get; }

    public AwardsTexts Texts { get; }

    public AwardsScene Scene { get; }

    /// <summary>Imports what the game holds on the first start, listens to the adapters, and fetches missing pictures. Called once.</summary>
    public void Init()
    {
        // Runs before the imports, so that its changes to old awards touch only what was stored
        // earlier.
        Cabinet.Upgrade();
        if (setup.AdapterChallenges is { } challenges) Start(challenges);
        if (setup.AdapterEvents is { } events) Start(events);
        if (setup.AdapterAchievements is { } achievements) Start(achievements);
        Scene.Init();
        var stage = Stage.Current;
        // The end of a session may be reported on another thread.
        setup.LumoAppController.SessionStateChanged += state => stage.Post(() => OnSessionStateChanged(state));
        TryLoadAwards();
    }

    /// <summary>
    /// Leaves the cabinet alone: an achievement's state changes there when the adapter reports it.
    /// Without an adapter nothing happens.
    /// </summary>
    public void ClaimAchievement(AwardAchievement award) => setup.AdapterAchievements?.Claim(award);

    /// <summary>Fetches the pictures that event awards and achievements lack.</summary>
    public void TryLoadAwards()
    {
        // Cups are left out because their pictures come from the content service by resource id,
        // not in packages.
        IEnumerable<AwardMeta> awards = [.. Cabinet.Data.MedalsEvents, .. Cabinet.Data.MedalsAchievements];
        Downloads.AddToDownloadAwards(awards.Where(award => !Sprites.IsAwardGraphicExists(award)).Select(award => award.id));
    }

    void Start(IAwardsAdapterChallenges adapter)
    {
        // The flag is set only after the whole import, so one that throws is repeated at the next
        // start. Cups are matched by year and month, so a repeat adds no duplicates.
        if (!Cabinet.Data.IsChallengesMigrated)
        {
            foreach (var (year, month, progress) in adapter.Migrate()) Cabinet.OnChallengeAwardProgressChanged(year, month, progress);
            Cabinet.Data.IsChallengesMigrated = true;
            Cabinet.Save();
        }
        // Subscribed before ReadyToListen, so that nothing the adapter raises from that call on is
        // missed.
        adapter.OnProgressChanged += Cabinet.OnChallengeAwardProgressChanged;
        adapter.ReadyToListen();
    }

    void Start(IAwardsAdapterEvents adapter)
    {
        if (!Cabinet.Data.IsEventsMigrated)
        {
            foreach (var award in adapter.Migrate()) Cabinet.OnEventAwardChanged(award);
            Cabinet.Data.IsEventsMigrated = true;
            Cabinet.Save();
        }
        adapter.OnEventAwardChanged += award =>
        {
            // Stored first, because TryLoadAwards looks for missing pictures among the cabinet's
            // awards.
            Cabinet.OnEventAwardChanged(award);
            TryLoadAwards();
        };
        adapter.ReadyToListen();
    }

    void Start(IAwardsAdapterAchievements adapter)
    {
        if (!Cabinet.Data.IsAchievementsMigrated)
        {
            foreach (var award in adapter.Migrate()) Cabinet.OnAchievementAwardChanged(award);
            Cabinet.Data.IsAchievementsMigrated = true;
            Cabinet.Save();
        }
        adapter.OnAchievementAwardStateChanged += Cabinet.OnAchievementAwardChanged;
        adapter.ReadyToListen();
    }

    void OnSessionStateChanged(LumoSessionState state)
    {
        // Stopping loses nothing for good: the next started or merged session builds the queue
        // again from the cabinet.
        if (state is LumoSessionState.started or LumoSessionState.merged) TryLoadAwards();
        else Downloads.StopLoadingAwards();
    }
}
