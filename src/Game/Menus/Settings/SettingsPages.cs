using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>The frame that the settings and their option screens share: a page on a phone, a sheet over the dimmed screen on a tablet.</summary>
static class SettingsPages
{
    const float SheetWidth = 440, LeastSheetHeight = 428;

    /// <summary>Adds the frame with its title bar, and returns the parent for the rows.</summary>
    /// <param name="window">The window to fill.</param>
    /// <param name="titleKey">The title's text.</param>
    /// <param name="done">What "Done" does, and a click beside the sheet.</param>
    /// <param name="back">What the back arrow does, if there is one.</param>
    /// <param name="scrolls">Whether the content is too long for a sheet to follow it.</param>
    public static SceneObject AddSettingsPage(this SceneObject window, string titleKey, Action done, Action? back = null, bool scrolls = false)
    {
        if (!ScreenUtils.IsTablet)
        {
            var page = window.AddPage();
            page.AddTitleBar(titleKey, back, done);
            return page.AddScroll();
        }

        var sheet = window.AddDialog();
        window.Find("Back")!.Add(new Backdrop(done));
        var column = sheet.Get<Column>()!;
        column.Padding = new(12, 12, 12, 4);
        column.Spacing = 0;
        var size = sheet.Get<SizeHint>()!;
        size.PreferredWidth = SheetWidth;
        // An option screen takes the place of the settings without a jump; they themselves end with their last row.
        if (back != null) size.MinHeight = LeastSheetHeight;
        size.FlexibleHeight = 0;
        sheet.AddTitleBar(titleKey, back, done);
        if (scrolls) return sheet.AddScroll();
        var content = sheet.AddChild("Content");
        content.Add(new Column { StretchesWidth = true, Spacing = 8 });
        return content;
    }

    /// <summary>Adds a muted remark, in line with the names of the rows.</summary>
    public static Caption AddRemark(this SceneObject content, string? key)
    {
        var remark = content.AddText(key, ProjectFontStyle.SubheadlineDefault, CommonThemeColor.Label2);
        remark.Margins = new(22, 12, 22, 0);
        return remark;
    }
}
