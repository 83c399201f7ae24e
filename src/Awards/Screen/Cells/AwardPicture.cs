using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Awards;

/// <summary>
/// The picture in a cell, with a spinner until it arrives. It gives back every picture that it no longer shows,
/// and asks again for a missing one when its package or cup has come.
/// </summary>
public sealed class AwardPicture(AwardSprites sprites, AwardPackages packages, CupSprites cups) : Component
{
    /// <summary>The share of a frame that the picture in it fills.</summary>
    const float FramedScale = 0.8f;

    Picture? held;

    public required Image Icon { get; init; }

    public required Image Frame { get; init; }

    public required SceneObject Spinner { get; init; }

    /// <summary>What it shows or waits for, or null.</summary>
    public AwardLook? Look { get; private set; }

    public static AwardPicture Build(SceneObject o, float size, AwardsManager awards)
    {
        o.Add(new SizeHint { MinWidth = size, MinHeight = size, PreferredWidth = size, PreferredHeight = size });
        var art = o.AddChild("Art").Fill();
        art.Add(new LocalizedRectTransform());
        var spinner = o.AddChild("Waiting");
        spinner.AddSpinner(28);
        return o.Add(new AwardPicture(awards.Sprites, awards.Packages, awards.Cups)
        {
            Icon = art.AddChild("Icon").Add(new Image { KeepAspect = true, TakesClicks = false }),
            Frame = art.AddChild("Frame").Fill().Add(new Image { TakesClicks = false }),
            Spinner = spinner,
        });
    }

    public void Show(AwardLook look)
    {
        Clear();
        Look = look;
        Spinner.Active = true;
        UpdateSprite(look);
    }

    /// <summary>Hides the picture and gives it back.</summary>
    public void Clear()
    {
        Release();
        Look = null;
        Icon.Picture = Frame.Picture = null;
    }

    protected override void OnCreated()
    {
        packages.AwardLoaded += OnAwardUpdated;
        cups.CupLoaded += OnCupLoaded;
    }

    protected override void OnDestroyed()
    {
        packages.AwardLoaded -= OnAwardUpdated;
        cups.CupLoaded -= OnCupLoaded;
        Release();
    }

    void UpdateSprite(AwardLook look) => sprites.GetAwardSpriteAsync(look.Pictured, SetSprite);

    void OnAwardUpdated(string awardId)
    {
        if (held == null && Look?.Pictured.id == awardId) UpdateSprite(Look);
    }

    void OnCupLoaded(string resourceId)
    {
        if (held == null && Look?.Pictured.resource_id == resourceId) UpdateSprite(Look);
    }

    void SetSprite(AwardMeta award, Picture? sprite)
    {
        if (sprite == null) return;
        if (IsGone || Look?.Pictured != award)
        {
            sprites.ReleaseAwardSprite(award, sprite);
            return;
        }
        Release();
        held = sprite;
        Spinner.Active = false;
        Icon.Picture = sprite;
        Icon.Grey = Look.IsLocked;
        Icon.Color = Look.IsLocked && ThemeManager.GetColorStatic(AwardsThemeColorsKey.dc_locked_cup, out var tint) ? tint : Color.White;
        var margin = Look.Frame == null ? 0 : (1 - FramedScale) / 2;
        Icon.Object.AnchorMin = new(margin);
        Icon.Object.AnchorMax = new(1 - margin);
        Frame.Picture = Look.Frame;
    }

    void Release()
    {
        if (held != null && Look != null) sprites.ReleaseAwardSprite(Look.Pictured, held);
        held = null;
    }
}
