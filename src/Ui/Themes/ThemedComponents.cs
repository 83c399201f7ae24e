using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Applies the theme to something on its object. A key that the theme lacks changes nothing.</summary>
public abstract class ThemedComponent : Component
{
    int applied = -1;

    /// <summary>Takes the values of the current theme.</summary>
    protected abstract void OnApply();

    protected override void OnEnabled()
    {
        ThemeManager.OnThemeChanged += Apply;
        Apply();
    }

    protected override void OnDisabled() => ThemeManager.OnThemeChanged -= Apply;

    void Apply()
    {
        if (applied == ThemeManager.ThemeStatic) return;
        OnApply();
        applied = ThemeManager.ThemeStatic;
    }
}

/// <summary>Colours a graphic, or something else that has a colour, like a border.</summary>
public sealed class ThemedColorCommon(ThemeKey key) : ThemedComponent
{
    /// <summary>What it colours; without one, the first graphic on its object or below.</summary>
    public Graphic? Graphic { get; set; }

    /// <summary>Whether the theme decides about the alpha too.</summary>
    public bool UseAlpha { get; init; } = true;

    /// <summary>Takes the colour in place of the graphic.</summary>
    public Action<Color>? Paint { get; init; }

    protected override void OnApply()
    {
        if (!ThemeManager.GetColorStatic(key, out var color)) return;
        if (Paint != null)
        {
            Paint(color);
            return;
        }
        Graphic ??= Object.GetBelow<Graphic>(withInactive: true);
        if (Graphic == null) Stage.Log.Error("[ThemeManager] ThemedColor. Try Apply without graphic object");
        else Graphic.Color = UseAlpha ? color : color.Alpha(Graphic.Color.A);
    }
}

/// <summary>Lets two colours of the theme run over a graphic.</summary>
public sealed class ThemedGradient(ThemeKey first, ThemeKey second, float angle = 0) : ThemedComponent
{
    protected override void OnApply()
    {
        if (Get<Graphic>() is { } graphic && ThemeManager.GetColorStatic(first, out var from) && ThemeManager.GetColorStatic(second, out var to))
            graphic.Gradient = Gradient.Linear(from, to, angle);
    }
}

/// <summary>Gives an image its picture.</summary>
public sealed class ThemedSpriteCommon(ThemeKey key) : ThemedComponent
{
    /// <summary>Whether the image takes the picture's own size.</summary>
    public bool IsSetNativeSize { get; init; }

    protected override void OnApply()
    {
        if (Object.GetBelow<Image>(withInactive: true) is not { } image)
        {
            Stage.Log.Error("[ThemeManager] ThemedSprite. Try Apply without image");
            return;
        }
        if (!ThemeManager.GetSpriteStatic(key, out var sprite)) return;
        image.Picture = sprite;
        if (IsSetNativeSize) image.SetNaturalSize();
    }
}

/// <summary>Switches another object, or only a component, on or off.</summary>
public sealed class ThemedState(ThemeKey key) : ThemedComponent
{
    public SceneObject? Switched { get; init; }
    public Component? SwitchedComponent { get; init; }

    protected override void OnApply()
    {
        if (!ThemeManager.GetStateStatic(key, out var on)) return;
        if (Switched != null) Switched.Active = on;
        if (SwitchedComponent != null) SwitchedComponent.Enabled = on;
    }
}

/// <summary>Extension methods for theme colours.</summary>
public static class Themes
{
    /// <summary>Has a graphic take a colour of the theme: <c>o.Add(new Panel()).Themed(CommonThemeColor.Background)</c>.</summary>
    public static T Themed<T>(this T graphic, ThemeKey key) where T : Graphic
    {
        graphic.Object.Add(new ThemedColorCommon(key) { Graphic = graphic });
        return graphic;
    }
}
