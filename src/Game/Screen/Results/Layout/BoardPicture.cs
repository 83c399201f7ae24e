using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>A picture of the board with a white border and a shadow.</summary>
public sealed class BoardPicture(Image image, Color shadow) : Component
{
    const float Corner = 28;

    public Picture? Picture => image.Picture;

    public required Group Group { get; init; }

    public float BorderSize
    {
        get;
        set
        {
            field = value;
            var inside = image.Object.Parent!.Fill(value, value, value, value);
            inside.Get<Mask>()!.Corner = Corner - value;
        }
    }

    public static BoardPicture Build(SceneObject o, Picture? picture, Color shadow)
    {
        o.Add(new Panel(Color.White, Corner) { TakesClicks = false, Shadow = new(24, 8, shadow.Alpha(0.35f)) });
        var inside = o.AddChild("Inside").Fill();
        inside.Add(new Mask());
        var shown = inside.AddChild("Picture");
        // The border is equally wide all round, so what it leaves has other proportions unless the picture is square.
        if (picture != null) shown.Add(new KeepAspect { By = AspectBy.Covering, Ratio = picture.Size.X / picture.Size.Y });
        return o.Add(new BoardPicture(shown.Add(new Image(picture) { TakesClicks = false }), shadow) { Group = o.Add(new Group()) });
    }

    /// <summary>Builds an invisible copy in front of everything in the window.</summary>
    public BoardPicture AddCopy(SceneObject window)
    {
        var copy = Build(window.AddChild("Flying board"), Picture, shadow);
        copy.Group.Alpha = 0;
        return copy;
    }

    /// <summary>
    /// Puts a copy on its way from the middle of the window to the original. Both ends are read again, since the window may be resized
    /// meanwhile.
    /// </summary>
    /// <param name="original">The picture in its frame.</param>
    /// <param name="startScale">How much larger than the original the copy begins.</param>
    /// <param name="share">How far it has come, from 0 to 1.</param>
    public void Approach(BoardPicture original, float startScale, float share)
    {
        Object.Size = original.Object.Size;
        BorderSize = original.BorderSize;
        Object.Position = Object.Parent!.ToLocal(original.Object.WorldPosition) * share;
        Object.Scale = new(float.Lerp(startScale, 1, share));
    }

    /// <summary>A window that is read from right to left is mirrored; the cards must not be.</summary>
    protected override void OnLateUpdate() => image.Object.Scale = new(MathF.CopySign(1, Object.World.GetDeterminant()), 1);
}
