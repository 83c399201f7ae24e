/*
 * Holds the base of the finish popup's pictures and its four variants: an icon, a medal, three
 * postcards, and a fan sized to the awards. Each variant's Build creates the objects once; Show
 * then switches the layout on and passes the current event and its bundle to Fill, which sets the
 * pictures. Variants with several awards share AddFan for the places and AwardOf for the lookup.
 */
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
        // Switched on even when Fill is skipped, so without an event or its bundle the layout
        // appears with the pictures it already has.
        Object.Active = true;
        if (!KeepTemplateSprites && controller is { CurrentEvent: { } ended, CurrentEventBundleData: { } bundle }) Fill(ended, bundle);
    }

    public void Hide() => Object.Active = false;

    protected abstract void Fill(LiveOpsEvent ended, LiveOpsBundleData bundle);

    /// <summary>
    /// The first match wins; null if there is none, which AwardView shows as an empty view.
    /// </summary>
    protected static QualityAward? AwardOf(LiveOpsBundleData bundle, int quality) =>
        bundle.GetCustomAwards().FirstOrDefault(award => award.Quality == quality);

    /// <summary>Adds awards that fan out from left to right, each larger than the one before.</summary>
    protected static AwardView[] AddFan(SceneObject layout, int count)
    {
        var fan = layout.AddChild("Fan");
        fan.Add(new KeepAspect { By = AspectBy.Inside, Ratio = 1.5f });
        return [.. Enumerable.Range(0, count).Select(i =>
        {
            // Runs from 0 to 1 across the fan: 0, 0.5 and 1 for three awards. A single award gets
            // 1, and so the full size, which also avoids dividing 0 by 0.
            var share = count == 1 ? 1 : i / (count - 1f);
            var middle = new Vector2(count == 1 ? 0.5f : float.Lerp(0.24f, 0.68f, share), 0.5f);
            // Anchors are shares of a fan 1.5 times as wide as high, so the width is divided by
            // 1.5 to make the place square. The last half is 0.26 by 0.39, which in a fan of 150
            // by 100 spans 78 by 78.
            var half = new Vector2(1 / 1.5f, 1) * float.Lerp(0.28f, 0.39f, share);
            var place = fan.AddChild("Place");
            place.AnchorMin = middle - half;
            place.AnchorMax = middle + half;
            // Three awards are turned by 10, 2 and -6.
            place.Angle = count == 1 ? 0 : float.Lerp(10, -6, share);
            return AwardView.AddTo(place);
        })];
    }
}

/// <summary>Shows the event's icon, on its colours if it asks for that.</summary>
public sealed class LiveOpsFinishLoseLayout(SceneObject gradient, Image icon) : LiveOpsFinishLayout
{
    public static LiveOpsFinishLoseLayout Build(SceneObject layout, LiveOpsBundleData bundle)
    {
        var gradient = layout.AddEventBack(bundle);
        return layout.Add(new LiveOpsFinishLoseLayout(gradient, layout.AddChild("Icon").Fill(20, 20, 20, 20).AddPicture("Picture")));
    }

    protected override void Fill(LiveOpsEvent ended, LiveOpsBundleData bundle)
    {
        // The back exists in any case; the bundle only decides whether it is seen.
        gradient.Active = bundle.UseCustomBack;
        icon.Picture = bundle.EventIconWithBack;
    }
}

/// <summary>Shows the best medal.</summary>
public sealed class LiveOpsFinishMapWinLayout(Image medal) : LiveOpsFinishLayout
{
    public static LiveOpsFinishLayout Build(SceneObject layout) =>
        layout.Add(new LiveOpsFinishMapWinLayout(layout.AddChild("Medal").Fill(12, 12, 12, 12).AddPicture("Picture")));

    /// <summary>
    /// A bundle without awards leaves the medal with a null picture.
    /// </summary>
    protected override void Fill(LiveOpsEvent ended, LiveOpsBundleData bundle) =>
        medal.Picture = bundle.GetCustomAwards().MaxBy(award => award.Quality)?.Sprite;
}

/// <summary>Shows the postcards of the three frame styles.</summary>
public sealed class LiveOpsFinishPostcardsWinLayout(AwardView[] postcards) : LiveOpsFinishLayout
{
    public static LiveOpsFinishLayout Build(SceneObject layout) => layout.Add(new LiveOpsFinishPostcardsWinLayout(AddFan(layout, 3)));

    protected override void Fill(LiveOpsEvent ended, LiveOpsBundleData bundle)
    {
        // Qualities start at 1 and views at 0, hence the shift by one.
        for (var i = 0; i < postcards.Length; i++) postcards[i].Show(AwardOf(bundle, i + 1));
    }
}

/// <summary>Shows every award of the event, in the smallest of its fans that holds them all.</summary>
public sealed class LiveOpsFinishMultiLayoutWinLayout(LiveOpsFinishMultiLayoutWinLayout.XAwardLayout[] layouts) : LiveOpsFinishLayout
{
    public sealed record XAwardLayout(SceneObject LayoutObj, AwardView[] AwardViews)
    {
        public int MaxCards => AwardViews.Length;
    }

    /// <summary>
    /// All fans are built up front in the same layout, so Fill only has to switch between them.
    /// </summary>
    public static LiveOpsFinishLayout Build(SceneObject layout) => layout.Add(new LiveOpsFinishMultiLayoutWinLayout([.. new[] { 1, 3, 5 }.Select(count =>
    {
        var fan = layout.AddChild($"{count} awards").Fill();
        return new XAwardLayout(fan, AddFan(fan, count));
    })]));

    protected override void Fill(LiveOpsEvent ended, LiveOpsBundleData bundle)
    {
        // Other kinds of reward are left out. Equal values stay, each taking a view of its own,
        // and the ascending order puts the best at the end.
        var values = ended.Implementation.LevelsProgress.Rewards.Where(reward => reward.type == LiveOpsSequenceReward.Award).Select(reward => reward.value).Order().ToList();
        // Four awards get the fan of five, and none at all the fan of one. For seven no fan is
        // large enough, so the fan of five is used and the two lowest are not shown.
        var chosen = layouts.Where(layout => layout.MaxCards >= values.Count).MinBy(layout => layout.MaxCards) ?? layouts.MaxBy(layout => layout.MaxCards);
        // In the chosen fan, views beyond the number of awards are cleared: four awards in five
        // places leave the first one empty. A value of 2 looks up quality 3.
        foreach (var layout in layouts) layout.LayoutObj.Active = layout == chosen;
        // The best award takes the last view.
        for (var fromEnd = 1; fromEnd <= chosen?.MaxCards; fromEnd++)
            chosen.AwardViews[^fromEnd].Show(fromEnd <= values.Count ? AwardOf(bundle, values[^fromEnd] + 1) : null);
    }
}
