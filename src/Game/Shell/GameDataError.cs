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
