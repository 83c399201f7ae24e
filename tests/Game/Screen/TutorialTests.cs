/*
 * Plays the tutorial deal through a headless host with simulated taps and drags, and checks the
 * hints, the clock, the reported events and the ways out. The field's SeenDeal starts the
 * tutorial, and its start popup stays up until Begin taps it away, so tests that play on that deal
 * call Begin first. Follow then carries out whatever Script.Hint asks for, one move at a time,
 * until the hint is null. Finish expects a won deal at that point and leaves through the last
 * popup to the menu.
 */
using System.Numerics;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Stages;

namespace Corvane.Tests;

/// <summary>Plays the first deal with the mouse.</summary>
public sealed class TutorialTests : IDisposable
{
    /// <summary>
    /// Id of the stock column, one past the ten tableaux, which the tests address as 8 to 17.
    /// </summary>
    const int Stock = 18;

    readonly SeenDeal deal = new(games => games.StartTutorial("test", fromSettings: true));

    HeadlessHost Host => deal.Host;

    TutorialController Script => Host.Get<TutorialController>();

    /// <summary>
    /// Looked up again on every access, so it follows what is on stage now; before the panel exists
    /// the lookup gives null and the test fails.
    /// </summary>
    TutorialVc Panel => Host.Find<TutorialVc>()!;

    TutorHand Hand => Host.Find<TutorHand>()!;

    public void Dispose() => deal.Dispose();

    [Fact]
    public void Every_move_is_shown_and_the_last_popup_leads_to_the_menu()
    {
        // While the start popup is up, these three parts of the HUD must be hidden.
        Assert.Equal([false, false, false], ((Component[])[deal.Hud.Bar, deal.Hud.Back, deal.Hud.Settings]).Select(part => part.IsActive));
        Begin();
        while (Script.Hint != null)
        {
            // The hand fades in, so the bubble is checked once the hand is fully opaque.
            Host.Until(() => Hand.Image.Color.A == 1, 4);
            Assert.Equal(1, Panel.Bubble.Group.Alpha);
            Follow();
        }
        Finish();
        // Builds start_window followed by tutorial_step_1 to tutorial_step_6; a screen reported
        // twice or out of order breaks the comparison.
        string[] screens = ["start_window", .. Enumerable.Range(1, 6).Select(step => $"tutorial_step_{step}")];
        Assert.Equal(screens, deal.Sent("g_tutorial_display", "screen"));
        Assert.Equal(["start_window", "finish_window"], deal.Sent("g_tutorial_action", "screen"));
        Assert.Single(deal.Sent("g_tutorial_finish", "number"));
    }

    [Fact]
    public void The_clock_begins_with_the_first_lesson()
    {
        // A minute with the popup still open must leave the clock at 00:00.
        Host.Rest(60);
        Assert.Equal("00:00", deal.Hud.Stats.Time.Value.Text);
        Begin();
        Host.Rest(60);
        Assert.InRange(deal.Game.Stats.TimeInSeconds, 58, 61);
    }

    [Fact]
    public void Half_a_minute_after_the_last_input_the_hand_rests_on_its_card_and_the_next_input_moves_it_on()
    {
        Begin();
        // Both 40 and 60 seconds lie past the half minute, so the position read here must still
        // hold 20 seconds later.
        Host.Rest(40);
        var place = Hand.Object.Position;
        Host.Rest(20);
        Assert.Equal((place, 1), (Hand.Object.Position, Hand.Image.Color.A));

        // Moving the pointer is input enough; no press is needed to set the hand going again.
        Host.Move(new(1, 1));
        Host.Until(() => Hand.Object.Position != place, 1);
    }

    [Fact]
    public void A_first_launch_opens_it_and_the_next_does_not()
    {
        // Uses a host of its own started by CorvaneApp.Start, because the shared deal opens the
        // tutorial by itself and would prove nothing about a first launch.
        using var host = new HeadlessHost(1280, 800, CorvaneApp.Start);
        host.Until(() => host.Find<TutorialVc>() != null && host.Get<GamesManager>().Game!.GameWasStarted);
        host.WaitFor<GameScreenVc>();
        host.Tap("Welcome/Frame/Room/Sheet/Buttons/common_skip");
        host.WaitFor<MainScreenViewController>();
        // Skipping already counts as completed. The next launch is judged by this flag, read
        // through a new TutorialProvider over the app's data, not by starting the app again.
        Assert.True(host.Do(() => new TutorialProvider(host.Get<Core.IDataProvider>()).IsTutorialCompleted));
    }

    [Fact]
    public void Other_columns_refuse_and_the_hint_comes_back()
    {
        Begin();
        // Wrong drags, taps on a column and on the stock, and a drag that ends 80 pixels from its
        // own card.
        Action[] mistakes =
        [
            () => Host.Drag(deal.Pixel(8), deal.Pixel(9)),
            () => Host.Tap(deal.Pixel(16)),
            () => Host.Tap(deal.Pixel(Stock)),
            () => Host.Drag(deal.Pixel(17), deal.Pixel(10)),
            () => Host.Drag(deal.Pixel(17), deal.Pixel(17) + new Vector2(0, -80)),
        ];
        foreach (var mistake in mistakes)
        {
            mistake();
            // The hand has to vanish first; waiting for full opacity alone would succeed at once
            // with the hint that was there before the mistake.
            Host.Until(() => Hand.Image.Color.A == 0, 4);
            Host.Until(() => Hand.Image.Color.A == 1, 4);
            Assert.Empty(deal.Game.Moves);
        }

        // The three alone would fit no unlocked pile; a click must not take it to a locked one.
        Follow();
        Host.Tap(deal.Pixel(16));
        deal.Rest();
        Assert.Single(deal.Game.Moves);
    }

    [Fact]
    public void A_quick_hand_takes_the_card_that_it_pressed_though_it_has_moved_on_within_the_frame()
    {
        Begin();
        // Press and move both arrive before the next Advance, so the frame sees the pointer over
        // 16 already. The card must come from where the press happened, which SourceId 17 proves.
        Host.Press(deal.Pixel(17));
        Host.Move(deal.Pixel(16));
        Host.Advance();
        Host.Release(deal.Pixel(16));
        Host.Advance();
        Assert.Equal(17, Assert.Single(deal.Game.Moves).SourceId);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    public void It_can_be_skipped(int text)
    {
        Begin();
        while (Script.DisplayStep < text) Follow();
        Host.Tap("Skip tutorial");
        Host.WaitFor<MainScreenViewController>();
        // The continue comes from Begin, so the skip must be reported exactly once after it.
        Assert.Equal(["continue", "skip"], deal.Sent("g_tutorial_action", "action"));
    }

    [Theory]
    [InlineData(1, 3)]
    [InlineData(2, 10)]
    [InlineData(3, 25)]
    public void Wild_clicks_and_drags_never_leave_it_stuck(int seed, int mistakes)
    {
        // The fixed seed makes a failing sequence repeatable.
        var random = new Random(seed);
        Begin();
        for (var moves = 0; Script.Hint != null; moves++)
        {
            // Without this limit a hint that leads in circles would hang the test.
            Assert.True(moves < 200, "The hints lead nowhere.");
            // Wild input comes before every third move and stops at move 45, so that the hints can
            // then bring the deal to its end. The hint is checked again because a wild move may
            // itself end the script.
            for (var i = 0; i < mistakes && moves % 3 == 0 && moves < 45 && Script.Hint != null; i++)
            {
                if (random.Next(3) == 0) Host.Tap(AnyCard());
                else Host.Drag(AnyCard(), AnyCard(), 0.05);
            }
            deal.Rest();
            if (Script.Hint != null) Follow();
        }
        Finish();

        // The upper bounds of Next are exclusive: columns 8 to 18, and 1 to 3 cards counted as in
        // Follow.
        Vector2 AnyCard() => deal.Pixel(random.Next(8, Stock + 1), random.Next(1, 4));
    }

    [Fact]
    public void From_the_settings_it_leaves_a_run_as_it_was()
    {
        using var run = new SeenDeal();
        run.Move();
        // Taken as text and number before the tutorial starts, so later changes to the game can't
        // alter what is compared.
        var before = (string.Join(',', run.Game.Cards), run.Host.Get<HighScoreProvider>().TotalScore);
        run.Host.Tap("Hud/Settings");
        run.Host.WaitFor<SettingsScreenVc>();
        run.Host.Tap("settings_how_to_play");
        run.Host.Until(() => run.Game.GameMode == GameMode.Tutorial);
        run.WaitForDeal();
        run.Host.Tap("Welcome/Frame/Room/Sheet/Buttons/common_continue");
        run.Host.Advance(0.5);
        run.Host.Tap(run.Pixel(17));
        run.Host.Tap("Skip tutorial");
        run.Host.WaitFor<MainScreenViewController>();
        run.Host.Do(() => run.Host.Get<GamesManager>().ContinueLastHighScoreGame());
        run.WaitForDeal();
        Assert.Equal(before, (string.Join(',', run.Game.Cards), run.Host.Get<HighScoreProvider>().TotalScore));
    }

    void Begin()
    {
        Host.Tap("Welcome/Frame/Room/Sheet/Buttons/common_continue");
        Host.Until(() => !Panel.StartPopup.IsActive);
    }

    /// <summary>Does what the hint shows.</summary>
    void Follow()
    {
        // Counted beforehand, since a refused move shows up merely as an unchanged count.
        var moves = deal.Game.Moves.Count;
        if (Script.Hint is TutorialHint.Deal)
        {
            Host.Advance(0.3);
            Host.Tap(deal.Pixel(Stock));
        }
        else
        {
            // IsType returns the move already cast and fails the test if the hint on show is of
            // another kind.
            var move = Assert.IsType<TutorialHint.GivenMove>(Host.Do(() => Host.Find<TutorialHints>()!.ShownMove));
            Host.Drag(deal.Pixel(move.IdFrom, move.NumOfCards), deal.Pixel(move.IdTo), 0.05);
        }
        deal.Rest();
        Assert.True(deal.Game.Moves.Count > moves, "The move that was shown is refused.");
    }

    void Finish()
    {
        Assert.Equal(GameResult.Won, deal.Game.Result);
        // The popup is active before its sheet has grown to full size, so the tap waits for both.
        Host.Until(() => Panel.CompletePopup.IsActive && Panel.CompletePopup.Sheet.Scale.X == 1);
        Host.Tap("Complete/Frame/Room/Sheet/common_continue");
        Host.WaitFor<MainScreenViewController>();
    }
}
