using Corvane.LiveOps;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Builds an event map that belongs to no event, and plays with its levels and bridges.</summary>
public sealed class DebugMapsBuilder(MapController mapController, MapBuildSettings buildSettings, bool isTablet) : Component
{
    const int CompletedLevels = 49;

    public GoToPart ViewPart { get; set; } = GoToPart.Middle;

    /// <summary>The level that <see cref="GoToLevel"/> scrolls to, from 0.</summary>
    public int LevelToGo { get; set; }

    /// <summary>The stage that holds <see cref="LevelToGo"/>.</summary>
    public int StageToGo => IndexesByStage.Count(last => last < LevelToGo);

    /// <summary>The index of the last level of each stage but the final one.</summary>
    public List<int> IndexesByStage { get; private set; } = [];

    public void Build()
    {
        mapController.CreateMap(buildSettings, OnCellClick, isTablet);
        var sizes = buildSettings.LevelsByStage;
        IndexesByStage = [.. Enumerable.Range(1, sizes.Count - 1).Select(stages => sizes.Take(stages).Sum() - 1)];
    }

    /// <summary>Makes the first 49 levels done and the next one current.</summary>
    public void Complete49()
    {
        foreach (var level in mapController.Levels.Take(CompletedLevels)) level.SetState(MapLevelStateType.Done, isAnimated: false);
        mapController.Levels.ElementAtOrDefault(CompletedLevels)?.SetState(MapLevelStateType.Current, isAnimated: false);
    }

    /// <summary>Scrolls to the first bridge, which lies below the second stage.</summary>
    public void GoToBridge() => mapController.GoToBridge(1, GoToPart.Top);

    public void DoAll()
    {
        Build();
        Complete49();
        GoToBridge();
    }

    public void GoToLevel() => mapController.GoToLevel(LevelToGo, StageToGo, ViewPart, isAnimated: true);

    /// <summary>Completes a level, makes the next one current, and opens the bridge after a stage's last level.</summary>
    public void OnCellClick(int cellIndex, SceneObject rect) => mapController.Levels[cellIndex].SetState(MapLevelStateType.Done, isAnimated: true, () =>
    {
        mapController.Levels.ElementAtOrDefault(cellIndex + 1)?.SetState(MapLevelStateType.Current, isAnimated: false);
        if (IndexesByStage.IndexOf(cellIndex) is >= 0 and var bridge) mapController.RunUnlockAnimation(bridge, () => { });
    });

    protected override void OnStarted() => Build();
}
