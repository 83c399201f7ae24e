using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DailyChallenges;

/// <summary>Shows a cup that is silver until it is won: the coloured picture lies over a grey one, and its tint lets that shine through.</summary>
public sealed class CupImage(Image grey, Image colored) : Component
{
    public Picture? Picture
    {
        get => colored.Picture;
        set => grey.Picture = colored.Picture = value;
    }

    /// <summary>The layer that takes <see cref="DailyThemeColorKey.cup_locked"/> or <see cref="DailyThemeColorKey.cup_unlocked"/>.</summary>
    public Graphic Colored => colored;

    internal static CupImage Build(SceneObject cup)
    {
        var layers = cup.AddChild("Layers").Fill();
        layers.Add(new LocalizedRectTransform());
        var grey = layers.Add(new Image { Grey = true, Color = "#D5E2F7", KeepAspect = true, TakesClicks = false });
        var colored = layers.AddChild("Colored").Fill().Add(new Image { KeepAspect = true, TakesClicks = false });
        return cup.Add(new CupImage(grey, colored));
    }
}
