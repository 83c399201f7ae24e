using Corvane.Core;
using Corvane.Platform;
using Corvane.Ui;

namespace Corvane.Awards;

/// <summary>The services and adapters that the game hands to the module. A kind of award without an adapter stays empty.</summary>
public sealed record AwardsManagerSetup
{
    public required IDataProvider DataProvider { get; init; }

    /// <summary>Reads the answers of the awards service.</summary>
    public required IJsonProvider JsonProvider { get; init; }

    public required ILumoAppController LumoAppController { get; init; }

    public required IDeviceTypeProvider DeviceTypeProvider { get; init; }

    public required IStorageInfoProvider StorageInfoProvider { get; init; }

    public required ILocalizationController Localization { get; init; }

    public required ILocalizationListener LocalizationListener { get; init; }

    public required IWebRequestProvider WebRequests { get; init; }

    /// <summary>The content client, which has the pictures of cups and tournament medals.</summary>
    public required ResourcesProvider ResourcesProvider { get; init; }

    public required IAwardsAdapterUi AwardsAdapterUi { get; init; }

    public required IAwardsAdapterSounds AwardsAdapterSounds { get; init; }

    public IAwardsAdapterChallenges? AdapterChallenges { get; init; }

    public IAwardsAdapterEvents? AdapterEvents { get; init; }

    public IAwardsAdapterAchievements? AdapterAchievements { get; init; }
}
