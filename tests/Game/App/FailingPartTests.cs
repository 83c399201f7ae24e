/*
 * Hangs throwing listeners on the events of a running game and checks that play, saving and
 * progress go on. Each entry of Faults subscribes one such listener, and the theory runs the same
 * daily deal and high-score run for every entry. It then restarts from a copy of the player's
 * data, to see that the results were stored as well. A second test makes the handover of an event
 * reward fail.
 */
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.LiveOps;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Tests.DailyPlayer;

namespace Corvane.Tests;

/// <summary>A part that fails while the game runs costs only itself.</summary>
public sealed class FailingPartTests
{
    /// <summary>Listeners that throw, each among those of the game's own parts.</summary>
    static readonly Dictionary<string, Action<HeadlessHost>> Faults = new()
    {
        ["opened"] = host => host.Get<DealReports>().Opened += _ => Fail(),
        ["won"] = host => host.Get<DealReports>().Won += _ => Fail(),
        ["saved"] = host => host.Get<GameSaveProvider>().GameSaved += _ => Fail(),
        ["deal"] = host => host.Get<GamesManager>().OnManagedGameChange += _ => Fail(),
        ["state"] = host => host.Get<GamesManager>().OnManagedGameChange += game => game.OnGameStateChanged += state =>
        {
            // The listener lets the Prepare state pass and throws on every other one.
            if (state != GameState.Prepare) Fail();
        },
        ["moves"] = host => host.Get<DealReports>().Opened += _ => host.Get<CoreGameController>().MoveExecutor.OnMovesChanged += Fail,
        ["move count"] = host => host.Get<DealReports>().Opened += _ => host.Get<CoreGameController>().MoveExecutor.OnMovesCountChanged += _ => Fail(),
        ["score"] = host => host.Get<DealReports>().Opened += _ => host.Get<IScoreProvider>().OnTotalScoreChanged += _ => Fail(),
        ["seconds"] = host => host.Get<DealReports>().Opened += _ => host.Get<CoreGameController>().OnSecondsChanged += _ => Fail(),
        ["session"] = host => host.Get<LumoAppController>().SessionStateChanged += _ => Fail(),
        ["attempts"] = host => host.Get<NewLevelAttemptsProvider>().Increased += _ => Fail(),
        ["window opened"] = _ => WindowsManager.OpenWindowStatic += (_, _) => Fail(),
        ["window closed"] = _ => WindowsManager.WindowClosedStatic += (_, _) => Fail(),
    };

    /// <summary>
    /// Each key of Faults becomes a case of the theory, so a new entry there is tested without
    /// further changes.
    /// </summary>
    public static TheoryData<string> Places => [.. Faults.Keys];

    [Theory]
    [MemberData(nameof(Places))]
    public void A_day_and_a_run_are_played_and_kept_though_a_listener_throws(string place)
    {
        // The fault is hooked up as the host starts, before anything is played. Entries about
        // moves, score or seconds wait for Opened, and then subscribe to the deal's controller or
        // score provider.
        using var player = new DailyPlayer(start: host => Faults[place](host));
        var host = player.Host;
        host.Expect("out of order");
        player.LeaveTwoMoves(March(14));
        host.Tap("DailyBanner");
        host.WaitForDeal();
        player.Move();
        host.Type(Key.Escape);
        host.WaitFor<MainScreenViewController>();
        host.Tap("DailyBanner");
        host.WaitForDeal();
        // One move is made before the visit to the main menu and one after it, so the win depends
        // on the deal going on where it was left.
        player.Move();
        host.WaitFor<DailyWInScreenVc>();

        host.Do(() => host.Get<GamesManager>().StartNewHighScoreGame("test"));
        host.WaitForDeal();
        host.Do(host.Get<DealFlow>().ForceWin);
        host.Until(() => host.Get<HighScoreProvider>().CurrentStage == 2);

        using var copy = new TempFolder();
        // The preferences are written out first, because the restarted game lives on what has been
        // stored.
        host.Do(host.Stage.Preferences.Save);
        using var restarted = player.Kill(copy);
        Assert.Contains("Solved", restarted.BannerTexts);
        // The run must still be at stage 2 after the restart, which itself counts as the second
        // session.
        Assert.Equal((2, 2), (restarted.Host.Get<HighScoreProvider>().CurrentStage, restarted.Host.Get<SessionCounter>().Session));
        Assert.Contains("out of order", $"{host.SentEvents("crash_report").First()["message"]}");
    }

    [Fact]
    public void An_event_goes_on_though_its_reward_cannot_be_handed_over()
    {
        using var game = new EventGame().Start();
        game.Host.Expect("out of order");
        game.Events.ApplyReward += (_, _) => Fail();
        game.Host.Await(() => game.Event.IsInitialized);
        game.WinLevels(5);
        // The one reward still waits to be visited although its listener threw, and the fifth
        // level shows that the event went on after it.
        Assert.Equal((1, 5), (game.Event.Progress.NotVisitedReward?.Count, game.Events.GetLevelsCount(LiveOpsLevelState.Complete)));
    }

    /// <summary>
    /// The tests look for this same text in Expect and in the crash report, so it must change in
    /// all of them together.
    /// </summary>
    static void Fail() => throw new InvalidOperationException("out of order");
}
