using Corvane.Core;

namespace Corvane.Game.Engine;

/// <summary>What turning the stock over costs. When three cards open at a time, the first few turns are free.</summary>
public sealed class WastePenaltyScoreProvider
{
    const string CountKey = "current_recycle_waste_count";

    readonly ScoringConfigs scoring;
    readonly IDataProvider? countStore;
    readonly GameEventType recycle;
    readonly GameEventType undoRecycle;
    readonly int freeCount;
    int count;

    /// <summary>The last penalty as it was really applied, until its undo gives it back.</summary>
    int? applied;

    public WastePenaltyScoreProvider(DrawMode drawMode, ScoringConfigs scoring, IDataProvider dataProvider)
    {
        this.scoring = scoring;
        switch (drawMode)
        {
            case DrawMode.Draw1:
                (recycle, undoRecycle) = (GameEventType.RecycleWasteDraw1, GameEventType.UndoRecycleWasteDraw1);
                break;
            case DrawMode.Draw3:
                (recycle, undoRecycle) = (GameEventType.RecycleWasteDraw3, GameEventType.UndoRecycleWasteDraw3);
                freeCount = scoring.MaxDraw3FreeRecycleWasteCount;
                countStore = dataProvider;
                count = dataProvider.GetValue(CountKey, 0);
                break;
            default:
                throw new ArgumentException("Unhandled draw model!");
        }
    }

    public void Reset() => SetCount(0);

    public void RecycleWaste() => SetCount(count + 1);

    public void UndoRecycleWaste() => SetCount(count - 1);

    public int GetPenalty() => IsFree(count) ? 0 : scoring.GetValue(recycle);

    /// <summary>Holds the penalty for its undo. A total below zero makes the amount positive, which means that none is held.</summary>
    public void SetPenaltyApplied(int amount) => applied = amount > 0 ? null : amount;

    public int GetUndoPenalty()
    {
        if (IsFree(count + 1)) return 0;
        var penalty = -applied ?? scoring.GetValue(undoRecycle);
        applied = null;
        return penalty;
    }

    bool IsFree(int count) => countStore != null && count <= freeCount;

    void SetCount(int count)
    {
        this.count = count;
        countStore?.SetValue(CountKey, count);
    }
}
