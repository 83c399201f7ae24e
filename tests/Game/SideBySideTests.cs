/*
 * Plays fifty games in parallel, each with its own host and window width, to show that no state
 * leaks between them. Every game deals from its stock and checks its own card count.
 */
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.Tests;

public class SideBySideTests
{
    [Fact]
    public void Fifty_games_in_one_process_know_nothing_of_each_other() => Parallel.For(0, 50, number =>
    {
        using var host = new HeadlessHost(900 + number * 10, 700, QuickStart.InRun);
        host.Until(() => host.Find<GameController>() is { AreCardsMoving: false } && Game().State == GameState.Start);
        var table = host.Find<GameController>()!;
        var stock = host.Do(() => Game().ColumnProvider.GetColumns(ColumnType.Waste)[0]);
        Assert.Equal(50, stock.CardsCount);

        // Neighbouring games deal a different number of times, so shared state would show. Each
        // deal takes ten cards: game 7 deals three times and keeps 20.
        var deals = number % 4;
        for (var i = 0; i < deals; i++)
        {
            host.Tap(host.Do(() => table.Camera.Camera.ToScreen(table.GetColumnView(stock).Object.Position)));
            host.Until(() => !table.AreCardsMoving);
        }
        Assert.Equal(50 - 10 * deals, stock.CardsCount);

        CorvaneGame Game() => host.Get<GamesManager>().Game!;
    });
}
