namespace Corvane.Core;

/// <summary>Says whether a part of the game writes the lines of a tag, like "[liveops]". As shipped, none does.</summary>
public static class ELog
{
    public static bool IsLog(string tag) => false;
}
