using Corvane.Game.Engine;

namespace Corvane.DevTools;

/// <summary>A page that edits a part of the rules, and knows whether that part is complete.</summary>
public abstract class GameEditorTab(GameEditorController controller) : EditorPage(controller)
{
    protected GameRules Rules => Controller.Document!.GameRules;

    /// <summary>Returns what this part of the open document lacks, or null when it is complete.</summary>
    public abstract string? ValidateRules();
}
