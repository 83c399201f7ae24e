namespace Corvane.Game.Session;

/// <summary>Reads deals from the level file that ships with the game.</summary>
public sealed class DBSpiderRandomLevels(string path)
{
    readonly LevelFile file = new(path);

    /// <summary>The deal's text, or "" when it can't be read.</summary>
    public string GetLevel(int id) => file.Find("SELECT id, date FROM SpiderRandomLevels WHERE id = $key", id)?.Text ?? "";
}
