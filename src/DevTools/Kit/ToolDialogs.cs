using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>Dialogs in the tools' look.</summary>
public static class ToolDialogs
{
    const float Width = 360;

    /// <summary>Dims what is behind the object, and adds a white sheet in its middle that is as tall as its content.</summary>
    public static SceneObject AddToolDialog(this SceneObject window)
    {
        var back = window.Fill().AddChild("Back").Fill();
        back.Add(new Panel(Color.Black.Alpha(0.4f)));

        var sheet = window.AddChild("Sheet");
        sheet.Width = Width;
        sheet.Add(ToolColors.FloatingSheet());
        sheet.Add(new Column { StretchesWidth = true, Spacing = 12, Padding = Margins.All(20) });
        sheet.Add(new Fit { Height = FitTo.Preferred });
        window.Add(new LumoPopupAnimation { Back = back.Add(new Group()), Content = sheet.Add(new Group()) });
        return sheet;
    }

    /// <summary>Adds the row for a dialog's buttons, which stand at its right end.</summary>
    public static SceneObject AddDialogButtons(this SceneObject sheet)
    {
        var row = sheet.AddChild("Buttons");
        row.Add(new Row { Align = new(1, 0.5f), Spacing = 6, Padding = new(Top: 4) });
        return row;
    }
}
