using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>A page of the editor's sidebar. Its controls are rebuilt for each document, so showing a value never writes it.</summary>
public abstract class EditorPage(GameEditorController controller) : Component
{
    /// <summary>The label of its tab.</summary>
    public abstract string Title { get; }

    protected GameEditorController Controller => controller;

    /// <summary>Shows the open document.</summary>
    public void UpdateValues()
    {
        var form = new EditorForm(Object, controller.SetChanged);
        form.Clear();
        if (controller.Document != null) OnUpdateValues(form);
    }

    /// <summary>Adds the controls for the open document.</summary>
    protected abstract void OnUpdateValues(EditorForm form);
}
