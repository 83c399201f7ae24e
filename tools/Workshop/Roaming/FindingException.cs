namespace Corvane.Workshop.Roaming;

/// <summary>Something that a random player has met and that must never happen.</summary>
sealed class FindingException(string message) : Exception(message)
{
    public static void Unless(bool holds, string problem)
    {
        if (!holds) throw new FindingException(problem);
    }
}
