using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>An award's picture with its frame.</summary>
public sealed record AwardView(Image AwardImage, Image FrameImage)
{
    /// <summary>The part of a frame's side that lies around the picture, on each edge.</summary>
    const float FrameRim = 0.1f;

    /// <summary>Fills a square object with the two pictures.</summary>
    public static AwardView AddTo(SceneObject square) => new(square.AddPicture("Award"), square.AddPicture("Frame"));

    /// <summary>Shows a picture, within its frame if it has one; nulls show nothing.</summary>
    public void Show(Picture? award, Picture? frame)
    {
        var rim = frame == null ? 0 : FrameRim;
        AwardImage.Picture = award;
        AwardImage.Object.AnchorMin = new(rim);
        AwardImage.Object.AnchorMax = new(1 - rim);
        FrameImage.Picture = frame;
    }

    public void Show(QualityAward? award) => Show(award?.Sprite, award?.Frame);
}
