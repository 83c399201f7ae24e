using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>Sets the caption on its object as the event's language sets a style.</summary>
public sealed class LiveOpsLocalizedFont(LiveOpsLocalization localization, LiveOpsFontStyle fontStyle) : Component
{
    protected override void OnCreated()
    {
        if (Get<Caption>() == null) Stage.Log.Warning("[LiveOpsLocalizedFont]no text field");
        localization.LocalizationChanged += UpdateTextField;
        UpdateTextField();
    }

    protected override void OnDestroyed() => localization.LocalizationChanged -= UpdateTextField;

    void UpdateTextField()
    {
        if (localization.GetFontAsset(fontStyle) is { } font) Get<Caption>()?.Weight = Math.Clamp(font.Weight, 100, 900);
    }
}
