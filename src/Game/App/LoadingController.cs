using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Game.App;

/// <summary>The picture that the program starts with. The services and the first scene are built behind it, so that nothing stutters when it goes.</summary>
public sealed class LoadingController : Component
{
    const double WaitSeconds = 1, FadeSeconds = 0.25;

    double shownAt;
    bool isLeaving;

    /// <summary>Whether the picture still hides the scene.</summary>
    public static bool IsCovering => Instance is { isLeaving: false };

    static LoadingController? Instance => Stage.Current.Scenes.Lasting.Root.GetBelow<LoadingController>();

    /// <summary>Puts the picture in front of everything, the white overlay included, unless it is there already. It needs no service.</summary>
    public static LoadingController Show(Stage stage)
    {
        if (Instance is { } shown) return shown;
        var loading = new LoadingController { shownAt = stage.Time.Real };
        stage.Scenes.Lasting.Root.AddChild("Loading", o =>
        {
            o.Layer = WhiteUI.Layer;
            o.Add(new Group());
            o.Add(loading);
            var camera = o.AddChild("Camera").Add(new Camera { Depth = WhiteUI.Depth + 1, Sees = WhiteUI.Layer });
            var cover = o.AddChild("Cover");
            cover.Add(new Canvas { Camera = camera });
            cover.Add(new Panel("#F3F5F3"));
            var fan = cover.AddChild("Fan");
            fan.AnchorMin = new(0.2f, 0.38f);
            fan.AnchorMax = new(0.8f, 0.66f);
            fan.Size = default;
            fan.Add(new Image("pictures/fan") { KeepAspect = true });
        });
        return loading;
    }

    /// <summary>Runs something as soon as the player sees the picture.</summary>
    public void WhenShown(Action onShown) => Run(WaitUntilShown(onShown));

    /// <summary>Opens the first scene at once, and uncovers it when the picture has been seen for a second.</summary>
    public void LoadStartScene(Action openFirstScene)
    {
        Run(Leave());
        openFirstScene();
    }

    IEnumerator<Wait> WaitUntilShown(Action onShown)
    {
        yield return Wait.Until(() => Stage.Host.HasShownPicture);
        shownAt = Stage.Time.Real;
        onShown();
    }

    IEnumerator<Wait> Leave()
    {
        // On a slow machine the second is over by now, and the scene still needs its first frames.
        const int framesToBuildScene = 3;
        yield return Wait.Frames(framesToBuildScene);
        yield return Wait.RealSeconds(shownAt + WaitSeconds - Stage.Time.Real);
        isLeaving = true;
        var group = Object.Get<Group>()!;
        group.TakesClicks = false;
        yield return Wait.For(group.FadeTo(0, FadeSeconds));
        Object.Destroy();
    }
}
