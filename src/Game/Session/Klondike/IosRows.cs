namespace Corvane.Game.Session;

/// <summary>The rows of the database that the Klondike game once kept on iOS, one record for each table.</summary>
public static class IosRows
{
    public sealed record ChallengeResult(int Id, int Date, int Completed, int Animation);

    public sealed record Configs(string Key, string Value);

    public sealed record DataObject(string Key, string Value);

    public sealed record SharingGames(string Key, string Value);

    public sealed record Stats(string Key, string Value);
}
