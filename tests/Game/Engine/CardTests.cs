/*
 * Compares packed cards with fixed numbers and unpacks them again, so stored games stay readable.
 */
using Corvane.Game.Engine;

namespace Corvane.Tests;

public class CardTests
{
    /// <summary>
    /// Jokers pack alike with or without the minus. Column 31 and place 511 fill 5 and 9 bits.
    /// </summary>
    [Theory]
    [InlineData("AS", 8, 0, -2146435055)]
    [InlineData("-KD", 18, 49, 207945736)]
    [InlineData("*H", 12, 5, -2124808204)]
    [InlineData("-*H", 12, 5, -2124808204)]
    [InlineData("QC", 31, 511, -1 & ~(0x1FFF << 4 | 15) | 2048 << 4 | 2)]
    public void A_card_packs_into_one_number_and_comes_back(string face, int column, int place, int packed)
    {
        var card = TestTable.Card(face);
        (card.ParentId, card.Place) = (column, place);

        Assert.Equal(packed, card.GetSerializedData());
        Assert.Equal(packed, Card.GetCard(packed).GetSerializedData());
    }
}
