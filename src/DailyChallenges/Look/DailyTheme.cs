using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DailyChallenges;

/// <summary>The pieces that the module's screens share.</summary>
static class DailyTheme
{
    public const string StarPicture = "pictures/table/star";

    /// <summary>Returns the colour that the present theme has for a key.</summary>
    public static Color ToColor(this DailyThemeColorKey key)
    {
        ThemeManager.GetColorStatic(key, out var color);
        return color;
    }

    /// <summary>Puts a star on the object.</summary>
    public static Image AddStar(this SceneObject owner) => owner.Add(new Image(StarPicture) { TakesClicks = false, KeepAspect = true });

    /// <summary>Puts the soft light on the object that shines behind what is won.</summary>
    public static Image AddGlow(this SceneObject owner, DailyThemeSpriteKey sprite)
    {
        var glow = owner.Add(new Image { TakesClicks = false });
        owner.Add(new ThemedSpriteCommon(sprite));
        return glow.Themed(DailyThemeColorKey.win_screen_flares_color);
    }

    /// <summary>Adds slowly turning rays that reach beyond their parent, and returns what fades them.</summary>
    public static Group AddRays(this SceneObject parent, float reach)
    {
        var rays = parent.AddChild("Rays");
        rays.AnchorMin = new(0.5f - reach / 2);
        rays.AnchorMax = new(0.5f + reach / 2);
        rays.Add(new Rays("pictures/daily/rays", count: 14, degrees: 13) { TakesClicks = false }).Themed(DailyThemeColorKey.win_screen_rays_color);
        rays.Add(new DailyChallengeRotatingScript(degreePerSecond: -6));
        return rays.Add(new Group());
    }

    /// <summary>Fills the object with the night blue on which wins are celebrated.</summary>
    public static SceneObject AddNight(this SceneObject owner)
    {
        owner.Fill().Add(new Panel());
        owner.Add(new ThemedGradient(DailyThemeColorKey.bg_gradient_top, DailyThemeColorKey.bg_gradient_bottom));
        return owner;
    }

    /// <summary>Adds the white button that stands on the night blue.</summary>
    public static Button AddNightButton(this SceneObject parent, string key, Action clicked) =>
        parent.AddButton(key, DailyThemeColorKey.win_screen_button_image_color, DailyThemeColorKey.win_screen_button_text_color, clicked);
}
