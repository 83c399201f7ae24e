using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Texts and icons, in the sizes and colours that all windows share.</summary>
public static class Texts
{
    /// <summary>Adds a text; without a key it is empty until something is written into it.</summary>
    public static Caption AddText(
        this SceneObject parent,
        string? key,
        ProjectFontStyle style = ProjectFontStyle.BodyDefault,
        ThemeKey? color = null)
    {
        var caption = parent.AddChild("Text").Add(new Caption { TakesClicks = false }).In(style).Themed(color ?? CommonThemeColor.Label);
        return key == null ? caption : caption.Says(key);
    }

    /// <summary>Adds the title of a popup.</summary>
    public static Caption AddTitle(this SceneObject popup, string? key = null) =>
        popup.AddText(key, ProjectFontStyle.Title2Bold, UiElementsThemeColorKey.popup_title).Centred();

    /// <summary>Adds what a popup says below its title; the buttons keep a little more distance.</summary>
    public static Caption AddNote(this SceneObject popup, string? key = null)
    {
        var note = popup.AddText(key, ProjectFontStyle.CalloutDefault, UiElementsThemeColorKey.popup_text).Centred();
        note.Margins = new(0, 12, 0, 0);
        return note;
    }

    /// <summary>Adds one of the icons in "pictures/icons".</summary>
    public static Image AddIcon(this SceneObject parent, string name, float size = 24, ThemeKey? color = null)
    {
        var icon = parent.AddChild(name).Add(new Image($"pictures/icons/{name}") { TakesClicks = false, KeepAspect = true });
        icon.Object.Size = new(size);
        icon.Object.Add(new SizeHint { MinWidth = size, MinHeight = size, PreferredWidth = size, PreferredHeight = size });
        return icon.Themed(color ?? CommonThemeColor.Label);
    }

    public static Caption Centred(this Caption caption)
    {
        caption.Align = new(0.5f);
        return caption;
    }
}
