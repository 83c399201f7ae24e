using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Table;

/// <summary>The table top that the player has chosen. It always fills the window; the pictures over it stand at the table's lower left corner.</summary>
public sealed class GameBackground(StyleProvider styles) : Component
{
    /// <summary>Pictures over the table top are drawn in hundredths of a table unit.</summary>
    const float PictureUnit = 0.01f;

    readonly Image image = new() { TakesClicks = false };
    readonly List<SceneObject> elements = [];
    BackgroundStyleModel? shown;
    Action<Color>? backgroundApplied;

    /// <summary>Raised with the banner colour of each style that is shown. A new subscriber is called at once with the current one.</summary>
    public event Action<Color>? BackgroundApplied
    {
        add
        {
            backgroundApplied += value;
            value?.Invoke(BannerWaferColor);
        }
        remove => backgroundApplied -= value;
    }

    public required Camera Camera { get; init; }

    /// <summary>Where the pictures over the table top stand; they are hidden while it gives no place.</summary>
    public Func<Vector2?>? GetElementsAnchor { get; set; }

    public Color BannerWaferColor => shown?.BannerWaferColor ?? default;

    /// <summary>Runs after the camera has been fitted.</summary>
    protected override int LateOrder => 60;

    protected override void OnCreated() => Object.Add(image);

    protected override void OnDisabled() => TableShade.Set(null);

    protected override void OnLateUpdate()
    {
        var view = Camera.View;
        Object.WorldPosition = view.Center;
        Object.Size = view.Size;
        if (styles.Background != shown) Apply(styles.Background);
        foreach (var element in elements)
        {
            var anchor = GetElementsAnchor?.Invoke();
            element.Active = anchor != null;
            element.WorldPosition = anchor ?? Vector2.Zero;
        }
    }

    void Apply(BackgroundStyleModel style)
    {
        shown = style;
        image.Picture = Picture.Load(style.Path);
        Camera.Background = style.BannerWaferColor;
        TableShade.Set(style.Shade);
        elements.ForEach(element => element.Destroy());
        elements.Clear();
        foreach (var picture in style.ElementPaths.Select(Picture.Load))
        {
            var element = Object.AddChild("Element");
            element.Pivot = Vector2.Zero;
            element.Size = picture.Size * PictureUnit;
            element.Add(new Image(picture) { TakesClicks = false });
            elements.Add(element);
        }
        backgroundApplied?.Invoke(BannerWaferColor);
    }
}
