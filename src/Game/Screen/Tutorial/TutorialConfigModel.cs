namespace Corvane.Game.Screen;

/// <summary>The columns that each step of the tutorial leaves unlocked.</summary>
/// <param name="UnlockedSourceColumns">Those whose cards may be taken.</param>
/// <param name="UnlockedTargetColumns">Those that may receive cards.</param>
public sealed record TutorialConfigModel(TutorialStepsModel UnlockedSourceColumns, TutorialStepsModel UnlockedTargetColumns);

/// <summary>A list of columns for each step.</summary>
public sealed record TutorialStepsModel(TutorialStepColumnsIdsModel[] TutorialSteps)
{
    /// <summary>The ids of a step's columns; none for a step that is not in the list.</summary>
    public IReadOnlyList<int> GetColumnsIds(int step) => TutorialSteps.ElementAtOrDefault(step)?.ColumnsIds ?? [];
}

public sealed record TutorialStepColumnsIdsModel(int[] ColumnsIds);
