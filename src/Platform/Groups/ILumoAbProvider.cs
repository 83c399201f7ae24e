namespace Corvane.Platform;

/// <summary>Tells which group of a test the player is in.</summary>
public interface ILumoAbProvider
{
    /// <summary>The player's group, or null outside of the test.</summary>
    string? GetGroup(string test);
}
