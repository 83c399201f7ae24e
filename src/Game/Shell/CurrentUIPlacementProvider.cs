namespace Corvane.Game.Shell;

/// <summary>Remembers where the player comes from; analytics reports it with the next screen.</summary>
public sealed class CurrentUIPlacementProvider
{
    public string CurrentUIPlacement { get; set; } = "open_app";
}
