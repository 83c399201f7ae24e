using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>The number of suits that the player chose for new deals.</summary>
public interface ISuitsModeProvider
{
    SuitsMode SuitsMode { get; set; }
}
