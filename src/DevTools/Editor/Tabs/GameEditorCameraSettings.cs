/*
 * Shows the camera size and position stored in the selected layout, and writes each edit to both
 * that layout and the canvas's camera, so the result is seen at once. Both fields report through
 * the form, which marks the document as changed.
 */
namespace Corvane.DevTools;

/// <summary>Edits the layout's camera, and moves the editor's own along.</summary>
public sealed class GameEditorCameraSettings(GameEditorController controller) : GameEditorViewTab(controller)
{
    const float LeastSize = 1;

    public override string Title => "Camera";

    protected override void OnUpdateValues(EditorForm form)
    {
        var camera = Controller.Canvas.Camera;
        form.Column.AddHeading("The view in this editor");

        var size = new FloatField(form.Column, "Size", SelectedView.CameraOrthographicSize)
        {
            CommitsEachKey = true,
            Check = value => value < LeastSize ? $"The size is at least {LeastSize}." : null,
        };
        // No negative size could pass the check above, so the minus sign is refused as it is
        // typed.
        size.Field.Accepts = typed => typed != '-';
        size.ValueChanged += form.Storing<float>(value => SelectedView.CameraOrthographicSize = camera.OrthographicSize = value);

        form.AddPosition("Position", SelectedView.CameraPosition, place => SelectedView.CameraPosition = camera.Position = place);
        form.Column.AddRemark("The size is half the height in view. In play the camera fits itself to the columns.");
    }
}
