using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>The pictures of faces and backs in the styles that the player has chosen.</summary>
public sealed class CardSkins(string assetsFolder, StyleProvider styles)
{
    static readonly string[] Ranks = ["A", "2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K"];

    readonly Dictionary<(CardStyle, CardSuit, CardRank, bool), Picture> faces = [];

    /// <summary>Whether faces have the smaller rank and suit of a wide table.</summary>
    public bool IsCompact { get; set; }

    public void Dress(CardView view)
    {
        view.Back.Picture = styles.CardBackStyle.GetPath();
        view.Face.Picture = GetFace(styles.CardStyle, view.Card.Suit, view.Card.Rank);
    }

    /// <summary>The face of a card in a style.</summary>
    public Picture GetFace(CardStyle style, CardSuit suit, CardRank rank)
    {
        if (faces.TryGetValue((style, suit, rank, IsCompact), out var known)) return known;
        return faces[(style, suit, rank, IsCompact)] = rank == CardRank.Joker ? "pictures/table/joker" : Draw(style, suit, Ranks[CorvaneConst.GetRankIndex(rank)]);
    }

    Picture Draw(CardStyle style, CardSuit suit, string rank)
    {
        var sign = suit switch { CardSuit.Hearts => 'H', CardSuit.Diamonds => 'D', CardSuit.Clubs => 'C', _ => 'S' };
        var drawing = File.ReadAllText(Path.Combine(assetsFolder, style.GetPath() + ".svg"));
        return Picture.FromSvg(FacePicture.Of(drawing, rank, sign, IsCompact), $"{(IsCompact ? "compact " : "")}{rank}{sign} of {style}");
    }
}
