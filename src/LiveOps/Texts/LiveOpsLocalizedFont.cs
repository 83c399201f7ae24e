using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>Sets the caption on its object in the font that the event's language has for its style. Without one it keeps the game's.</summary>
public sealed class LiveOpsLocalizedFont : LocalizedRichTextComponent
{
    /// <summary>From this size on, a caption has a display style.</summary>
    const float DisplaySize = 20;

    LiveOpsFontStyle? fontStyle;

    public override void Apply()
    {
        fontStyle ??= StyleOf(Caption);
        if ((Localization as LiveOpsLocalization)?.GetFontAsset(fontStyle.Value) is not { } font) return;
        Caption.Typeface = font.FontAndroid;
        Caption.Weight = Math.Clamp(font.Weight ?? font.FontAndroid?.FontWeight ?? Caption.Weight, 100, 900);
    }

    /// <summary>Returns the style that is nearest to how a template has set a caption.</summary>
    static LiveOpsFontStyle StyleOf(Caption caption) => (caption.Size >= DisplaySize, caption.Weight) switch
    {
        (true, >= 700) => LiveOpsFontStyle.DisplayBold,
        (true, >= 600) => LiveOpsFontStyle.DisplaySemibold,
        (true, _) => LiveOpsFontStyle.DisplayRegular,
        (false, >= 700) => LiveOpsFontStyle.Bold,
        (false, >= 600) => LiveOpsFontStyle.Semibold,
        (false, _) => LiveOpsFontStyle.Regular,
    };
}
