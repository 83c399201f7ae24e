namespace Corvane.LiveOps;

/// <summary>Gives the game's text for a key that an event's own texts lack.</summary>
public interface ILiveOpsLocalizationAdapter
{
    string GetTranslation(string key);
}
