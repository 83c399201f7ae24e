namespace Corvane.Game.Menus;

/// <summary>What the player can choose the look of.</summary>
public enum CustomizationType
{
    None = 0,
    Backgrounds = 10,
    CardBacks = 20,
    CardFaces = 30,
}
