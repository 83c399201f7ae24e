using Corvane.Core;

namespace Corvane.LiveOps;

/// <summary>A chain was changed or started while it ran.</summary>
public sealed class LiveOpsChainException() : InvalidOperationException("already running");

/// <summary>Runs steps one after another until one fails. A step, like the chain, reports a failure or null when it has ended.</summary>
public sealed class LiveOpsChain
{
    readonly Queue<Action<Action<IFallbackData?>>> steps = [];

    public bool IsRunning { get; private set; }

    /// <summary>When set, no further step runs and the chain reports nothing.</summary>
    public bool IsInterrupted { get; set; }

    public LiveOpsChain Add(Action<Action<IFallbackData?>> step)
    {
        if (IsRunning) throw new LiveOpsChainException();
        steps.Enqueue(step);
        return this;
    }

    public void Start(Action<IFallbackData?> onEnded)
    {
        if (IsRunning) throw new LiveOpsChainException();
        IsInterrupted = false;
        IsRunning = true;
        Continue(null);

        void Continue(IFallbackData? failure)
        {
            if (failure == null && IsInterrupted) return;
            if (failure == null && steps.TryDequeue(out var step))
            {
                step(Continue);
                return;
            }
            IsRunning = false;
            onEnded(failure);
        }
    }
}
