/*
 * Plays prepared deals in a windowless host and checks the effects that the table adds to them:
 * hint copies, lights, points, sparkles, the win animation, backgrounds and the hud's fade. A test
 * builds a SeenDeal, often from strings of cards in which the first string becomes column 8, then
 * taps, moves or changes settings and lets simulated time pass with Advance or Until. Effects that
 * are objects on the table are found through Shown, by their name among the field's children.
 * Changes to the game are made inside Host.Do, and checks often come before the cards rest,
 * because many effects are short.
 */
using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using SkiaSharp;

namespace Corvane.Tests;

public class EffectsTests
{
    [Fact]
    public void Each_hint_begins_at_the_real_card_also_when_the_last_one_showed_the_same()
    {
        // The lone 5S fits on both piles that end in 6S, so two hints start from the same card.
        using var deal = new SeenDeal(SeenDeal.Continuing(["KS QS JS TS 9S 8S 7S 6S", "KS QS JS TS 9S 8S 7S 6S", "5S", "5S 4S 3S 2S AS 4S 3S 2S AS"]));
        var starts = new List<Vector2>();
        // The position is taken inside the event, so it is where the copy stands at the moment the
        // hint changes, before it slides on.
        deal.Host.Get<VisualHintController>().HintChanged += (_, _) => starts.Add(Shown(deal, "Copy").First().Position);
        var hints = deal.Host.Get<IHintProvider>().GetHint().Hints;
        deal.Host.Tap("Bar/Hint");
        deal.Host.Until(() => starts.Count == hints.Count);

        // Guards the premise: unless two hints share a first card, the comparison below would not
        // cover the repeated start.
        Assert.True(hints.DistinctBy(hint => hint.Move.FirstCard).Count() < hints.Count);
        Assert.Equal(hints.Select(hint => deal.Table.GetCardView(hint.Move.FirstCard!).Place), starts);
    }

    [Fact]
    public void The_lights_on_empty_columns_never_pile_up_and_go_out_with_the_next_move()
    {
        using var deal = new SeenDeal(SeenDeal.Continuing(["KS QS JS TS 9S 8S AS 6S 5S 4S 3S 2S", "", "", "", "", "", "", "", "", "", "-7S"]));
        // Nine piles are empty, so three presses that each added lights would leave 27 instead of
        // 9.
        for (var press = 0; press < 3; press++)
        {
            deal.Host.Tap("Bar/Hint");
            deal.Host.Advance(0.3);
        }
        Assert.Equal(9, Shown(deal, "Light").Count);

        // Not waiting for the cards to rest puts the check one frame after the move, so the lights
        // have to go out with it and not just fade in time.
        deal.Move(rests: false);
        deal.Host.Advance();
        Assert.Empty(Shown(deal, "Light"));
    }

    [Fact]
    public void Cards_of_a_run_are_parted_by_a_clear_edge_in_every_style()
    {
        using var deal = new SeenDeal(SeenDeal.Continuing(SeenDeal.NearlyWon));
        // A card's position is its middle, so half its height up is the upper edge of the pile's
        // last card, where it crosses the card below. It is worked out once, as the loop changes
        // only the style.
        var edge = deal.Host.Do(() => deal.Table.Camera.Camera.ToScreen(deal.Table.GetColumnView(deal.Column(8)).TopPosition + new Vector2(0.15f, CardView.Size.Y / 2)));
        foreach (var style in Enum.GetValues<CardStyle>())
        {
            deal.Host.Do(() => deal.Host.Get<StyleProvider>().CardStyle = style);
            deal.Host.Advance(0.2);
            using var picture = deal.Host.Picture();
            using var pixels = SKBitmap.FromImage(picture);
            // Screen places count up from the bottom and bitmap rows down from the top, hence the
            // subtraction. Five rows are read, so for row 300 it is 298 to 302, and the darkest of
            // them must be clearly darker than white.
            var darkest = Enumerable.Range(-2, 5).Min(y => pixels.GetPixel((int)edge.X, pixels.Height - (int)edge.Y + y).Green);
            Assert.True(darkest < 205, $"{style}: {darkest}");
        }
    }

    [Theory]
    [InlineData("ab_variables=ab_variables_moves", true)]
    [InlineData("ab_variables=ab_variables_out", false)]
    public void Points_rise_from_the_cards_only_where_they_vary(string group, bool areShown)
    {
        using var deal = new SeenDeal(SeenDeal.Continuing(SeenDeal.NearlyWon), options: ["--ab", group]);
        deal.Move();
        // Only one move has been played, so the whole score serves as the text expected on the
        // label.
        string[] expected = areShown ? [$"+{deal.Game.Stats.Score}"] : [];
        Assert.Equal(expected, Shown(deal, "Points").Select(label => label.GetBelow<Caption>()!.Text));
        deal.Host.Advance(1);
        Assert.Empty(Shown(deal, "Points"));
    }

    [Fact]
    public void A_run_sparkles_as_its_last_card_comes_home_and_undo_ends_that()
    {
        // The third pile holds thirteen more cards with no descending neighbours, so the table
        // isn't empty once the first run is complete.
        using var deal = new SeenDeal(SeenDeal.Continuing(["KS QS JS TS 9S 8S 7S 6S 5S 4S 3S 2S", "AS", "AS 2S KS 3S QS 4S JS 5S TS 6S 9S 7S 8S"]));
        deal.Move(rests: false);
        deal.Host.Until(() => Shown(deal, "Cheer") is [var light] && light.GetBelow<Particles>()!.IsPlaying, 2);
        // The piles hold 26 of the 104 cards, so six runs are already home in columns 0 to 5 and
        // this one lands in column 6. It must have arrived when the sparkle plays.
        Assert.False(deal.Table.GetCardView(deal.Column(6).TopCard!).IsMoving);

        deal.Host.Tap("Bar/Undo");
        deal.Host.Advance();
        Assert.Empty(Shown(deal, "Cheer"));
    }

    [Theory]
    [InlineData(1280, 800)]
    [InlineData(390, 844)]
    public void A_card_played_home_sparkles_and_the_win_is_told_inside_the_ring_of_cards_which_land_face_down(int width, int height)
    {
        using var deal = new SeenDeal(SeenDeal.Continuing(["KS QS JS TS 9S 8S 7S 6S 5S 4S 3S 2S", "AS"], GameMode.Random), width, height);
        var move = deal.Column(9).GetMove(deal.Column(9).TopCard)!;
        // Seven runs are home in columns 0 to 6, which leaves column 7. Setting the target by hand
        // plays the ace there alone, not onto the 2S.
        move.Target = deal.Column(7);
        deal.Host.Do(() => deal.Table.CardsMover.ApplyMove(move));
        // Single throws on none or on two, so the light has to be there from the first look and
        // stay the only one.
        deal.Host.Until(() => Shown(deal, "Cheer").Single().GetBelow<Particles>()!.IsPlaying, 1);

        deal.Host.Do(deal.Host.Get<DealFlow>().ForceWin);
        var words = deal.Screen.View.WellDone.Text;
        deal.Host.Do(() => words.Text = "Geschafft!");
        // The words are checked at every look until the animation ends, not just in its final
        // picture.
        deal.Host.Until(() =>
        {
            deal.Host.Do(CheckWords);
            return !deal.Table.WinAnimation.IsPlaying;
        });
        Assert.True(Vector2.Distance(words.Object.WorldPosition, deal.Table.Camera.Center) < 0.01f);
        Assert.True(deal.Table.GetCardView(deal.Column(0).TopCard!).Back.Enabled);

        void CheckWords()
        {
            if (words.Color.A == 0) return;
            // WidthOf measures at the nominal size and the ratio scales that to the size shown: a
            // width of 400 at size 100, shown at 50, gives 200 and so a half of 100.
            var halfWidth = words.WidthOf(words.Text) * words.ShownSize / words.Size / 2;
            foreach (var end in (float[])[-halfWidth, halfWidth])
            {
                var place = words.Object.ToWorld(words.Object.Bounds.Center + new Vector2(end, 0));
                // The point is brought into each card's own space because the cards are turned; an
                // upright box around a turned card would cover more than the card does.
                Assert.DoesNotContain(deal.Table.Field.GetAllBelow<CardView>(), card => card.Object.Bounds.Contains(card.Object.ToLocal(place)));
            }
        }
    }

    [Theory]
    [InlineData(1280, 800)]
    [InlineData(320, 900)]
    [InlineData(1280, 360)]
    public void The_ring_stays_inside_the_window_and_no_card_is_left_under_the_words(int width, int height)
    {
        using var deal = new SeenDeal(SeenDeal.Continuing(SeenDeal.NearlyWon, GameMode.Random));
        deal.Move();
        deal.Move();
        var camera = deal.Table.Camera;
        var card = deal.Table.GetCardView(deal.Column(3).Cards[11]).Object;
        var circled = 0;
        // The card has taken off by then, in the window as it was.
        deal.Host.Until(() => card.Angle != 0);
        // Resizing in mid-flight makes the ring fit a window other than the one it started in.
        deal.Host.Resize(width, height);
        deal.Host.Advance();
        deal.Host.Until(() =>
        {
            // It is in the ring while its top points away from the middle.
            var (sin, cos) = MathF.SinCos(card.Angle * MathF.PI / 180);
            // A card turned by an angle has its top towards (-sin, cos): 90 degrees points left.
            // Angle 0 is left out, since an unturned card straight above the middle would match as
            // well.
            if (card.Angle > 0 && Vector2.Distance(Vector2.Normalize(card.Position - camera.Center), new(-sin, cos)) < 0.001f)
            {
                circled++;
                Assert.True(deal.Host.Do(() => camera.View.Contains(card.BoundsIn())));
            }
            return !deal.Table.WinAnimation.IsPlaying;
        });
        // Without this count the test would also pass if the card were never recognised in the
        // ring.
        Assert.True(circled > 20);
        Assert.False(deal.Host.Do(() => camera.View.Overlaps(card.BoundsIn())));
    }

    [Fact]
    public void The_picture_of_a_won_board_waits_for_the_last_card()
    {
        using var deal = new SeenDeal(SeenDeal.Continuing(["KS QS JS TS 9S 8S 7S 6S 5S 4S 3S 2S", "AS"], GameMode.Random));
        // Reversing gives the ace first and the king last. The list is a copy, because the moves
        // change the columns while the loop runs.
        foreach (var card in deal.Column(8).Cards.Concat(deal.Column(9).Cards).Reverse().ToList())
        {
            // Resting comes before a move and not after it, so the last card is still on its way
            // at the check below: the deal is won but no picture has been taken.
            deal.Rest();
            deal.Host.Do(() => deal.Table.CardsMover.ApplyMove(new(deal.Column(card.ParentId), [card], MoveType.Move) { Target = deal.Column(7) }));
        }
        Assert.Equal((GameResult.Won, null), (deal.Game.Result, deal.Table.Screenshots.BeforeWinAnimationTexture));
        deal.Host.Until(() => deal.Table.Screenshots.BeforeWinAnimationTexture != null, 1);
    }

    [Fact]
    public void A_joker_lights_its_pile_and_one_that_never_comes_gives_the_input_back()
    {
        using var deal = new SeenDeal();
        var jokers = deal.Host.Get<JokerProvider>();
        deal.Host.Do(jokers.CreateJoker);
        deal.Host.Advance(0.6);
        var light = Shown(deal, "Joker light").Single();
        Assert.Equal(deal.Table.GetColumnView(deal.Column(12)).Layout.Position.X, light.Position.X, 0.001f);
        Assert.True(light.Get<Image>()!.Color.A > 0.8f);

        // Only one of the five seconds passes before the last check, so the input must come back
        // because the scene is left, not because the joker arrives.
        deal.Host.Do(() => jokers.CreateJokerWithDelay(5));
        Assert.True(deal.IsLocked);
        deal.Host.Do(() => CorvaneSceneManager.LoadScene(CorvaneSceneManager.MenuScene));
        deal.Host.Advance(1);
        Assert.False(deal.IsLocked);
    }

    [Fact]
    public void A_table_top_brings_its_pictures_and_its_colour_and_takes_them_away_again()
    {
        using var deal = new SeenDeal();
        var ground = deal.Host.Find<GameBackground>()!;
        var colors = new List<Color>();
        // Colours are gathered in the order they are applied, so one too many, one missing or a
        // swap fails the comparison at the end.
        ground.BackgroundApplied += colors.Add;
        Choose(BackgroundStyle.Background9);
        var boat = Assert.Single(ground.Object.Children);
        Assert.True(Vector2.Distance(new(deal.Table.Camera.Table.Min.X, deal.Table.Camera.Bottom), boat.WorldPosition) < 0.05f);

        Choose(BackgroundStyle.Background2);
        Assert.Empty(ground.Object.Children);
        Assert.Equal(["#08382F", "#082F39", "#0C2A47"], colors);

        void Choose(BackgroundStyle style)
        {
            deal.Host.Do(() => deal.Host.Get<StyleProvider>().BackgroundStyle = style);
            deal.Host.Advance(0.1);
        }
    }

    [Fact]
    public void The_hud_is_away_while_a_reward_is_fetched_and_back_behind_its_popup()
    {
        using var deal = new SeenDeal();
        deal.Host.Do(() =>
        {
            // With undo no longer free, GetMore has to fetch a reward. The hud is checked in the
            // same call, before a frame can pass.
            deal.Host.Get<CorvaneRewardedManager>().Manager.SetFreeStatus("game_undo", isFree: false);
            deal.Host.Get<UndoCountProvider>().GetMore(deal.Host.Get<CoreGameController>(), null);
            Assert.False(deal.Screen.View.Fade.IsHudShown);
        });
        deal.Host.Until(() => deal.Screen.View.Fade.IsHudShown, 2);
    }

    /// <summary>
    /// Looks at direct children that are active, so a hidden effect counts as gone. The names must
    /// match those the game gives, or the checks for an empty list would pass without testing
    /// anything.
    /// </summary>
    static List<SceneObject> Shown(SeenDeal deal, string name) => [.. deal.Table.Field.Children.Where(child => child.Name == name && child.Active)];
}
