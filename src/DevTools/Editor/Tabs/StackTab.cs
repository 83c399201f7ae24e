/*
 * Gives the pages that compare two cards one shared check, which returns the first problem it
 * finds, or null.
 */
using Corvane.Game.Engine;

namespace Corvane.DevTools;

/// <summary>A page for rules that compare two cards.</summary>
public abstract class StackTab(GameEditorController controller) : GameEditorTab(controller)
{
    protected static string? Validate(int maxCards, RuleValue sameColor, RuleValue sameSuit)
    {
        if (maxCards == 0) return "Max cards must be above 0.";
        // Zero means that neither Yes nor No is ticked, so no pair of cards could match.
        if (sameColor == 0) return "Same colour needs Yes, No or both.";
        return sameSuit == 0 ? "Same suit needs Yes, No or both." : null;
    }
}
