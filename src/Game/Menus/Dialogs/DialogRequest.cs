namespace Corvane.Game.Menus;

/// <summary>What a dialog is opened with. The callbacks belong to this one opening.</summary>
/// <param name="Placement">The screen id of the opener.</param>
/// <param name="OnYesClick">Runs when the player confirms.</param>
/// <param name="OnCloseClick">Runs when the player declines.</param>
public sealed record DialogRequest(string Placement, Action? OnYesClick = null, Action? OnCloseClick = null);
