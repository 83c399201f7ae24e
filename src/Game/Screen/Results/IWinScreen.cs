namespace Corvane.Game.Screen;

/// <summary>A screen with the results of a deal.</summary>
public interface IWinScreen
{
    /// <summary>Starts the opening, or skips to its end.</summary>
    void PlayAnimations(bool instant);

    /// <summary>Stops the opening where it stands, before the screen is replaced.</summary>
    void StopAnimations();
}

/// <summary>What the buttons of the results are called in analytics.</summary>
public static class WinScreenActions
{
    public const string Continue = "continue";
    public const string SeeAll = "see_all";
    public const string NewGame = "new_game";
    public const string MainScreen = "main_screen";
}
