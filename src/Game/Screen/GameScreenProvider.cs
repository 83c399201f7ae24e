namespace Corvane.Game.Screen;

/// <summary>Knows the screen that is shown over the table.</summary>
public sealed class GameScreenProvider
{
    public IGameScreen? CurrentGameScreen { get; set; }
}
