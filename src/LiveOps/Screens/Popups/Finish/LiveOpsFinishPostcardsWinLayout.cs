/*
 * Builds a fan of three views, which Fill gives the awards of quality 1, 2 and 3 from left to
 * right.
 */
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>Shows the postcards of the three frame styles.</summary>
public sealed class LiveOpsFinishPostcardsWinLayout(AwardView[] postcards) : LiveOpsFinishLayout
{
    public static LiveOpsFinishLayout Build(SceneObject layout) => layout.Add(new LiveOpsFinishPostcardsWinLayout(AddFan(layout, 3)));

    protected override void Fill(LiveOpsEvent ended, LiveOpsBundleData bundle)
    {
        // A quality that the bundle lacks gives null, which empties its view.
        for (var i = 0; i < postcards.Length; i++) postcards[i].Show(AwardOf(bundle, i + 1));
    }
}
