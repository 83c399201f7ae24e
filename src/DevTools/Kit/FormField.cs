using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>A labelled text field that says below itself why a value was refused.</summary>
public class FormField
{
    readonly Caption refusal;

    public FormField(SceneObject parent, string label, string text, float width = 88)
    {
        var both = parent.AddToolColumn(label, spacing: 6);
        Row = both.AddFormRow(label);
        Row.Name = "Row";
        Field = Row.AddToolField(text, width);
        refusal = both.AddLabel("", ToolColors.Error, size: 12);
        refusal.Align = new(1, 0.5f);
        refusal.Object.Name = "Refusal";
        refusal.Object.Active = false;
    }

    public TextField Field { get; }

    protected SceneObject Row { get; }

    /// <summary>Shows a reason, or with null takes it away.</summary>
    public void Refuse(string? reason)
    {
        refusal.Text = reason ?? "";
        refusal.Object.Active = reason != null;
        Field.Get<Panel>()!.Border = reason == null ? ToolColors.Edge : ToolColors.Error;
    }
}
