namespace Corvane.Game.Shell;

/// <summary>Where bad data came from.</summary>
public enum ErrorSource
{
    GameConfig = 1,
    ApiParams = 2,
    ContentFile = 3,
}

/// <summary>What is wrong with it.</summary>
public enum ErrorType
{
    NoData = 1,
    ParseError = 2,
    InvalidValue = 3,
}

/// <summary>What was being played when it was found.</summary>
public enum ErrorGameMode
{
    Main = 1,
    DC = 2,
    LO = 3,
    Tutor = 8,
}
