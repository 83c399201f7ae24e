/*
 * Builds the losing picture of the finish popup from a coloured back and an icon, and sets both
 * from the bundle when Fill is called.
 */
using Corvane.Stages;

namespace Corvane.LiveOps;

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
        // Build adds the back for each event, so here it is switched off where unwanted.
        gradient.Active = bundle.UseCustomBack;
        icon.Picture = bundle.EventIconWithBack;
    }
}
