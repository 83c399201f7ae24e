using Corvane.LiveOps;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Adapters;

/// <summary>Lets the event's banner grow into its place in the main screen's row, and shrink out of it. The row centres itself meanwhile.</summary>
/// <param name="banner">What is shown and hidden.</param>
/// <param name="slot">Its place.</param>
public sealed class CorvaneLiveOpsBannerAnimation(SceneObject banner, BannerSlot slot) : IBannerAnimation
{
    const double AnimationDuration = 0.5, HideDelay = 1;

    readonly Group fade = banner.Get<Group>() ?? banner.Add(new Group());
    readonly SizeHint room = slot.Root.Get<SizeHint>() ?? slot.Root.Add(new SizeHint());
    Motion? running;
    Action? lastShowCallback;

    /// <summary>How far the banner is there, from 0 to 1.</summary>
    float presence;

    /// <summary>Raised when the banner has arrived.</summary>
    public event Action? OnComplete;

    public bool IsPlaying => running is { IsPlaying: true };

    public void Show(bool animated, Action? callback)
    {
        running?.Complete();
        lastShowCallback = callback;
        banner.Active = true;
        SetBannerRootActive(true);
        SetPresence(0);
        running = MoveTo(1, animated).OnCompleted(() =>
        {
            DoFinalize();
            slot.Row.CheckTablet();
            OnComplete?.Invoke();
        });
        if (!animated) running.Complete();
    }

    public void Hide(bool animated, Action? callback)
    {
        running?.Complete();
        running = MoveTo(0, animated).Delay(HideDelay).OnCompleted(() =>
        {
            SetBannerRootActive(false);
            callback?.Invoke();
            slot.Row.CheckTablet();
        });
        if (banner.GetBelow<LiveOpsBannerView>(withInactive: true) == null) running.Complete();
    }

    /// <summary>Runs the callback of a show that is still on its way.</summary>
    public void DoFinalize()
    {
        var callback = lastShowCallback;
        lastShowCallback = null;
        callback?.Invoke();
    }

    /// <summary>Ends a running show or hide at once, in its final state.</summary>
    public void OnOrientationChanged(LumoScreenOrientation orientation)
    {
        if (IsPlaying) running?.Complete();
    }

    public void SetBannerRootActive(bool active) => slot.Root.Active = active;

    Motion MoveTo(float target, bool animated) => Moves.Count(presence, target, animated ? AnimationDuration : 0, SetPresence).Ease(Ease.Linear).On(banner);

    void SetPresence(float value)
    {
        presence = value;
        room.PreferredWidth = value * BannerSlot.Size.X;
        fade.Alpha = value;
        banner.Scale = new(value);
    }
}
