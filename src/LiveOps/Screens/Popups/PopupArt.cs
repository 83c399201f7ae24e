using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>The picture at the top of an event's popups.</summary>
static class PopupArt
{
    /// <summary>Adds a rounded area for it, which is lower on a phone that lies on its side.</summary>
    public static SceneObject AddArt(this SceneObject sheet)
    {
        var art = sheet.AddChild("Art");
        art.Add(new LiveOpsDeviceDependedLayoutElement(
            new(IsTablet: true, new(PreferredHeight: 240)),
            new(IsTablet: false, new(PreferredHeight: 140), LumoScreenOrientation.Landscape),
            new(IsTablet: false, new(PreferredHeight: 220))));
        art.Add(new Mask { Corner = 14 });
        sheet.AddChild("Space").Add(new SizeHint { MinHeight = 2 });
        return art;
    }

    /// <summary>Fills an area with the event's colours.</summary>
    public static SceneObject AddEventBack(this SceneObject art, LiveOpsBundleData bundle)
    {
        var back = art.AddChild("Gradient").Fill();
        back.Add(new Panel());
        back.Add(new LiveOpsGradient(bundle));
        return back;
    }

    /// <summary>Adds rays of light from the middle, for what was won.</summary>
    public static SceneObject AddRays(this SceneObject art)
    {
        var rays = art.AddChild("Rays");
        rays.Size = new(440);
        rays.Add(new Image("pictures/events/rays") { Color = Felt.PaleGold.Alpha(0.4f), TakesClicks = false });
        return rays;
    }
}
