using Corvane.DailyChallenges;
using Corvane.Game.Adapters;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.Tests;

/// <summary>The whole game at its main screen, on 14 March 2026 unless another date is set, for a player who knows the calendar.</summary>
sealed class DailyPlayer : IDisposable
{
    /// <param name="prepare">Runs before the game starts.</param>
    /// <param name="userFolder">The folder of an earlier run.</param>
    /// <param name="start">Runs when the services are there and the modules haven't started yet.</param>
    public DailyPlayer(Action<HeadlessHost>? prepare = null, string? userFolder = null, Action<HeadlessHost>? start = null)
    {
        Host = new(1280, 800, userFolder: userFolder);
        Host.Do(() => prepare?.Invoke(Host));
        Host.Do(() =>
        {
            var root = CorvaneApp.Create(Host.Stage, new PluginAnalytics());
            start?.Invoke(Host);
            QuickStart.AtMenu(root);
        });
        Host.WaitFor<MainScreenViewController>();
        Host.Do(() => Module.Progress.IsTutorialShown = true);
    }

    public HeadlessHost Host { get; }

    public DailyChallengeController Module => Host.Get<CorvaneDailyChallengesManager>().DailyChallengeController;

    public DailyChallengeCalendarMonthBehaviour Page => Host.Find<CalendarCard>()!.PresentPage!;

    public DateTime Selected => Page.SelectedDay!.Data.Date;

    public string[] BannerTexts => TextsOf(Host.Find("DailyBanner"));

    public static DateTime March(int day) => new(2026, 3, day);

    public static string[] TextsOf(SceneObject shown) => [.. shown.GetAllBelow<Caption>().Select(caption => caption.Text)];

    public void SetNow(DateTime now) => Host.SetNow(new(now, TimeSpan.Zero));

    /// <summary>Stores days as solved long ago, so that no star is waiting to fly.</summary>
    public void Solve(DateTime first, int count = 1) => Host.Do(() =>
    {
        for (var day = 0; day < count; day++) Module.Progress.UpdateProgressForDay(first.AddDays(day), 1);
        Module.Calendar.ResetSelectedMonthForBanner();
    });

    public DailyChallengeCalendarWindow OpenCalendar()
    {
        Host.Tap("Tabs/DailyChallenge");
        return Host.WaitFor<DailyChallengeCalendarWindow>();
    }

    /// <summary>Leaves a saved deal of a day in which each of two moves sends a run home.</summary>
    public void LeaveTwoMoves(DateTime day) => Host.Do(() =>
    {
        var save = WholeGame.GetSave(GameMode.DailyChallenge, "KS QS JS TS 9S 8S 7S 6S 5S 4S 3S 2S", "AS", "KS QS JS TS 9S 8S 7S 6S 5S 4S 3S 2S", "AS");
        save.SaveKey = GameSaveKeyProvider.GetDailySaveKey(day);
        Host.Get<GameSaveProvider>().SetSave(save);
    });

    /// <summary>Makes the move that the hints advise, and lets the cards come to rest.</summary>
    public void Move()
    {
        Host.Do(() => Host.Find<GameController>()!.CardsMover.ApplyMove(Host.Get<IHintProvider>().GetHint().Hints[0].Move));
        Host.Advance(2);
    }

    /// <summary>Returns the values of each analytics event of a name, as "key=value key=value".</summary>
    public string[] Events(string name) => [.. Host.SentEvents(name).Select(values => string.Join(' ', values.Select(value => $"{value.Key}={value.Value}")))];

    /// <summary>Starts the game on what the disk holds at this moment, as if the program had been killed.</summary>
    public DailyPlayer Kill(TempFolder copy)
    {
        File.Copy(Path.Combine(Host.UserFolder, "preferences.json"), copy.File("preferences.json"));
        return new(host => host.SetNow(Host.Now), copy.Path);
    }

    public void Dispose() => Host.Dispose();
}
