using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.App;

/// <summary>The picture that the program starts with. The first scene is built and drawn behind it, so that nothing stutters when it goes.</summary>
public sealed class LoadingController : Component
{
    const double WaitSeconds = 1, FadeSeconds = 0.25;

    bool isLeaving;

    /// <summary>Whether the picture still hides the scene.</summary>
    public static bool IsCovering => Stage.Current.Scenes.Lasting.Root.GetBelow<LoadingController>() is { isLeaving: false };

    /// <summary>Puts the picture in front of everything, the white overlay included.</summary>
    public static LoadingController Show(WhiteUI white)
    {
        var cover = white.Object.AddChild("Loading", o =>
        {
            o.Fill();
            o.Add(new Group());
            o.Add(new Panel("#F3F5F3"));
            var fan = o.AddChild("Fan");
            fan.AnchorMin = new(0.2f, 0.38f);
            fan.AnchorMax = new(0.8f, 0.66f);
            fan.Size = default;
            fan.Add(new Image("pictures/fan") { KeepAspect = true });
        });
        return cover.Add(new LoadingController());
    }

    /// <summary>Opens the first scene at once, and shows it after a second.</summary>
    public void LoadStartScene(Action openFirstScene)
    {
        Run(Leave());
        openFirstScene();
    }

    IEnumerator<Wait> Leave()
    {
        yield return Wait.Seconds(WaitSeconds);
        isLeaving = true;
        var group = Object.Get<Group>()!;
        group.TakesClicks = false;
        yield return Wait.For(group.FadeTo(0, FadeSeconds));
        Object.Destroy();
    }
}
