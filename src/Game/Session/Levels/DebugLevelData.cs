namespace Corvane.Game.Session;

/// <summary>Lets a developer say which level random deals take.</summary>
public sealed class DebugLevelData
{
    public bool Enabled { get; set; }

    public int SelectedLevel { get; set; }
}
