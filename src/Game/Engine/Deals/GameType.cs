namespace Corvane.Game.Engine;

/// <summary>The kind of a saved game, as older saves name it.</summary>
public enum GameType
{
    Random = 0,
    Daily = 1,
    Event = 2,
    Tutorial = 3,
}
