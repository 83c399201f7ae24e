/*
 * Lays the play, next and back buttons over each other in one place at the bottom of the window.
 * AddTo builds them and Show leaves one of them active. The owner sets the place's height through
 * Position and reads Top to learn how much room is left above.
 */
using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>The buttons below the postcards, of which one is shown at a time.</summary>
public sealed record PostcardButtons(Button Play, Button Next, Button BackToActive, PercentOfParentHeight Position)
{
    /// <summary>The height of their upper edge above the bottom of the window.</summary>
    public float Top => Position.Object.Y + Position.Object.Height / 2;

    public static PostcardButtons AddTo(SceneObject window, LiveOpsBundleData bundle)
    {
        var place = window.AddChild("Buttons");
        // The place hangs from the middle of the window's lower edge, so its Y is a height above
        // that edge, as Top needs.
        place.Anchor = new(0.5f, 0);
        place.Size = new(300, 52);
        place.Add(new LiveOpsDeviceDependedRectTransform(
            new(TypeOfMobileDevice.Tablet, Width: 320),
            new(TypeOfMobileDevice.All, LumoScreenOrientation.Landscape, Height: 44),
            new(TypeOfMobileDevice.All, Height: 52)));
        var play = Add("Play", "liveops_postcard_active_play", Color.White, bundle.EventBottomColor);
        play.Object.Add(new LiveOpsDetectableComponent(LiveOpsDetectableComponent.PlayButton));
        play.Object.Add(new LiveOpsColoredObjects(bundle, (LiveOpsColoredObjects.MainColor, play.Object.GetBelow<Caption>(withInactive: true)!)));
        return new(
            play,
            Add("Next", "liveops_postcard_button_next", Color.Black.Alpha(0.28f), Color.White),
            Add("Back to active", "liveops_postcard_button_navigation_closed", Color.Black.Alpha(0.28f), Color.White),
            place.Add(new PercentOfParentHeight()));

        Button Add(string name, string key, Color ground, Color letters)
        {
            var button = place.AddPill(name, key, ground, letters);
            // Each button fills the whole place, so they would cover each other if more than one
            // were active.
            button.Object.Fill();
            return button;
        }
    }

    public void Show(Button shown)
    {
        // A button that isn't one of these three would leave them all hidden.
        foreach (var button in (Button[])[Play, Next, BackToActive]) button.Object.Active = button == shown;
    }
}
