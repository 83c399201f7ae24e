namespace Corvane.Game.Engine;

/// <summary>Writes the lists of the hint search for the log: a line for each item, with its index.</summary>
static class IndexedLines
{
    public static string Of<T>(IEnumerable<T> items) => string.Join('\n', items.Select((item, index) => $"index = {index}, {item}"));
}
