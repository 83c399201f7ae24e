using System.Collections.Concurrent;

namespace Corvane.Stages;

/// <summary>Work that any thread hands to the stage; it is done in order, once a frame, with no lock held.</summary>
sealed class MainQueue(Stage stage) : SynchronizationContext
{
    readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> waiting = new();

    public bool IsEmpty => waiting.IsEmpty;

    public override void Post(SendOrPostCallback call, object? state)
    {
        waiting.Enqueue((call, state));
        stage.Host.Wake();
    }

    public override void Send(SendOrPostCallback call, object? state)
    {
        if (Stage.IsCurrent(stage))
        {
            call(state);
            return;
        }
        using var done = new ManualResetEventSlim();
        Post(s =>
        {
            try
            {
                call(s);
            }
            finally
            {
                done.Set();
            }
        }, state);
        done.Wait();
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Does all that waits, and what that adds; after an error the rest waits for the next frame.</summary>
    public void Run()
    {
        while (waiting.TryDequeue(out var work))
        {
            stage.IsStirred = true;
            try
            {
                work.Call(work.State);
            }
            catch (Exception error)
            {
                stage.Log.Error(error, "The main-thread queue");
                return;
            }
        }
    }
}
