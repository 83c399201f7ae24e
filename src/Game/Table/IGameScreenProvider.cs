namespace Corvane.Game.Table;

/// <summary>Gives access to the screen that lies over the table.</summary>
public interface IGameScreenProvider
{
    /// <summary>The game screen that was opened last.</summary>
    IGameScreen? CurrentGameScreen { get; }

    /// <summary>Whether a window lies over it.</summary>
    bool IsCovered => false;
}
