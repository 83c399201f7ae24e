using Corvane.Core;
using Corvane.Game.Engine;

namespace Corvane.Game.Screen;

/// <summary>Runs a tutorial's script: after every move it locks all columns but those of the present step, and says what to show.</summary>
public abstract class TutorialController(ColumnProvider columns, TutorialConfigModel config) : ITutorialGuide, ITutorialStepNumberProvider
{
    readonly HashSet<ICardsColumn> lockedSources = [], lockedTargets = [];

    /// <summary>Raised when the panel is to show the next text.</summary>
    public event Action? StepVisuals;

    /// <summary>Raised after each step, when the locks and <see cref="Hint"/> may have changed.</summary>
    public event Action? Stepped;

    /// <summary>The index of the next step of the script.</summary>
    public int Step { get; protected set; }

    /// <summary>How often <see cref="StepVisuals"/> was raised.</summary>
    public int DisplayStep { get; private set; }

    /// <summary>What the player is to do; null before the first step and after the last.</summary>
    public TutorialHint? Hint { get; protected set; }

    /// <summary>Whether a panel was opened in this deal already.</summary>
    public bool TutorialPopupOpened { get; set; }

    int ITutorialStepNumberProvider.StepNumber => Step;

    public bool SourceColumnLocked(ICardsColumn column) => lockedSources.Contains(column);

    public bool TargetColumnLocked(ICardsColumn column) => lockedTargets.Contains(column);

    public void StepTutorial()
    {
        EDebug.Log($"Step tutor {Step}");
        RunStep();
        Stepped?.Invoke();
    }

    /// <summary>Runs the present step of the script.</summary>
    protected abstract void RunStep();

    /// <summary>Locks every column that the present step doesn't name.</summary>
    protected void PrepareColumns()
    {
        Lock(lockedSources, config.UnlockedSourceColumns);
        Lock(lockedTargets, config.UnlockedTargetColumns);

        void Lock(HashSet<ICardsColumn> locked, TutorialStepsModel unlocked)
        {
            locked.Clear();
            locked.UnionWith(columns.GetColumns().Where(column => !unlocked.GetColumnsIds(Step).Contains(column.Id)));
        }
    }

    protected void UnblockAll()
    {
        lockedSources.Clear();
        lockedTargets.Clear();
    }

    protected void StepTutorialVisuals()
    {
        DisplayStep++;
        StepVisuals?.Invoke();
    }
}
