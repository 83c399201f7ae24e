namespace Corvane.Game.Table;

/// <summary>A style of card faces; the stored number is ten times that of its picture.</summary>
public enum CardStyle
{
    CardFace1 = 10, CardFace2 = 20, CardFace3 = 30, CardFace4 = 40, CardFace5 = 50, CardFace6 = 60, CardFace7 = 70,
}

/// <summary>Reads a <see cref="CardStyle"/> from text.</summary>
public static class CardStyleExtension
{
    /// <summary>Returns the style of this name, or else the first one.</summary>
    public static CardStyle FromString(string text) => Enum.IsDefined(typeof(CardStyle), text) ? Enum.Parse<CardStyle>(text) : CardStyle.CardFace1;
}
