/*
 * Builds a finish picture of one medal, which Fill takes from the award with the highest quality.
 */
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>Shows the best medal.</summary>
public sealed class LiveOpsFinishMapWinLayout(Image medal) : LiveOpsFinishLayout
{
    public static LiveOpsFinishLayout Build(SceneObject layout) =>
        layout.Add(new LiveOpsFinishMapWinLayout(layout.AddChild("Medal").Fill(12, 12, 12, 12).AddPicture("Picture")));

    /// <summary>
    /// Without awards MaxBy returns null, and the picture becomes null.
    /// </summary>
    protected override void Fill(LiveOpsEvent ended, LiveOpsBundleData bundle) =>
        medal.Picture = bundle.GetCustomAwards().MaxBy(award => award.Quality)?.Sprite;
}
