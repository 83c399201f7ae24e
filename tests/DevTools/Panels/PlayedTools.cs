using Corvane.DevTools;
using Corvane.Game.Engine;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Tournaments;

namespace Corvane.Tests;

/// <summary>The developer tools over the whole game, used with the mouse.</summary>
sealed class PlayedTools : IDisposable
{
    /// <summary>Starts in a new run, unless <paramref name="start"/> asks for something else.</summary>
    public PlayedTools(Action<GamesManager>? start = null, TournamentsServerLink? tournaments = null, int height = 800, params string[] options)
    {
        Host = new(1280, height);
        Host.Device.Options = StartOptions.Parse(options);
        Host.Do(() => QuickStart.With(DevToolsApp.Create(Host.Stage, tournaments), start ?? (games => games.StartNewHighScoreGame("test"))));
        Host.Advance(1);
        if (Game != null) WaitForDeal();
    }

    public HeadlessHost Host { get; }

    public CorvaneGame Game => Host.Get<GamesManager>().Game!;

    public static PlayedTools AtMenu() => new(_ => CorvaneSceneManager.LoadScene(CorvaneSceneManager.MenuScene));

    /// <summary>Waits until the deal that was started last lies on the table.</summary>
    public void WaitForDeal()
    {
        Host.Until(() => Host.Get<CoreGameController>()?.Game == Game && Game.State != GameState.Prepare && !Host.Get<GameController>().AreCardsMoving);
        Host.WaitFor<GameScreen>();
    }

    public void Click(params string[] paths)
    {
        foreach (var path in paths)
        {
            Host.Tap(path);
            Host.Advance(0.1);
        }
    }

    public void Write(string field, string text)
    {
        Click(field);
        Host.Type(text);
        Host.Type(Key.Enter);
        Host.Advance();
    }

    /// <summary>The texts that can be seen below an object.</summary>
    public List<string> Texts(string path) => Host.Find(path).GetAllBelow<Caption>().ConvertAll(caption => caption.Text);

    public void DealFromStock()
    {
        var table = Host.Get<GameController>();
        Host.Do(() => table.CardsMover.ApplyMove(table.Stock!.Column.GetMove(null)!));
        Host.Until(() => !table.AreCardsMoving);
    }

    public void Dispose() => Host.Dispose();
}
