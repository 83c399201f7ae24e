/*
 * Builds a panel with a framed picture and a caption, which stays transparent until Show. Its size
 * and inner margins come from Arrange, which has to run again when the window's width changes.
 * Show and Hide fade the same Group, so both kill a running fade before they start their own.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>The white sheet below the cards that says what a step teaches, beside a picture of it.</summary>
public sealed class TutorialBubble : Component
{
    const double FadeSeconds = 0.25;
    const float Padding = 12;

    public required Group Group { get; init; }

    public required Image Picture { get; init; }

    public required Caption Text { get; init; }

    public static TutorialBubble Build(SceneObject o)
    {
        // Anchor and pivot share the middle of the lower edge, so the Y set in Arrange is the gap
        // to that edge.
        o.Anchor = new(0.5f, 0);
        o.Pivot = new(0.5f, 0);
        o.Add(new Panel(Color.White, 20) { Shadow = new(20, 4, Color.Black.Alpha(0.2f)) }).Themed(UiElementsThemeColorKey.popup_background);
        return o.Add(new TutorialBubble
        {
            Group = o.Add(new Group { Alpha = 0, TakesClicks = false }),
            Picture = AddFrame(o, null),
            Text = o.AddChild("Text").Add(new Caption { Weight = 600, LeastSize = 11, Align = new(0, 0.5f) }).Themed(UiElementsThemeColorKey.popup_title),
        });
    }

    /// <summary>Adds a piece of felt with one of the tutorial's pictures on it.</summary>
    internal static Image AddFrame(SceneObject parent, string? picture)
    {
        // The returned image sits on a child of the frame, so callers reach the frame itself
        // through Object.Parent.
        var frame = parent.AddChild("Frame");
        frame.Add(new Panel("#14705A", 12));
        var image = frame.AddChild("Picture").Fill(4, 4, 4, 4);
        image.Add(new LocalizedRectTransform());
        return image.Add(new Image(picture == null ? null : Stages.Picture.Load(picture)) { KeepAspect = true });
    }

    /// <summary>Takes its size in a window of this width.</summary>
    public void Arrange(float width, bool isLow)
    {
        // A low window overrules a wide one. At a width of 400 that isn't low, the sheet is 376
        // wide and 108 high.
        var isLarge = !isLow && width >= 600;
        var height = isLarge ? 124 : isLow ? 72 : 108;
        Object.Size = new(MathF.Min(width - 2 * Padding, 600), height);
        Object.Y = isLarge ? 24 : isLow ? 8 : 16;
        var padding = isLow ? 6 : Padding;
        var pictureWidth = isLarge ? 168 : 116;
        // Reads Object.Width, so Size must be set first. With a width of 376 the right margin is
        // 376 - 12 - 116 = 248, which leaves the picture 116.
        Picture.Object.Parent!.Fill(padding, padding, Object.Width - padding - pictureWidth, padding);
        Text.Object.Fill(padding + pictureWidth + (isLarge ? 20 : 14), 6, 16, 6);
        Text.Size = isLarge ? 20 : 16;
    }

    public void Show(string key, string picture)
    {
        Text.Says(key);
        Picture.Picture = Stages.Picture.Load(picture);
        Stage.Motions.Kill(Group);
        Group.FadeTo(1, FadeSeconds);
        // Completed rather than killed, so the scale is back at rest before the next punch starts
        // from it.
        Stage.Motions.Complete(Object);
        Object.PunchScale(new(0.05f), FadeSeconds, swings: 1);
    }

    public void Hide()
    {
        Stage.Motions.Kill(Group);
        Group.FadeTo(0, FadeSeconds);
    }
}
