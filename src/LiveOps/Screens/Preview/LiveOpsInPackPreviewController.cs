/*
 * Builds the preview panel and supplies its pictures, while the base class times the fades and
 * places it. ChangeView makes a level current before it calls SetPreviewData, which fetches that
 * level's picture. Pictures gather until OnScreenHide calls UnloadPreviews.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>A level preview whose pictures lie in the event's level pack, under "preview/" and the level's id.</summary>
public sealed class LiveOpsInPackPreviewController(LiveOpsController controller) : LiveOpsLevelPreviewController
{
    const string PrePath = "preview";

    /// <summary>
    /// A set, so that a picture fetched again for the same level is unloaded only once.
    /// </summary>
    readonly HashSet<Picture> previewSprites = [];

    public static LiveOpsInPackPreviewController Build(SceneObject preview, EventHeader header, LiveOpsController controller)
    {
        var panel = preview.Fill().AddChild("Panel");
        panel.Size = new(168, 124);
        // Puts the pivot 0.08 * 124 = 9.92 below the panel, room for the arrow's tip: half the
        // diagonal of a 14 square is 9.9.
        panel.Pivot = new(0.5f, -0.08f);
        panel.Add(new Panel(Color.White, 14) { Shadow = new(16, 4, "#062A2355") });
        var arrow = panel.AddChild("Arrow");
        arrow.Anchor = new(0.5f, 0);
        arrow.Size = new(14);
        arrow.Angle = 45;
        arrow.Add(new Panel(Color.White, 2));
        var picture = panel.AddPicture("Picture");
        picture.Object.Fill(8, 8, 8, 8);
        return preview.Add(new LiveOpsInPackPreviewController(controller)
        {
            Button = panel.Add(new Button()),
            Arrow = arrow,
            TitleBar = header.Bar,
            PreviewImage = picture,
            Fade = preview.Add(new Group { Alpha = 0, TakesClicks = false }),
        });
    }

    protected override void SetPreviewData()
    {
        PreviewImage.Picture = controller.GetSpriteFromLevelsPack($"{PrePath}/{Level?.LevelId}");
        // Without a picture the whole panel disappears, with the arrow, which is its child.
        Button.Object.Active = PreviewImage.Picture != null;
        if (PreviewImage.Picture is { } picture) previewSprites.Add(picture);
    }

    protected override void UnloadPreviews()
    {
        foreach (var picture in previewSprites) controller.ResourceManager.UnloadResource(picture);
        previewSprites.Clear();
    }
}
