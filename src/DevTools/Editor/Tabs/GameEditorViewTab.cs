using Corvane.Game.Table;

namespace Corvane.DevTools;

/// <summary>A page that edits the selected layout.</summary>
public abstract class GameEditorViewTab(GameEditorController controller) : EditorPage(controller)
{
    protected GameViewData SelectedView => Controller.SelectedView!;
}
