using System.Numerics;
using Corvane.Game.Menus;
using Corvane.Workshop.Play;

namespace Corvane.Workshop.Bench;

/// <summary>Opens a cabinet with twenty years of cups and scrolls through it. Run it by itself, as <see cref="CalendarBench"/>.</summary>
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
        var middle = host.PixelSize / 2;
        game.RunUntil(() => host.Stage.Scenes.Find<MainScreenViewController>() is { IsSubscribed: true });
        game.Run(1.5);
        game.Measure("first opening", Open);
        game.Measure("down by the wheel", () => Repeat(60, () => game.Wheel(middle, -1), pause: 0.03));
        game.Measure("up by dragging", () => Repeat(6, () => game.Drag(middle, new Vector2(0, -300), steps: 20), pause: 0.1));
        game.Measure("down by flinging", () => Repeat(6, () => game.Drag(middle, new Vector2(0, 300), steps: 4), pause: 0.5));
        game.Measure("while the window is resized", () =>
        {
            for (var width = 1280; width > 500; width -= 10)
            {
                host.Resize(width, 800);
                game.Wheel(new(width / 2, middle.Y), 1);
            }
            host.Resize(1280, 800);
        });
        game.Escape();
        game.Run(1);
        game.Measure("second opening", Open);

        void Open()
        {
            game.Click("cup");
            game.Run(1.5);
        }

        void Repeat(int count, Action scroll, double pause)
        {
            for (var step = 0; step < count; step++)
            {
                scroll();
                game.Run(pause);
            }
        }
    }
}
