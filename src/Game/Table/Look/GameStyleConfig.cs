namespace Corvane.Game.Table;

/// <summary>Reads lists of styles from a configuration's text.</summary>
public static class GameStyleConfig
{
    const int MostStyles = 4;

    /// <summary>Returns up to four faces, backs or table tops by the numbers in their names, like "1,17". Unknown numbers are skipped.</summary>
    public static T[] ParseStyles<T>(string text) where T : struct, Enum =>
        [.. text.Split(',', StringSplitOptions.TrimEntries).Join(Enum.GetValues<T>(), piece => piece, GetStringNumber, (_, style) => style).Take(MostStyles)];

    static string GetStringNumber<T>(T style) where T : struct, Enum => string.Concat(style.ToString().SkipWhile(char.IsLetter));
}
