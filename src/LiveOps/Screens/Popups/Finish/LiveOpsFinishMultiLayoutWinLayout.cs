/*
 * Builds fans of one, three and five award views, of which Fill shows one, chosen by how many
 * award rewards the event has.
 */
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>Shows every award of the event, in the smallest of its fans that holds them all.</summary>
public sealed class LiveOpsFinishMultiLayoutWinLayout(LiveOpsFinishMultiLayoutWinLayout.XAwardLayout[] layouts) : LiveOpsFinishLayout
{
    public sealed record XAwardLayout(SceneObject LayoutObj, AwardView[] AwardViews)
    {
        public int MaxCards => AwardViews.Length;
    }

    public static LiveOpsFinishLayout Build(SceneObject layout)
    {
        return layout.Add(new LiveOpsFinishMultiLayoutWinLayout([AddLayout(1), AddLayout(3), AddLayout(5)]));

        XAwardLayout AddLayout(int count)
        {
            var fan = layout.AddChild($"{count} awards").Fill();
            return new(fan, AddFan(fan, count));
        }
    }

    protected override void Fill(LiveOpsEvent ended, LiveOpsBundleData bundle)
    {
        // In ascending order, as the views are filled from the end. A value is one below its
        // award's quality: values 0 and 2 in the fan of three put quality 3 last, quality 1 in the
        // middle, and nothing first.
        var values = ended.Implementation.LevelsProgress.Rewards
            .Where(reward => reward.type == LiveOpsSequenceReward.Award)
            .Select(reward => reward.value)
            .Order()
            .ToList();
        // Two awards get the fan of three. Six fit nowhere, so the largest fan shows the best
        // five.
        var chosen = layouts.Where(layout => layout.MaxCards >= values.Count).MinBy(layout => layout.MaxCards) ?? layouts.MaxBy(layout => layout.MaxCards);
        foreach (var layout in layouts) layout.LayoutObj.Active = layout == chosen;
        // The best award takes the last view.
        for (var fromEnd = 1; fromEnd <= chosen?.MaxCards; fromEnd++)
            chosen.AwardViews[^fromEnd].Show(fromEnd <= values.Count ? AwardOf(bundle, values[^fromEnd] + 1) : null);
    }
}
