using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>A pale red box that says what a part of the document lacks. It is hidden while nothing does.</summary>
public sealed class ValidityNote
{
    readonly SceneObject box;
    readonly Caption text;

    public ValidityNote(SceneObject column)
    {
        box = column.AddChild("Problem");
        box.Add(new Panel(ToolColors.Error.Alpha(0.08f), 8));
        box.Add(new Column { StretchesWidth = true, Padding = new(12, 8, 12, 8) });
        text = box.AddLabel("", ToolColors.Error, size: 12);
        box.Active = false;
    }

    public void Show(string? problem)
    {
        text.Text = problem ?? "";
        box.Active = problem != null;
    }
}
