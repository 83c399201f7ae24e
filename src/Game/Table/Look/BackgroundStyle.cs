namespace Corvane.Game.Table;

/// <summary>A table top; the stored number is ten times that of its picture.</summary>
public enum BackgroundStyle
{
    Background1 = 10, Background2 = 20, Background3 = 30, Background4 = 40, Background5 = 50, Background6 = 60, Background7 = 70,
    Background8 = 80, Background9 = 90,
}
