using System.Text.Json.Nodes;
using Corvane.Game.Session;
using Corvane.LiveOps;
using Corvane.Ui;
using Corvane.Workshop.Play;

namespace Corvane.Tests;

/// <summary>A player with a stage won in both kinds of event, a daily deal, an event level given up, a lost run, and another left half-way.</summary>
public sealed class RichPlayer : IDisposable
{
    static readonly TimeSpan Week = TimeSpan.FromDays(7);

    public RichPlayer()
    {
        var player = new MousePlayer(Game);
        Game.Start();
        player.PlayTutorial();
        player.PlayEventStage<PostcardScreenVc>(1);
        Game.Start(Week);
        player.ConfirmEventEnd("");
        player.PlayDailyDeal(1);
        player.PlayEventStage<LiveOpsMapScreenVc>(1);
        player.PlayRun();

        player.OpenEvent();
        Game.Host.Tap(Game.Host.WaitFor<LiveOpsMapScreenVc>().MapController.Levels[4].Object);
        player.WaitForCards();
        Game.Host.Do(() => Game.Get<DealFlow>().StartNewGame("test"));
        Game.Host.WaitFor<LiveOpsMapScreenVc>();
        Game.Host.Do(() => Game.Get<GamesManager>().StartNewHighScoreGame("test"));
        player.WaitForCards();
        for (var move = 0; move < 3; move++)
        {
            Game.Host.FollowAdvice();
            Game.Host.Advance(1);
        }
        Game.Host.Do(() => Game.Get<ThemeManager>().Theme = 1);
        Game.Start();
        Game.Host.Advance(2);
    }

    public InstalledGame Game { get; } = new(MousePlayer.FirstEvening - Week);

    /// <summary>The stored texts in a player's folder, by their keys.</summary>
    public static Dictionary<string, string> ReadPreferences(string folder) =>
        JsonNode.Parse(File.ReadAllText(Path.Combine(folder, "preferences.json")))!.AsObject().ToDictionary(entry => entry.Key, entry => $"{entry.Value}");

    public void Dispose() => Game.Dispose();
}
