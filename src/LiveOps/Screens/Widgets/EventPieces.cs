using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>The texts and buttons that stand on an event's own colours.</summary>
static class EventPieces
{
    /// <summary>Adds a centred text that shrinks to stay on one line, and ends with "…" where that isn't enough.</summary>
    public static Caption AddLine(this SceneObject parent, string? key, ProjectFontStyle style, Color color)
    {
        var line = parent.AddFeltText(key, style, color).InEventFont();
        line.Wraps = false;
        line.LeastSize = 11;
        line.Overflow = Overflow.Ellipsis;
        return line;
    }

    /// <summary>Adds the event's name. It shrinks a little to stay on one line, and takes more lines when that isn't enough.</summary>
    public static Caption AddEventTitle(this SceneObject parent, ProjectFontStyle style, Color color)
    {
        var title = parent.AddLine("liveops_title", style, color);
        title.Wraps = true;
        title.Object.Add(new OneLineHeight(title));
        return title;
    }

    /// <summary>Makes an object show a bold white number.</summary>
    public static Caption AddNumber(this SceneObject at, string number, float size) =>
        at.Add(new Caption { Text = number, Size = size, LeastSize = size / 2, Weight = 700, Wraps = false, TakesClicks = false }).Centred().InEventFont();

    /// <summary>Has a caption take the font of the event's localization pack.</summary>
    public static Caption InEventFont(this Caption caption)
    {
        caption.Object.Add(new LiveOpsLocalizedFont());
        return caption;
    }

    /// <inheritdoc cref="InEventFont(Caption)"/>
    public static Button InEventFont(this Button button)
    {
        button.Object.GetBelow<Caption>(withInactive: true)?.InEventFont();
        return button;
    }

    /// <summary>Adds a pill with a text, to be sized by its owner.</summary>
    public static Button AddPill(this SceneObject parent, string name, string key, Color ground, Color letters)
    {
        var pill = parent.AddChild(name);
        pill.Add(new Panel(ground, 100));
        pill.Add(new Row { Padding = new(20, 0, 20, 0), StretchesWidth = true, StretchesHeight = true });
        pill.AddLine(key, ProjectFontStyle.HeadlineBold, letters);
        return pill.Add(new Button());
    }

    /// <summary>Adds a picture that keeps its proportions within its object. It may carry lettering, so it is never mirrored.</summary>
    public static Image AddPicture(this SceneObject parent, string name, Picture? picture = null)
    {
        var shown = parent.AddChild(name).Fill();
        shown.Add(new LocalizedRectTransform());
        return shown.Add(new Image(picture) { KeepAspect = true, TakesClicks = false });
    }
}

/// <summary>Keeps a text that wraps one line high, as long as it fits there with slightly smaller letters.</summary>
sealed class OneLineHeight(Caption caption) : Component, IWishesSize
{
    const float LeastShare = 0.7f;

    int IWishesSize.WishPriority => 1;

    Wish IWishesSize.GetWish(Axis axis) => axis == Axis.Vertical && caption.PreferredWidth * LeastShare <= Object.Width
        ? new(-1, caption.HeightIn(caption.PreferredWidth))
        : Wish.None;
}
