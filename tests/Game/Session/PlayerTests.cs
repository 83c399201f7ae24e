/*
 * Checks what is kept for the player between starts: hints, the chosen day, the tutorial and the
 * installed version. The hint test passes the test class itself as the reward service; it holds
 * back the callback, so the test can look at the state while a reward is pending. Survival is
 * checked by building a second provider over the same store.
 */
using Corvane.Core;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Ui;

namespace Corvane.Tests;

public sealed class PlayerTests : IRewards, IDisposable
{
    readonly WholeGame game = new();
    /// <summary>
    /// Set by GetReward and called by the test. It is null until hints have been asked for.
    /// </summary>
    Action<int>? grant;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The remote value replaces the granted amount, so 4 granted with "7" set gives 7. A remote
    /// "0" is reported and the 4 stands, and a grant of 0 gives nothing, whatever the setting.
    /// </summary>
    [Theory]
    [InlineData(null, 4, 4, null)]
    [InlineData("7", 4, 7, null)]
    [InlineData("0", 4, 4, "hint reward <= 0 value = 0")]
    [InlineData("7", 0, 0, null)]
    public void Hints_run_out_and_can_be_had_again(string? remote, int granted, int expected, string? error)
    {
        using var folder = new TempFolder();
        File.WriteAllText(folder.File("remote.json"), remote == null ? "{}" : $$"""{ "hints_reward": "{{remote}}" }""");
        using var other = new WholeGame(options: new() { RemoteFile = folder.File("remote.json") });
        other.Host.Do(() =>
        {
            var locker = other.Get<InputLocker>();
            var hints = new HintCountProvider(other.Get<IDataProvider>(), other.Get<ConfigWrapper>(), this, locker) { Count = 1 };
            var heard = new List<int>();
            hints.CountChanged += heard.Add;
            // Setting the count to what it already is must raise no event; otherwise a 1 would
            // stand first in heard.
            hints.Count = 1;
            Assert.Equal((true, false), (hints.Use(), hints.Use()));

            var done = 0;
            hints.GetMore(deal: null, () => done++);
            // Input stays locked from the request until the callback, and done may not run before
            // it.
            Assert.Equal((true, 0), (locker.IsGamePlayInputLocked, done));
            grant!(granted);
            Assert.Equal((false, 1, expected), (locker.IsGamePlayInputLocked, done, hints.Count));
            // With nothing granted the count stays 0, so no second change is heard.
            Assert.Equal(expected == 0 ? [0] : [0, expected], heard);
            Assert.Equal(expected, new HintCountProvider(other.Get<IDataProvider>(), other.Get<ConfigWrapper>(), this, locker).Count);
        });
        Assert.Equal(error, other.Events.Select(sent => sent.Values["error_message"]).SingleOrDefault());
    }

    [Fact]
    public void Choices_and_counts_outlive_the_program()
    {
        game.Host.Do(() =>
        {
            var store = game.Get<IDataProvider>();
            new DailyGameProvider(store).LastSelectedDate = new DateTime(2026, 3, 5);
            Assert.Equal(new DateTime(2026, 3, 5), new DailyGameProvider(store).LastSelectedDate);

            var told = 0;
            var tutorial = new TutorialProvider(store);
            tutorial.TutorialCompleted += () => told++;
            tutorial.StartTutorial(startedFromSettings: true);
            tutorial.FinishTutorial();
            // Finishing twice must tell listeners once.
            tutorial.FinishTutorial();
            Assert.Equal((true, false, 1, true), (tutorial.IsTutorialCompleted, tutorial.StartedFromSettings, told, new TutorialProvider(store).IsTutorialCompleted));

            // With the key gone, the next AppVersion counts as the first start and records its own
            // version. Later versions leave that record alone, so 1.3.0 still finds 1.2.0 as
            // installed.
            store.Delete<string>("installed_version");
            Assert.Equal(new Version(1, 2, 0), new AppVersion(store, "1.2.0").InstalledVersion);
            Assert.Equal((new Version(1, 2, 0), new Version(1, 3, 0)), (new AppVersion(store, "1.3.0").InstalledVersion, new AppVersion(store, "1.3.0").CurrentVersion));
        });
    }

    void IRewards.GetReward(string rewardKey, Action<int> onDone)
    {
        Assert.Equal("game_hint", rewardKey);
        grant = onDone;
    }
}
