namespace Corvane.Game.Table;

/// <summary>A style of card faces; the stored number is ten times that of its picture.</summary>
public enum CardStyle
{
    CardFace1 = 10, CardFace2 = 20, CardFace3 = 30, CardFace4 = 40, CardFace5 = 50, CardFace6 = 60, CardFace7 = 70,
}
