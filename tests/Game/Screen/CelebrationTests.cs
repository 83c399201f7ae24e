/*
 * Plays moves on a visible deal and follows what the screen does next: celebrating a record,
 * fading, telling that no move is left, and opening the results. SetScore merely prepares a score;
 * it is the following Move that makes the screen react to it. The tests then advance the host's
 * time in steps and look at animations, the input lock and reported events. Deals that are nearly
 * stuck or nearly won bring the end of a run within one or two moves.
 */
using System.Numerics;
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Tests.SeenDeal;

namespace Corvane.Tests;

/// <summary>What the game screen plays after a move: records, fades and the end of a run.</summary>
public class CelebrationTests
{
    /// <summary>
    /// The records of the day, the week, the month and of all time, in this order. Week and month
    /// are equal on purpose of the ladder: a score of 520 passes both, and the longer period has to
    /// be named.
    /// </summary>
    static readonly int[] Records = [300, 500, 500, 900];

    /// <summary>
    /// The second text is the order of play, and null means that the requests do not go together.
    /// Both fades drop out beside ToResults, and a FadeOut without its FadeIn is refused.
    /// </summary>
    [Theory]
    [InlineData("NMMStage HighscoreBeaten", "HighscoreBeaten NMMStage")]
    [InlineData("NMMStage FadeIn NHSBeaten FadeOut", "FadeOut FadeIn NHSBeaten NMMStage")]
    [InlineData("FadeIn FadeOut ToResults", "ToResults")]
    [InlineData("NHSBeaten FadeIn FadeOut ToResults", "ToResults NHSBeaten")]
    [InlineData("NMMStage ToResults", null)]
    [InlineData("NHSBeaten HighscoreBeaten", null)]
    [InlineData("FadeOut", null)]
    public void Requests_are_put_in_order_or_refused(string requested, string? played) =>
        Assert.Equal(played, AnimationOrder.Find(requested.Split().Select(Enum.Parse<AnimationKind>)) is { } order ? string.Join(' ', order) : null);

    [Fact]
    public void The_ladder_names_the_longest_period_passed_and_falls_back_with_the_score()
    {
        using var deal = new SeenDeal(WithRecords(Records));
        // One ladder follows all the scores, so a step depends on those before it. 300 merely
        // equals the day's record and is no step; 520 passes day, week and month. 400 is still
        // above the day's 300, so nothing changes, while 290 is below it and gives Down. After
        // that, 310 can climb again.
        var ladder = new RecordLadder(deal.Host.Get<HighScoreProvider>());
        (int Score, LadderStep Step, HighScorePeriod Period)[] moves =
        [
            (280, LadderStep.None, HighScorePeriod.Day),
            (300, LadderStep.None, HighScorePeriod.Day),
            (520, LadderStep.Up, HighScorePeriod.Month),
            (400, LadderStep.None, HighScorePeriod.Month),
            (290, LadderStep.Down, HighScorePeriod.Month),
            (310, LadderStep.Up, HighScorePeriod.Day),
            (950, LadderStep.Up, HighScorePeriod.AllTime),
            (2000, LadderStep.None, HighScorePeriod.AllTime),
        ];
        foreach (var move in moves)
        {
            deal.SetScore(move.Score);
            // The tuple is evaluated from left to right, so Follow has moved the ladder before
            // PeriodForPlay is read. Down leaves the period as it was.
            Assert.Equal(move, (move.Score, ladder.Follow(move.Score), ladder.PeriodForPlay));
        }
    }

    [Fact]
    public void A_passed_record_is_celebrated_once_and_a_click_meanwhile_is_dropped()
    {
        using var deal = new SeenDeal(WithRecords(Records));
        var (stats, celebration) = (deal.Hud.Stats, deal.Host.Find<NHSBeatenAnimation>()!);
        Assert.Equal(("Best today", "300", false), (stats.Record.Label.Text, stats.Record.Value.Text, stats.Icon.IsShown));

        deal.SetScore(520);
        deal.Move();
        Assert.Equal((true, "Your best this month"), (celebration.IsPlaying, celebration.Label.Text));
        // Play is not locked during the celebration, so it is not this lock that drops the click
        // on Undo below.
        Assert.False(deal.Host.Get<InputLocker>().IsGamePlayInputLocked);
        deal.Host.Tap(deal.Host.PlaceOf(deal.Hud.Bar.Undo.Object));
        deal.Host.Advance(2.5);
        // The move is still there, so the click on Undo did nothing.
        Assert.Single(deal.Game.Moves);
        // With 520 the records up to 500 are passed, so the next one to aim at is 900.
        Assert.Equal(("Best ever", "900", true, false), (stats.Record.Label.Text, stats.Record.Value.Text, stats.Icon.IsShown, deal.IsLocked));

        // The score has not passed another record since, so this move celebrates nothing.
        deal.Move();
        Assert.False(celebration.IsPlaying);

        // Turning the window ends a celebration at once.
        deal.SetScore(950);
        deal.Move();
        deal.Host.Resize(800, 1280);
        deal.Host.Advance(0.1);
        // 950 passes the last record, so none is left to show. The alpha of 1 proves that the
        // score was not left half faded by the interrupted celebration.
        Assert.Equal((false, true, false, 1f), (stats.Record.IsActive, stats.Icon.IsShown, deal.IsLocked, stats.Score.Value.Color.A));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_table_that_lies_open_shows_the_record_of_the_new_day(bool onPhone)
    {
        // It is Saturday.
        using var deal = onPhone ? OnPhone(WithRecords([300, 500, 700, 900])) : new SeenDeal(WithRecords([300, 500, 700, 900]));
        var stats = deal.Hud.Stats;
        // 400 beats the 300 of the day but not the 500 of the week, so the icon has something to
        // lose when the day changes.
        deal.SetScore(400);
        deal.Move();
        deal.Host.Advance(3);
        Assert.True(stats.Icon.IsShown);

        // On Sunday the new day has no record yet, and the week's 500 becomes the next goal.
        deal.Host.Sleep(TimeSpan.FromDays(1));
        deal.Host.Advance(1);
        Assert.Equal(("Best this week", "500", true, false), (stats.Record.Label.Text, stats.Record.Value.Text, stats.Record.IsActive, stats.Icon.IsShown));

        // On Monday a new week has begun as well, so the 500 no longer counts and the month's 700
        // takes its place.
        deal.Host.Sleep(TimeSpan.FromDays(1));
        deal.Host.Advance(1);
        Assert.Equal(("Best this month", "700", true, false), (stats.Record.Label.Text, stats.Record.Value.Text, stats.Record.IsActive, stats.Icon.IsShown));
    }

    [Fact]
    public void A_single_record_is_celebrated_again_after_the_score_has_fallen_below_it()
    {
        using var deal = new SeenDeal(WithRecords([1000]));
        // With a single record, reaching 1000 exactly is already celebrated. 1200 is not, as the
        // record is beaten by then; only after the fall to 700 does 1005 celebrate again.
        var (stats, celebration) = (deal.Hud.Stats, deal.Host.Find<HighscoreBeatenAnimation>()!);
        (int Score, bool Plays, bool IsBeaten)[] moves = [(700, false, false), (1000, true, true), (1200, false, true), (700, false, false), (1005, true, true)];
        foreach (var move in moves)
        {
            deal.SetScore(move.Score);
            deal.Move();
            // Read before time advances, because the celebration may be over after the 1.1 seconds
            // that the icon is given to appear.
            var plays = celebration.IsPlaying;
            deal.Host.Advance(1.1);
            Assert.Equal(move, (move.Score, plays, stats.Icon.IsShown));
            Assert.Equal(!move.IsBeaten, stats.Record.IsActive);
        }
    }

    [Fact]
    public void A_last_move_that_passes_a_record_is_celebrated_before_the_run_ends_with_all_input_locked()
    {
        using var deal = new SeenDeal(WithRecords(Records, Continuing(NearlyStuck)));
        var text = deal.Screen.View.NoMoreMoves;
        var celebration = deal.Host.Find<NHSBeatenAnimation>()!;
        var seen = new List<string>();
        // One point above the day's record, enough for a celebration on the very move that leaves
        // the deal stuck.
        deal.SetScore(301);
        // Without waiting for rest, so that the loop below sees the cards while they still move.
        deal.Move(rests: false);
        // The condition doubles as an observer: until the results are on top, it checks the lock
        // and notes what is playing.
        deal.Host.Until(() =>
        {
            if (deal.Top is WinScreenVcBase) return true;
            Assert.True(deal.Host.Get<InputLocker>().IsGamePlayInputLocked);
            seen.Add(deal.Table.AreCardsMoving ? "cards" : celebration.IsPlaying ? "record" : text.IsActive ? text.Text.Text : "");
            return false;
        });
        // Distinct keeps the first sight of each phase, so the list gives their order; moments in
        // which nothing plays are left out.
        Assert.Equal(["cards", "record", "No way forward"], seen.Where(what => what != "").Distinct());
        deal.Host.WaitFor<WinScreenVcBase>();
        Assert.Single(deal.Events, sent => sent.Name == "g_win_screen_shown");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_card_that_is_held_when_the_run_is_lost_goes_back_and_is_not_played(bool isLifted)
    {
        using var deal = new SeenDeal(Continuing(NearlyStuck));
        // Column 8 is the first tableau and 17 the last one before the stock.
        var (card, target) = (deal.Pixel(8), deal.Pixel(17));
        deal.Host.Press(card);
        deal.Host.Advance();
        deal.Host.Move(isLifted ? target : card);
        deal.Host.Advance();
        // The run is ended while the pointer is still down, either with the card pressed in place
        // or already dragged over its target.
        deal.Host.Do(deal.Host.Get<HintController>().InvokeNoMoreMovesStage);
        deal.Host.WaitFor<WinScreenVcBase>();
        deal.Host.Advance(2);

        // The pointer is let go only now, with the results open, and this late release must not
        // count as a move.
        deal.Host.Release(isLifted ? target : card);
        deal.Host.Advance();
        Assert.Empty(deal.Game.Moves);
    }

    [Fact]
    public void A_second_chance_is_offered_in_place_of_the_results_and_declining_leads_to_them()
    {
        // The offer belongs to a test group, which the option switches on for this deal.
        using var deal = new SeenDeal(Continuing(NearlyStuck), options: ["--ab", "ab_second_new=ab_second_new_on"]);
        deal.Move();
        deal.Host.WaitFor<SecondChancePopupVc>(1);
        deal.Host.Tap("second_chance_popup_results");
        deal.Host.WaitFor<WinScreenVcBase>();
    }

    [Fact]
    public void A_new_pass_never_parts_the_fade_in_from_its_fade_out()
    {
        using var deal = new SeenDeal(WithRecords(Records));
        var animations = ((GameScreenVc)deal.Screen).Animations;
        // Requested ahead of the move, so that the move's animations include the pair of fades.
        deal.Host.Do(() => animations.OnGsInter(deal.Host.Get<InterstitialPlacementGameWin>(), lockInput: true));
        deal.Move();
        var time = deal.Game.Stats.TimeInSeconds;
        Assert.True(animations.FadeOut.IsPlaying && deal.IsLocked);

        // A second move with a record to celebrate arrives while the screen is fading out. The new
        // pass has to keep the FadeIn that is still due, or the screen would stay dark and locked.
        deal.SetScore(350);
        deal.Move(rests: false);
        deal.Host.Until(() => animations.FadeIn.IsPlaying);
        // The clock of the deal stands from the fade-out until the fade-in.
        Assert.Equal(time, deal.Game.Stats.TimeInSeconds);
        deal.Host.Until(() => animations.Record!.IsPlaying);
        deal.Host.WaitFor<GameScreenVc>();
        // The HUD is fully visible again and nothing of the dark panel remains.
        Assert.Equal((1, 0), (deal.Hud.Get<Group>()!.Alpha, deal.Host.Find("Fade").Get<Panel>()!.Color.A));
        Assert.True(deal.Game.Stats.TimeInSeconds > time);
    }

    [Fact]
    public void A_hidden_hud_takes_no_escape_until_it_is_shown_again()
    {
        using var deal = new SeenDeal();
        var isHidden = false;
        deal.Host.Do(() => deal.Screen.HideUI(instant: false, () => isHidden = true));
        Assert.True(deal.IsLocked);
        // Waits for the lock to end too, so that it is the hidden HUD, not the lock, that stops
        // the Escape below.
        deal.Host.Until(() => isHidden && !deal.IsLocked, 1.2);
        deal.Host.Type(Key.Escape);
        deal.Host.Advance(1);
        Assert.False(deal.IsInMenu);

        deal.Host.Do(() => deal.Screen.ShowUI(instant: false, null));
        deal.Host.WaitFor<GameScreenVc>(0.6);
        deal.Host.Type(Key.Escape);
        deal.Host.WaitFor<MainScreenViewController>();
    }

    [Fact]
    public void The_button_to_the_results_appears_after_its_text()
    {
        using var deal = new SeenDeal(WithRecords(Records));
        var screen = (GameScreenVc)deal.Screen;
        deal.Host.Do(() =>
        {
            // AddAnimation just puts the request in line; ExecuteAnimations starts playing.
            screen.Animations.AddAnimation(screen.Animations.ToResults);
            screen.Animations.ExecuteAnimations();
        });
        // At 2.4 seconds the text still holds the lock and the button is missing; at 3.1 seconds
        // the button is there and input is free.
        deal.Host.Advance(2.4);
        Assert.Equal((true, false), (deal.IsLocked, deal.Hud.Bar.ToResults.IsActive));
        deal.Host.Advance(0.7);
        Assert.Equal((false, true, true), (deal.IsLocked, deal.Hud.Bar.ToResults.IsActive, screen.ToResultsButtonShown));
        Assert.Equal(["to_result"], deal.Sent("g_alert_display", "type"));
    }

    [Fact]
    public void In_its_test_group_that_button_ends_the_run()
    {
        using var deal = new SeenDeal(Continuing(NearlyStuck), options: ["--ab", "ab_winscreen_new=ab_winscreen_new_toresult"]);
        deal.Host.Do(deal.Host.Get<HintController>().InvokeNoMoreMovesStageDebug);
        deal.Host.Do(((GameScreenVc)deal.Screen).Animations.ExecuteAnimations);
        // The button may be shown before input is free, so both are awaited before the tap.
        deal.Host.Until(() => deal.Screen.ToResultsButtonShown && !deal.IsLocked);
        deal.Host.Tap("Bar/Results");
        deal.Host.WaitFor<WinScreenVcBase>();
        Assert.Equal(["to_result"], deal.Sent("g_screen_action", "action"));
    }

    [Fact]
    public void The_results_of_a_won_deal_wait_for_the_settings_to_close()
    {
        using var deal = new SeenDeal(Continuing(NearlyWon, GameMode.Random));
        deal.Move();
        deal.Move();
        // Opened while the cards of the won deal are still flying, so the results fall due behind
        // the settings.
        deal.Host.Tap("Hud/Settings");
        deal.Host.Until(() => !deal.Table.WinAnimation.IsPlaying);
        // One more second gives the results time to push in front, which they must not do.
        deal.Host.Advance(1);
        Assert.IsType<SettingsScreenVc>(deal.Top);
        deal.Host.Type(Key.Escape);
        deal.Host.WaitFor<WinScreenVc>();
    }

    [Fact]
    public void Switching_hands_during_the_celebration_lays_no_card_out_again()
    {
        using var deal = new SeenDeal(Continuing(NearlyWon));
        deal.Move();
        deal.Move();
        deal.Host.Tap("Hud/Settings");
        deal.Host.Until(() => !deal.Table.WinAnimation.IsPlaying);

        // Changing hands lays the table out anew, which must not bring back cards that the win has
        // already cleared away.
        deal.Host.Tap(deal.Host.Find("settings_left_hand").GetBelow<SettingsToggle>()!.Object);
        deal.Host.Advance(1);

        // Shows that the tap reached the switch; otherwise the empty field would prove nothing.
        Assert.True(deal.Host.Get<HandModeProvider>().IsLeftHand);
        Assert.Empty(deal.Table.Field.GetAllBelow<CardView>());
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(2, false)]
    [InlineData(3, true)]
    [InlineData(4, true)]
    public void After_wild_clicks_escapes_and_resizes_input_returns_and_results_open_once(int seed, bool onPhone)
    {
        // A fixed seed gives the same series of random numbers in every run, so a failure can be
        // repeated.
        var random = new Random(seed);
        using var deal = onPhone ? OnPhone(WithRecords(Records)) : new SeenDeal(WithRecords(Records));
        var host = deal.Host;
        for (var round = 0; round < 5; round++)
        {
            // Rounds 1 and 3 are won, rounds 0, 2 and 4 end stuck.
            var wins = round % 2 == 1;
            var mode = wins && !onPhone && round == 1 ? GameMode.Random : GameMode.HighScore;
            host.Do(() => Continuing(wins ? NearlyWon : NearlyStuck, mode)(host.Get<GamesManager>()));
            deal.WaitForDeal();
            var game = deal.Game;
            // Emptied for each round, as the count of results below is meant for this run alone.
            deal.Events.Clear();
            // Gives 299, 699, 1099, 1499 and 1899, from just below the day's record to far above
            // that of all time.
            deal.SetScore(299 + 400 * round);
            // A lost run ends with this move and a won one with the next. The last move does not
            // wait for rest, so the clicks fall into the celebration.
            deal.Move(rests: wins);
            if (wins) deal.Move(rests: false);

            // Stops early once another deal or the menu has taken over, since further clicks would
            // no longer meet this run.
            for (var i = 0; i < 60 && deal.Game == game && !deal.IsInMenu; i++) Fidget();
            // A stuck run must show its results exactly once; a won one may be left before they
            // appear, but must not show them twice.
            Assert.InRange(deal.Events.Count(sent => sent.Name == "g_win_screen_shown"), wins ? 0 : 1, 1);
            host.Advance(3);
            // Whatever was clicked, the screen on top must listen again, with no lock held and
            // nothing covering it.
            host.Until(() => deal.Top is { IsSubscribed: true } && !deal.IsLocked && !host.IsCovered());
        }

        // One time in eight each it resizes, types Escape or taps near the corner; the other five
        // in eight it taps a random place. The pause stays below a quarter of a second, so 60
        // calls cover less than 15 seconds of pauses.
        void Fidget()
        {
            // Read anew on each call, because an earlier one may have resized the window.
            var size = host.PixelSize;
            switch (random.Next(8))
            {
                case 0:
                    host.Resize(random.Next(400, 1400), random.Next(380, 1000));
                    break;
                case 1:
                    host.Type(Key.Escape);
                    host.Restore();
                    break;
                case 2:
                    host.Tap(new Vector2(size.X - 30, size.Y - 30));
                    break;
                default:
                    host.Tap(size * new Vector2(random.NextSingle(), random.NextSingle()));
                    break;
            }
            host.Advance(random.NextDouble() * 0.25);
        }
    }
}
