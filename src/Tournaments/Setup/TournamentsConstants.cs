/*
 * Collects the fixed strings that the module shares: request paths, storage keys and text keys.
 * Paths with {0} are format templates and need a value before they can be requested.
 */
namespace Corvane.Tournaments;

/// <summary>The module's name and version, the server's paths, and the keys under which their answers are stored.</summary>
public static class TournamentsConstants
{
    public const string Version = "1.1.1";
    public const string ModuleName = "Tournaments";

    public const string EndPointTimeStamp = "/timestamp";
    public const string EndPointGameResult = "/game/result";
    public const string EndPointAccount = "/account";
    public const string EndPointAchievements = "/achievements";
    /// <summary>
    /// The placeholder is the page, so 2 gives "/trophies?page=2".
    /// </summary>
    public const string EndPointTrophies = "/trophies?page={0}";
    public const string EndPointTournament = "/tournament/active";
    public const string EndPointTournamentInfo = "/tournament/{0}";
    public const string EndPointTournamentResult = "/tournament/{0}/result";
    public const string EndPointTournamentTrophies = "/tournament/{0}/trophies";

    /// <summary>
    /// A stored record is found again only under the same key, so changing one of these leaves
    /// existing records unread.
    /// </summary>
    public const string DataSaveAccount = "TournamentsAccount";
    public const string DataSaveAchievements = "TournamentsAchievements";
    public const string DataSaveTrophies = "TournamentsTrophies";
    public const string DataSaveTournament = "TournamentsTournament";
    public const string DataSaveTournamentInfo = "TournamentsTournamentInfo";
    public const string DataSaveTournamentResult = "TournamentsTournamentResult";
    public const string DataSaveTournamentTrophies = "TournamentsTournamentTrophies";

    /// <summary>
    /// These are keys to look up, not titles; BundledLocalizationController shows the key itself
    /// when its bundle lacks the text.
    /// </summary>
    public const string SingleLeaderboardTitleKey = "tournaments_widget_title";
    public const string MultipleLeaderboardTitleKey = "tournaments_widget_title_1";
}
