using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.Game.Session;

/// <summary>Combines all score changes of a frame into one event.</summary>
public sealed class ScoreAccumulator(IScoreProvider provider) : Component
{
    int? lowest;

    /// <summary>Raised at the end of a frame in which the total has changed, with the lowest that it has been.</summary>
    public event Action<int>? AccumulatedScoreChanged;

    protected override int LateOrder => int.MaxValue;

    protected override void OnCreated() => provider.OnTotalScoreChanged += Collect;

    protected override void OnLateUpdate()
    {
        if (lowest is not { } total) return;
        lowest = null;
        AccumulatedScoreChanged?.Invoke(total);
    }

    protected override void OnDestroyed() => provider.OnTotalScoreChanged -= Collect;

    void Collect(int total) => lowest = Math.Min(lowest ?? total, total);
}
