/*
 * Builds the sheet of an open panel and keeps it fitted to the window. Build lays out the head and
 * the body, lets the panel fill its column, and adds the component, whose Resize then runs at the
 * start and on each late update.
 */
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>The white sheet of an open <see cref="DevPanel"/>, in a corner. It keeps within the window.</summary>
sealed class PanelSheet(DevPanel panel, SceneObject content) : Component
{
    const float Margin = 8, HeadHeight = 44;

    public static void Build(SceneObject sheet, DevPanel panel, Action close)
    {
        sheet.Anchor = sheet.Pivot = panel.StandsLow ? new(0, 0) : new(1, 1);
        // The offset points inward: right and up from the lower left corner, left and down from
        // the upper right.
        sheet.Position = new(panel.StandsLow ? Margin : -Margin);
        sheet.Add(ToolColors.FloatingSheet());

        var head = sheet.AddToolRow("Head").Fill(left: 16, right: 8);
        head.Inset(Edge.Top, 0, HeadHeight);
        head.AddHeading(panel.Name).Object.Stretched();
        head.AddIconButton("close", close);

        var body = sheet.AddChild("Body").Fill(top: HeadHeight);
        var content = panel.FillsHeight ? body : body.Add(new ScrollView()).Content;
        content.Add(new Column { StretchesWidth = true, Spacing = 8, Padding = new(16, 16, 16, 0) });
        panel.Build(content);
        sheet.Add(new PanelSheet(panel, content));
    }

    protected override void OnStarted() => Resize();

    protected override void OnLateUpdate() => Resize();

    void Resize()
    {
        var room = Object.Parent!.Size;
        Object.Width = Math.Min(panel.Width, room.X - 2 * Margin);
        // The width is set before arranging, because the content's height, read below, can depend
        // on it.
        Object.Arrange();
        content.Arrange();
        // In a room 600 high, content of 300 gives 344, and content of 700 is cut to 584 and
        // scrolls.
        Object.Height = Math.Min(panel.FillsHeight ? room.Y : HeadHeight + content.Height, room.Y - 2 * Margin);
    }
}
