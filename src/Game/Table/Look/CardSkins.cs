using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>The pictures of faces and backs in the styles that the player has chosen.</summary>
public sealed class CardSkins
{
    static readonly string[] Ranks = ["A", "2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K"];

    readonly Dictionary<(CardSuit, CardRank), Picture> faces = [];
    readonly Picture back = "pictures/backs/17";
    readonly string face;

    public CardSkins(Stage stage) => face = File.ReadAllText(Path.Combine(stage.Host.AssetsFolder, "pictures", "faces", "1.svg"));

    public void Dress(CardView view)
    {
        view.Back.Picture = back;
        var card = view.Card;
        if (!faces.TryGetValue((card.Suit, card.Rank), out var picture))
            faces[(card.Suit, card.Rank)] = picture = Draw(card);
        view.Face.Picture = picture;
    }

    Picture Draw(Card card)
    {
        if (card.IsJoker)
            return "pictures/table/joker";
        var suit = card.Suit switch { CardSuit.Hearts => 'H', CardSuit.Diamonds => 'D', CardSuit.Clubs => 'C', _ => 'S' };
        var rank = Ranks[CorvaneConst.GetRankIndex(card.Rank)];
        return Picture.FromSvg(FacePicture.Of(face, rank, suit), $"{rank}{suit}");
    }
}
