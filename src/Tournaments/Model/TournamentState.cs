namespace Corvane.Tournaments;

/// <summary>Where the server's clock stands in a tournament.</summary>
public enum TournamentState
{
    NoTournament,
    Pending,
    Active,
    Finished,
}
