/*
 * Plays the leaderboard screen of a tournament inside the whole game, with a server that answers
 * in the same process. The constructor brings the player through calibration and one game of 3
 * points, and each test then opens the screen, reports more scores and lets time pass. The flight
 * of the player's own row is judged by OwnPose, which joins the row's place in the list with the
 * number on it, and AssertInOrder checks the list at rest. Other tests look at odd replies, the
 * language, the countdown and the windows that replace this screen.
 */
using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Tournaments;
using Corvane.Ui;

namespace Corvane.Tests;

public sealed class LeaderboardScreenTests : IDisposable
{
    const float RowHeight = LeaderboardPlayerEntryView.Height;

    readonly PlayedTournament game = new();

    /// <summary>
    /// xUnit makes a new instance for each test, so scores and ranks seen in one don't reach
    /// another.
    /// </summary>
    public LeaderboardScreenTests() => game.Place(3);

    HeadlessHost Host => game.Host;

    /// <summary>
    /// Single throws unless exactly one row is highlighted, so this also checks that the player is
    /// marked once.
    /// </summary>
    LeaderboardPlayerEntryView Own => game.List.Rows.Single(row => row.Highlighter.Active);

    /// <summary>The place of the player's row in the list, counted in rows from 0, and the number on it.</summary>
    (float Place, string Rank) OwnPose => (-Own.Object.Y / RowHeight - 0.5f, Own.Rank.Text);

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_player_s_row_flies_from_the_rank_last_seen_to_the_new_one(bool whileOpen)
    {
        game.OpenLeaderboards();
        if (!whileOpen) game.Close<TournamentsLeaderboardsScreenController>();
        game.Finish(30_000);
        if (!whileOpen) Host.Do(game.Wrapper.OpenCurrentTournament);

        Host.Advance(0.4);
        // The row still rests at the old rank. Its middle is 20.5 rows down, which OwnPose turns
        // into place 20, the last of 21.
        Assert.Equal((20, "21"), OwnPose);
        Host.Tap("Best game");
        Host.Advance(0.6);
        Assert.InRange(OwnPose.Place, 1, 19);
        // The list has to follow the flight, so that the row remains in view.
        Assert.True(game.List.Object.Bounds.Contains(Own.Object.BoundsIn(game.List.Object).Center));
        Host.Advance(0.6);
        Assert.Equal((0, "1"), OwnPose);
        Host.Until(() => !game.List.IsAnimating);
        Assert.True(game.List.Sparks.IsPlaying);
        // This is the sum of 3 and 30,000. The best game alone would be 30,000, so the tap during
        // the flight has not changed the tab.
        Assert.Equal("30,003", Own.Score.Text);
        AssertInOrder();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Resizing_or_leaving_ends_the_flight(bool resizes)
    {
        game.OpenLeaderboards();
        game.Finish(30_000);
        Host.Advance(0.8);
        // The device must not turn the screen during a flight, and the end of the flight must
        // allow it again, however it ends.
        Assert.False(Host.Get<OrientationProvider>().OrientationChangeAllowed);
        if (resizes) Host.Resize(700, 1000);
        else game.Close<TournamentsLeaderboardsScreenController>();
        if (!resizes) Host.Do(game.Wrapper.OpenCurrentTournament);
        Host.Advance(0.1);
        Assert.False(game.List.IsAnimating);
        Assert.True(Host.Get<OrientationProvider>().OrientationChangeAllowed);
        // After 0.9 seconds an undisturbed flight would still be under way, so the final place and
        // the scroll position at the top come from breaking it off.
        Assert.Equal(((0, "1"), 0), (OwnPose, game.List.Scroll.Content.Y));
        AssertInOrder();
    }

    [Fact]
    public void An_update_during_a_flight_waits_for_its_end_and_marks_the_other_tab()
    {
        game.OpenLeaderboards();
        // Both tabs are visited so that both ranks count as seen. Total score comes last and stays
        // open.
        foreach (var tab in (string[])["Best game", "Total score"])
        {
            Host.Tap(tab);
            Host.Until(() => !game.List.IsAnimating);
        }
        game.Finish(3000);
        // Must be read before the next game changes it. Ranks count from 0 here and from 1 on the
        // row.
        var between = game.Tournament.GetPlayerRank(0);
        game.Finish(30_000);
        // The first flight has to reach its own goal, although the second result arrives
        // meanwhile.
        Host.Until(() => OwnPose == (between, $"{between + 1}"));
        Host.Until(() => OwnPose == (0, "1"));
        // The open tab has shown the change itself, so only the other one is marked.
        Assert.Equal([false, true], Host.Do(() => Host.Stage.Scenes.FindAll<SegmentedControlsItem>()).Select(tab => tab.CounterText.IsActive));
        Assert.Contains("tournaments_screen tr_screen_best_tab main_screen", game.Events);
    }

    [Fact]
    public void A_single_leaderboard_has_no_tabs_and_its_names_are_plain_text_on_one_line()
    {
        // Set before the next game is reported, so that the reply to it already brings the edited
        // board.
        game.Spoil = PlayedTournament.Editing(game.Tournament.Id, body =>
        {
            var boards = body["leaderboards"]!.AsArray();
            boards.RemoveAt(1);
            var rows = boards[0]!["data"]!.AsArray();
            rows[0]!["u"] = "<size=900%>{0}\nBig";
            rows[1]!["u"] = null;
            rows[^1]!["u"] = new string('W', 5000);
        });
        game.Finish(4);
        game.OpenLeaderboards();
        Assert.Null(Host.Find<SegmentedControls>());
        Assert.Contains("tournaments_screen tr_screen main_screen", game.Events);

        Host.Do(() =>
        {
            var marked = game.List.Rows[0].Username;
            // The markup stays visible as text, and the line break becomes a space.
            Assert.Equal("<size=900%>{0} Big", marked.Text);
            // If the size tag were obeyed, the text would be far higher than one line.
            Assert.InRange(marked.PreferredHeight, 10, 30);
            var row = Own.Object;
            Assert.Single(Own.Username.Lines);
            // The player's own name is the one with 5000 letters. It has to give way, while the
            // label beside it keeps its full width.
            Assert.Equal(Own.You.PreferredWidth, Own.You.Object.Width, 0.01);
            Assert.True(Own.Username.Object.BoundsIn(row).Max.X <= Own.You.Object.BoundsIn(row).Min.X);
            Assert.True(Own.You.Object.BoundsIn(row).Max.X <= Own.Score.Object.BoundsIn(row).Min.X);
        });
    }

    [Fact]
    public void A_special_icon_stands_between_a_long_name_and_the_score()
    {
        game.OpenLeaderboards();
        var row = Host.Do(() => LeaderboardPlayerEntryView.Build(game.List.Object.AddChild("Row"), specialIcon: "clock"));

        Host.Do(() => row.ConfigureEntryView(new(new string('W', 100), p: false, v: 5, t: 0)));
        Host.Advance();

        // The middle of the icon must lie between the right edge of the name and the left edge of
        // the score, even with a name of 100 wide letters.
        Host.Do(() => Assert.InRange(
            row.Object.GetBelow<Image>()!.Object.BoundsIn(row.Object).Center.X,
            row.Username.Object.BoundsIn(row.Object).Max.X,
            row.Score.Object.BoundsIn(row.Object).Min.X));
    }

    [Fact]
    public void The_screen_follows_the_language_and_counts_down_only_while_it_is_seen()
    {
        game.OpenLeaderboards();
        var time = Host.Find<TournamentsLeaderboardsScreenView>()!.Timer.Get<Caption>()!;
        Host.Do(() => Host.Get<ILocalizationController>().SetLanguage("de"));
        Host.Until(() => time.Text == "Endet in 5\u00A0Min. 50\u00A0Sek.");
        Host.Find("Gesamtpunkte");

        game.Close<TournamentsLeaderboardsScreenController>();
        var last = time.Text;
        Host.Advance(3);
        // A countdown still running would have changed the text within three seconds.
        Assert.Equal(last, time.Text);
    }

    [Fact]
    public void The_result_takes_the_place_of_an_open_popup_and_leads_back_to_the_main_screen()
    {
        game.OpenLeaderboards();
        Host.Tap("info");
        var tutorial = Host.WaitFor<TournamentsTutorialPopUpVc>();
        game.PassTheEnd();
        Host.WaitFor<TournamentsNextTimePopUpVc>();
        Assert.False(tutorial.Object.IsActive);
        Host.Tap("tournaments_ok");
        Host.WaitFor<MainScreenViewController>();
        Assert.Null(game.Wrapper.WindowsManager.GetTop());
        // Nobody closed the leaderboards by hand, yet their closing is reported, with the tab that
        // was open.
        Assert.Contains("tournaments_screen_action close tr_screen_sum_tab", game.Events);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_screen_goes_with_the_menu_and_a_result_over_it_counts_as_seen(bool hasEnded)
    {
        // Kept from before, since Tournament returns whichever tournament is current when it is
        // asked.
        var id = game.Tournament.Id;
        game.OpenLeaderboards();
        if (hasEnded)
        {
            game.PassTheEnd();
            Host.WaitFor<TournamentsNextTimePopUpVc>();
        }

        Host.Do(() => Host.Get<GamesManager>().StartNewRandom("test"));
        Host.WaitForDeal();

        Assert.Null(game.Wrapper.WindowsManager.GetTop());
        // A result that was on the screen counts as seen, so another tournament has taken over.
        // Without an end, the same one goes on.
        Assert.Equal(hasEnded, game.Tournament.Id != id);
    }

    void AssertInOrder()
    {
        Assert.True(game.List.Scroll.Enabled);
        // Y grows upwards, so descending order reads the rows from top to bottom, and their
        // numbers must run from 1 to 21 without a gap.
        Assert.Equal(Enumerable.Range(1, 21).Select(rank => $"{rank}"), game.List.Rows.OrderByDescending(row => row.Object.Y).Select(row => row.Rank.Text));
    }
}
