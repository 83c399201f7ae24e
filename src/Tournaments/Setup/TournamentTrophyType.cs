namespace Corvane.Tournaments;

/// <summary>The kinds of medals.</summary>
public enum TournamentTrophyType
{
    None,
    Gold,
    Silver,
    Bronze,
    Copper,
}

/// <summary>Reads the kind of a medal from the server's words for it.</summary>
public static class TrophyTypeHelper
{
    public const string Gold = "gold";
    public const string Silver = "silver";
    public const string Bronze = "bronze";
    public const string Copper = "copper";

    /// <summary>Returns the best kind that the text names, in lower case and anywhere in it.</summary>
    public static TournamentTrophyType ParseFromString(string? text) => text switch
    {
        null => TournamentTrophyType.None,
        _ when text.Contains(Gold) => TournamentTrophyType.Gold,
        _ when text.Contains(Silver) => TournamentTrophyType.Silver,
        _ when text.Contains(Bronze) => TournamentTrophyType.Bronze,
        _ when text.Contains(Copper) => TournamentTrophyType.Copper,
        _ => TournamentTrophyType.None,
    };
}
