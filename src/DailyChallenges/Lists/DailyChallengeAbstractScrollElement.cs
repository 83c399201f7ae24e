using Corvane.Stages;

namespace Corvane.DailyChallenges;

/// <summary>A cell of a list; it is filled with another record each time it is used again.</summary>
public abstract class DailyChallengeAbstractScrollElement : Component
{
    public abstract void SetData(object data);

    /// <summary>Runs before the cell is put aside.</summary>
    public virtual void WillRecycle() { }
}
