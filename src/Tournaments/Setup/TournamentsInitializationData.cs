/*
 * Gathers the game's services in one record whose members can be set only during initialisation.
 * Each is required, so leaving one out is a compile error. TournamentsController draws on it to
 * open windows, to leave and restore the game's screens and to reach the help centre.
 */
using Corvane.Awards;
using Corvane.Core;
using Corvane.Platform;
using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>All that the game hands to the module.</summary>
public sealed record TournamentsInitializationData
{
    public required ITournamentsAppStateSender AppStateSender { get; init; }
    public required ITournamentsUiAdapter UiAdapter { get; init; }
    public required ITournamentsSoundsAdapter SoundsAdapter { get; init; }
    public required ITournamentsProgressCollection ProgressCollection { get; init; }

    /// <summary>The module's own manager; it is initialised again for each tournament.</summary>
    public required WindowsManager WindowsManager { get; init; }

    public required IDeviceTypeProvider DeviceTypeProvider { get; init; }

    /// <summary>Locks the orientation while a leaderboard moves.</summary>
    public required Autorotation Autorotation { get; init; }
    public required ILocalizationListener LocalizationListener { get; init; }
    /// <summary>
    /// Required although it may be null, so the game has to pass null explicitly and cannot merely
    /// forget it.
    /// </summary>
    public required CultureInfoConfig? CultureInfoConfig { get; init; }

    public required IDataProvider DataProvider { get; init; }
    public required IJsonProvider JsonProvider { get; init; }
    public required IBinarySerializer Serializer { get; init; }
    public required BaseServerLink ServerLink { get; init; }
    public required IWebRequestProvider RequestsProvider { get; init; }
    public required ResourcesProvider ResourcesProvider { get; init; }

    public required ILumoAppController AppController { get; init; }
    public required ILumoAbProvider AbProvider { get; init; }
    /// <summary>
    /// Opens the help centre from the message about a result that could not be fetched, where the
    /// button appears only if a help link is set.
    /// </summary>
    public required LumoZendesk Zendesk { get; init; }
    public required AwardsManager AwardsManager { get; init; }
}
