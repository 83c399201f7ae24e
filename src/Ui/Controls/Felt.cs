using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>The colours, panels and texts of whatever stands on the table.</summary>
public static class Felt
{
    /// <summary>For what is won, and only that.</summary>
    public static readonly Color Gold = "#E9C46A";

    /// <summary>The lighter gold of sparks.</summary>
    public static readonly Color PaleGold = "#F3DDA0";

    /// <summary>The felt at its darkest: an opaque ground for gold on a white sheet.</summary>
    public static readonly Color Dark = "#0A3A31";

    /// <summary>A translucent panel over the felt.</summary>
    public static readonly Color PanelColor = "#062A239E";

    /// <summary>Secondary text on the felt.</summary>
    public static readonly Color MutedText = Color.White.Alpha(0.72f);

    /// <summary>Has a graphic that lies over the table follow the table top's colour: see <see cref="TableShade"/>.</summary>
    public static T Shaded<T>(this T graphic) where T : Graphic
    {
        graphic.Object.Add(new TableShade(graphic));
        return graphic;
    }

    /// <summary>Adds a translucent panel whose children stand below one another.</summary>
    public static SceneObject AddFeltPanel(this SceneObject parent, Color? color = null)
    {
        var panel = parent.AddChild("Panel");
        panel.Add(new Panel(color ?? PanelColor, 20));
        panel.Add(new Column { StretchesWidth = true, Spacing = 4, Padding = Margins.All(16) });
        return panel;
    }

    /// <summary>Adds a centred text, white unless another colour is given.</summary>
    public static Caption AddFeltText(this SceneObject parent, string? key, ProjectFontStyle style = ProjectFontStyle.BodyDefault, Color? color = null)
    {
        var caption = parent.AddChild("Text").Add(new Caption { Color = color ?? Color.White, TakesClicks = false }).In(style).Centred();
        return key == null ? caption : caption.Says(key);
    }

    /// <summary>Adds the large golden number of something won; it shrinks to stay on one line.</summary>
    public static Caption AddWonNumber(this SceneObject parent, float size = 56) => parent.AddChild("Number")
        .Add(new Caption { Size = size, LeastSize = size / 2, Weight = 700, Color = Gold, Wraps = false, TakesClicks = false })
        .Centred();
}
