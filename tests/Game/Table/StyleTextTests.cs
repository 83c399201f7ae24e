/*
 * Checks how style lists and names are read from text, including what is dropped and what stands
 * in for an unknown name.
 */
using Corvane.Game.Table;

namespace Corvane.Tests;

public class StyleTextTests
{
    [Theory]
    [InlineData("17, 1,17", "CardBack17 CardBack1 CardBack17")]
    [InlineData("0,170,,x,2", "CardBack2")]
    [InlineData("5,4,3,2,1", "CardBack5 CardBack4 CardBack3 CardBack2")]
    public void A_list_names_up_to_four_styles_by_their_numbers(string text, string expected) =>
        Assert.Equal(expected, string.Join(' ', GameStyleConfig.ParseStyles<CardBackStyle>(text)));

    [Theory]
    [InlineData("CardFace6", CardStyle.CardFace6)]
    [InlineData("CardFace8", CardStyle.CardFace1)]
    [InlineData("65", CardStyle.CardFace1)]
    public void A_text_that_names_no_face_gives_the_first(string text, CardStyle expected) => Assert.Equal(expected, CardStyleExtension.FromString(text));
}
