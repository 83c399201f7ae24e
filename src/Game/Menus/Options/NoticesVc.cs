/*
 * Reads the notice file from the assets folder while the screen is built and adds a block to a
 * scrolling frame for each paragraph, so a later change to the file does not reach a screen
 * already built.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>Shows the licence notices that ship with the game.</summary>
public sealed class NoticesVc(MenuServices menu, ISettingsHost host) : OptionScreen(menu, host)
{
    const string FileName = "NOTICES.txt";

    public override string ScreenId => "licenses_screen";

    public static NoticesVc Build(SceneObject window, MenuServices menu, ISettingsHost host)
    {
        var screen = window.Add(new NoticesVc(menu, host));
        var content = screen.AddFrame("about_licenses", scrolls: true);
        var text = File.ReadAllText(Path.Combine(window.Stage.Host.AssetsFolder, FileName));
        // Line endings are unified first, so that a file with CRLF splits at its blank lines too.
        // "A\nb\nc\n\nD" gives a block with heading A and text "b\nc", then one with heading D
        // alone.
        foreach (var notice in text.ReplaceLineEndings("\n").Split("\n\n", StringSplitOptions.TrimEntries))
            AddNotice(content, notice.Split('\n', 2));
        return screen;
    }

    /// <summary>Adds a paragraph of the file; its first line is its heading.</summary>
    static void AddNotice(SceneObject content, string[] lines)
    {
        var notice = content.AddChild("Notice");
        notice.Add(new Column { StretchesWidth = true, Spacing = 2, Padding = new(22, 0, 22, 0) });
        notice.AddText(null, ProjectFontStyle.SubheadlineBold).Text = lines[0];
        if (lines.Length > 1) notice.AddText(null, ProjectFontStyle.FootnoteDefault, CommonThemeColor.Label2).Text = lines[1];
    }
}
