/*
 * Measures a real deal on a headless host in two phases of one session. First the table rests, and
 * the frames drawn and the frames that allocate are counted; then a run of 13 cards is held and
 * moved, and each frame is timed. The run is laid before both phases, so the resting table already
 * shows it. The limits are only printed beside the results, and nothing fails when they are
 * exceeded.
 */
using System.Diagnostics;
using System.Numerics;
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Workshop.Play;
using SkiaSharp;

namespace Corvane.Workshop.Bench;

/// <summary>What the real table costs: while nobody touches it, and while a whole run is dragged over it.</summary>
static class TableBench
{
    const int Width = 1920, Height = 1080, Frames = 300;

    public static void Run(TextWriter output)
    {
        using var host = new HeadlessHost(Width, Height, QuickStart.InRun);
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
        host.Canvas = surface.Canvas;
        GameController? table = null;
        // The condition also fills the variable, frame by frame, until a controller exists and its
        // cards lie still.
        host.Until(() => (table = host.Stage.Scenes.Find<GameController>()) is { AreCardsMoving: false });
        var run = host.Do(() => LayRun(ProjectContext.Require<GamesManager>().Game!, table!));
        host.Advance(3);

        // The clock of the deal ticks once a second, and every few seconds it is saved; all other frames should cost nothing.
        var (drawn, idle, before) = (host.FramesDrawn, 0, 0L);
        for (var frame = 0; frame < Frames; frame++)
        {
            // This counter sees only allocations of the calling thread; work on other threads
            // doesn't show.
            before = GC.GetAllocatedBytesForCurrentThread();
            host.Advance();
            idle += GC.GetAllocatedBytesForCurrentThread() == before ? 1 : 0;
        }
        // 300 frames at 60 a second are 5 seconds, so the printed limits are 6 frames drawn and 8
        // that allocate.
        var seconds = Frames / 60;
        output.WriteLine($"at rest for {seconds} seconds: {host.FramesDrawn - drawn} frames drawn, {Frames - idle} of {Frames} allocate anything; at most {seconds + 1} and {seconds + 3}, for the clock and a save");

        // A point just inside the top edge of the king, so that the press takes hold of the first
        // card and with it the whole run.
        var start = host.Do(() => table!.Camera.Camera.ToScreen(run.Object.Position + new Vector2(0, CardView.Size.Y / 2 - 0.2f)));
        host.Press(start);
        host.Advance();
        var (times, bytes) = (new double[Frames], 0L);
        // The 300 frames below zero are dragged but not recorded, so compiling and first paintings
        // stay out of the times. From zero on, the frame is also the index into them.
        for (var frame = -Frames; frame < Frames; frame++)
        {
            host.Move(start + new Vector2(400 + 300 * MathF.Sin(frame * 0.05f), -60 + 50 * MathF.Cos(frame * 0.05f)));
            before = GC.GetAllocatedBytesForCurrentThread();
            var begun = Stopwatch.GetTimestamp();
            host.Advance();
            if (frame < 0) continue;
            times[frame] = Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
            bytes += GC.GetAllocatedBytesForCurrentThread() - before;
        }
        // Sorted upwards, index 150 is the median, and 300 * 99 / 100 = 297 leaves two slower
        // frames out.
        Array.Sort(times);
        output.WriteLine($"dragging a run of 13 at {Width} x {Height}: median {times[Frames / 2]:0.0} ms, 99 of 100 frames within {times[Frames * 99 / 100]:0.0} ms, "
            + $"{bytes / Frames} bytes per frame; a frame has 16.7 ms");
    }

    /// <summary>Puts a whole run onto the first pile, and answers the view of its king.</summary>
    static CardView LayRun(CorvaneGame game, GameController table)
    {
        var columns = game.ColumnProvider.GetColumns();
        // Takes the first card of each rank from all piles, king first. The list has to be
        // complete before the loop, which removes cards from the same piles.
        var run = columns.SelectMany(column => column.Cards).DistinctBy(card => card.Rank).OrderByDescending(card => card.Rank).ToList();
        foreach (var card in run)
        {
            columns[card.ParentId].Remove(card);
            card.IsOpened = true;
        }
        game.ColumnProvider.GetColumns(ColumnType.Tableau)[0].AddRange(run);
        // The views follow only after the model is changed: first their places, then their faces.
        table.CardsMover.PutAll();
        run.ForEach(card => table.GetCardView(card).UpdateState());
        return table.GetCardView(run[0]);
    }
}
