namespace Corvane.Game.Shell;

/// <summary>What the menu opens with.</summary>
public enum ScreenType
{
    Main,
    Daily,
    LiveOpsWin,
    LiveOpsGame,
    Tournaments,
}
