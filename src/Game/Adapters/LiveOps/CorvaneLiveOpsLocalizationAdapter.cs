using Corvane.LiveOps;
using Corvane.Ui;

namespace Corvane.Game.Adapters;

/// <summary>Returns the game's text where an event has none of its own.</summary>
public sealed class CorvaneLiveOpsLocalizationAdapter(ILocalizationController localization) : ILiveOpsLocalizationAdapter
{
    public string GetTranslation(string key) => localization.GetText(key);
}
