/*
 * Measures the cabinet in a game that is driven like a player's, by clicks, wheel, drags and
 * resizing. The stored months must be there before the menu starts, and the menu must be up before
 * the first click. The local Open serves both openings, so that a first and a later one can be
 * compared.
 */
using System.Numerics;
using Corvane.Game.Menus;
using Corvane.Workshop.Play;

namespace Corvane.Workshop.Bench;

/// <summary>Opens a cabinet with twenty years of cups and scrolls through it.</summary>
static class CabinetBench
{
    public static void Run(TextWriter output)
    {
        using var game = new TimedGame(output, stage =>
        {
            CalendarBench.StoreYearsOfPlay(months: 240);
            QuickStart.AtMenu(stage);
        });
        var host = game.Host;
        var size = host.PixelSize;
        var middle = size / 2;
        game.WaitFor<MainScreenViewController>(seconds: 1.5);
        game.Measure("first opening", Open);
        game.Measure("down by the wheel", () => game.Repeat(60, () => game.Wheel(middle, -1), pause: 0.03));
        game.Measure("up by dragging", () => game.Repeat(6, () => game.Drag(middle, new Vector2(0, -300), steps: 20), pause: 0.1));
        // The same 300 as above in 4 steps instead of 20, so each step moves 75 rather than 15.
        game.Measure("down by flinging", () => game.Repeat(6, () => game.Drag(middle, new Vector2(0, 300), steps: 4), pause: 0.5));
        game.Measure("while the window is resized", () =>
        {
            // Narrows the window by 20 at a time while it is wider than 500, and turns the wheel
            // at each width's own middle.
            for (var width = (int)size.X; width > 500; width -= 20)
            {
                host.Resize(width, (int)size.Y);
                game.Wheel(new(width / 2, middle.Y), 1);
            }
            // The second opening is measured at the same size as the first.
            host.Resize((int)size.X, (int)size.Y);
        });
        // Leaves the cabinet, so that Open can click the cup in the menu again.
        game.Escape();
        game.Run(1);
        game.Measure("second opening", Open);
        game.PrintTotal();

        void Open()
        {
            game.Click("cup");
            game.Run(1.5);
        }
    }
}
