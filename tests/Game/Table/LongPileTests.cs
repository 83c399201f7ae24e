/*
 * Compares what a long pile leaves in sight with what has to be readable. WithPile lays face-up
 * cards on five backs, GetTopRowDepth draws a face's ranks and small suits and measures how far
 * down they reach, and the strips between neighbouring cards must be at least that deep. The other
 * tests use the same pile to check the choice of large ranks in a tall window and the space taken
 * by a message.
 */
using System.Xml.Linq;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Stages;
using SkiaSharp;
using Svg.Skia;

namespace Corvane.Tests;

/// <summary>A long pile can be read: the ink of each card's top row ends before the next card begins.</summary>
public class LongPileTests
{
    /// <summary>
    /// The pile is the fifth string given to the deal; the first is column 8, so it becomes column
    /// 12.
    /// </summary>
    const int FaceDown = 5, Pile = 12;
    const string Ranks = "A 2 3 4 5 6 7 8 9 10 J Q K";

    [Theory]
    [InlineData(CardStyle.CardFace1, 20)]
    [InlineData(CardStyle.CardFace2, 20)]
    // This face is made for its large ranks.
    [InlineData(CardStyle.CardFace3, 16)]
    [InlineData(CardStyle.CardFace4, 20)]
    [InlineData(CardStyle.CardFace5, 20)]
    [InlineData(CardStyle.CardFace6, 20)]
    [InlineData(CardStyle.CardFace7, 20)]
    public void A_wide_window_shows_every_rank_and_small_suit_whole(CardStyle face, int faceUp)
    {
        using var deal = WithPile(faceUp);
        // Asked once, in the window the deal starts with; the depth then serves for all three
        // sizes below.
        var ink = GetTopRowDepth(face, ShowsCompactFaces(deal));
        foreach (var (width, height) in ((int, int)[])[(1280, 800), (1366, 768), (1920, 1080)])
        {
            foreach (var isLeftHand in (bool[])[false, true])
            {
                deal.Host.Do(() => deal.Host.Get<HandModeProvider>().SetLeftHandMode(isLeftHand));
                deal.Host.Resize(width, height);
                deal.Rest();
                var cards = deal.Column(Pile).Cards.Select(card => deal.Table.GetCardView(card).Object.Y).ToList();
                // Cards are equally high, so the distance between two neighbours is the strip of
                // the upper one that stays in sight. 25 cards give 24 strips: the first five show
                // backs, the other 19 faces. The last card lies open and has none.
                var inSight = cards.Zip(cards.Skip(1), (card, next) => card - next).ToList();
                // The height of one pixel in table units, used as the margin for rounding.
                var pixel = deal.Table.Camera.View.Height / height;
                Assert.True(inSight[FaceDown..].Min() >= ink + pixel, $"{inSight[FaceDown..].Min()} of {ink} is in sight at {width}x{height}.");
                Assert.True(inSight[..FaceDown].Min() >= 5 * pixel, $"The backs can't be counted at {width}x{height}.");
                Assert.True(cards[^1] - CardView.Size.Y / 2 >= deal.Table.Camera.Bottom - pixel);
            }
        }
    }

    [Fact]
    public void A_tall_window_has_room_for_the_large_ranks()
    {
        using var deal = WithPile(20);
        deal.Host.Resize(390, 844);
        deal.Rest();
        Assert.False(ShowsCompactFaces(deal));
    }

    [Theory]
    [InlineData(1280, 800, 0)]
    [InlineData(1280, 800, 1)]
    [InlineData(900, 700, 0)]
    public void The_longest_message_has_room_around_its_text_and_covers_neither_a_pile_nor_the_bar(int width, int height, float toResultsRoom)
    {
        using var deal = WithPile(20);
        var hud = deal.Hud;
        deal.Host.Resize(width, height);
        deal.Rest();
        deal.Host.Do(() => deal.Screen.ShowHint("hint_foundation_error"));
        deal.Host.Do(() => hud.Bar.ToResultsRoom = toResultsRoom);
        deal.Host.Until(() => hud.Message.Group.Alpha == 1);
        // Measured in the hud's own space, so that message, bar and hud can be compared directly.
        var message = hud.Message.Object.BoundsIn(hud.Object);
        Assert.True(hud.Object.Bounds.Contains(message));
        Assert.True(message.Height >= hud.Message.Text.PreferredHeight + 12);
        Assert.True(message.Max.Y < hud.BottomPoint.BoundsIn(hud.Object).Center.Y);
        Assert.False(message.Overlaps(hud.Bar.Object.BoundsIn(hud.Object)));
    }

    /// <summary>A deal with a middle pile of so many face-up cards; the rest of its three runs lies on the first pile.</summary>
    static SeenDeal WithPile(int faceUp)
    {
        // Three runs make 39 cards. With 20 face up the pile takes 25 and the first pile 14. Ranks
        // rise along the pile, so no descending run comes about.
        var cards = Enumerable.Repeat("A23456789TJQK", 3).SelectMany(run => run).Select(rank => $"{rank}S").ToArray();
        var pile = cards[..(FaceDown + faceUp)].Select((card, place) => place < FaceDown ? "-" + card : card);
        return new(SeenDeal.Continuing([string.Join(' ', cards[(FaceDown + faceUp)..]), "", "", "", string.Join(' ', pile)]));
    }

    static bool ShowsCompactFaces(SeenDeal deal) => deal.Table.GetCardView(deal.Column(Pile).TopCard!).Face.Picture!.Name.StartsWith("compact");

    /// <summary>How far below a card's upper edge the ink of any rank or small suit ends, in table units.</summary>
    static float GetTopRowDepth(CardStyle face, bool isCompact)
    {
        var ace = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "assets", face.GetPath() + ".svg"));
        using var ink = new SKBitmap(200, 280);
        using var canvas = new SKCanvas(ink);
        canvas.Clear();
        // All ranks are drawn over one another on one bitmap, so the lowest ink found is the
        // deepest of them all. The index also picks the suit: A is S, 2 is H, 3 is D, 4 is C, 5 is
        // S again.
        foreach (var (index, rank) in Ranks.Split(' ').Index())
        {
            var card = XElement.Parse(FacePicture.Of(ace, rank, "SHDC"[index % 4], isCompact));
            // These parts would count as ink too and hide where the top row ends.
            card.Descendants().Where(part => part.Attribute("id")?.Value is "body" or "icon").Remove();
            using var svg = new SKSvg();
            canvas.DrawPicture(svg.FromSvg(card.ToString()));
        }
        // Pixels run row by row, so index 10050 at a width of 200 is row 50, and 51 of 280 rows
        // are used. Finding nothing gives -1, which divides to 0 and fails the check below. Faint
        // edge pixels don't count.
        var lastRow = Array.FindLastIndex(ink.Pixels, pixel => pixel.Alpha > 127) / ink.Width;
        Assert.True(lastRow > 0, "The top row is empty.");
        return (lastRow + 1f) / ink.Height * CardView.Size.Y;
    }
}
