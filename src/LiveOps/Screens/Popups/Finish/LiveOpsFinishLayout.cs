using System.Numerics;
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>The picture of the popup that closes an event.</summary>
public abstract class LiveOpsFinishLayout : Component
{
    /// <summary>Whether the pictures of the template stay, in place of the event's.</summary>
    public bool KeepTemplateSprites { get; init; }

    public void Show(LiveOpsController controller)
    {
        Object.Active = true;
        if (!KeepTemplateSprites && controller is { CurrentEvent: { } ended, CurrentEventBundleData: { } bundle }) Fill(ended, bundle);
    }

    public void Hide() => Object.Active = false;

    protected abstract void Fill(LiveOpsEvent ended, LiveOpsBundleData bundle);

    protected static QualityAward? AwardOf(LiveOpsBundleData bundle, int quality) =>
        bundle.GetCustomAwards().FirstOrDefault(award => award.Quality == quality);

    /// <summary>Adds awards that fan out from left to right, each larger than the one before.</summary>
    protected static AwardView[] AddFan(SceneObject layout, int count)
    {
        var fan = layout.AddChild("Fan");
        fan.Add(new KeepAspect { By = AspectBy.Inside, Ratio = 1.5f });
        return [.. Enumerable.Range(0, count).Select(i =>
        {
            var share = count == 1 ? 1 : i / (count - 1f);
            var middle = new Vector2(count == 1 ? 0.5f : float.Lerp(0.24f, 0.68f, share), 0.5f);
            var half = new Vector2(1 / 1.5f, 1) * float.Lerp(0.28f, 0.39f, share);
            var place = fan.AddChild("Place");
            place.AnchorMin = middle - half;
            place.AnchorMax = middle + half;
            place.Angle = count == 1 ? 0 : float.Lerp(10, -6, share);
            return AwardView.AddTo(place);
        })];
    }
}
