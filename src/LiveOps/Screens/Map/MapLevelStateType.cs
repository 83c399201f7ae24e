namespace Corvane.LiveOps;

/// <summary>How a level looks on the map.</summary>
public enum MapLevelStateType
{
    Hidden = 0,
    Locked = 1,
    Current = 2,
    Done = 3,
}

/// <summary>Converts the event's level states to the map's.</summary>
public static class MapExtensions
{
    public static MapLevelStateType ToMapType(this LiveOpsLevelState state) => state switch
    {
        LiveOpsLevelState.Unlocked or LiveOpsLevelState.Played => MapLevelStateType.Current,
        LiveOpsLevelState.Complete => MapLevelStateType.Done,
        _ => MapLevelStateType.Locked,
    };
}
