/*
 * Runs one motion at a time on the banner's scale and opacity and on the width of its slot. Show
 * and Hide first complete a running motion, then build a sequence for Play, which records the new
 * state, switches the slot on or off and calls back at the end. Without animation the same
 * sequence is completed at once.
 */
using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Adapters;

/// <summary>Lets the tournament's banner grow into the main screen's row, and shrink out of it. A full row scrolls to it first.</summary>
public sealed class TournamentsBannerAnimation(Group banner, BannerSlot slot) : IBannerAnimation
{
    const double AnimationDuration = 0.5;
    /// <summary>
    /// Seconds for the whole way; scrolling back from 0.4 takes 0.2.
    /// </summary>
    const double ScrollDuration = 0.5;
    const int BannersWithoutScroll = 2;

    Motion? running;
    bool isShown;

    public bool IsPlaying => running is { IsPlaying: true };

    public void Show(bool animated, Action? callback)
    {
        DoFinalize();
        if (isShown)
        {
            callback?.Invoke();
            return;
        }
        slot.Root.Active = true;
        var motion = new Sequence();
        // The slot is active by now and counts itself, so a third banner in portrait comes here:
        // it gets its full width of 320 at once, the row scrolls to its end, and then the banner
        // grows.
        if (animated && slot.Windows.Orientation == LumoScreenOrientation.Portrait && slot.Row.ActiveBannersCount > BannersWithoutScroll)
        {
            SetRoom(1);
            motion.Append(Scroll(0, 1));
            motion.Append(Change(0, 1, SetLook));
        }
        else
        {
            SetRoom(0);
            motion.Append(Change(0, 1, SetLook)).Join(Change(0, 1, SetRoom));
        }
        // Hides the banner at the start, as it could otherwise be seen at its earlier size while
        // the row scrolls.
        SetLook(0);
        Play(motion, animated, shown: true, callback);
    }

    public void Hide(bool animated, Action? callback)
    {
        DoFinalize();
        var motion = new Sequence();
        // The row goes back to its start whenever its width changes, so it is scrolled there first.
        if (animated && slot.Row.ScrollRect.Position.X is > 0.01f and var scrolled) motion.Append(Scroll(scrolled, 0));
        motion.Append(Change(1, 0, SetLook)).Join(Change(1, 0, SetRoom));
        Play(motion, animated && isShown, shown: false, callback);
    }

    public void DoFinalize() => running?.Complete();

    static Motion Change(float from, float to, Action<float> set) => Moves.Count(from, to, AnimationDuration, set).Ease(Ease.Linear);

    /// <summary>Scrolls the row between two shares of its way.</summary>
    Motion Scroll(float from, float to) =>
        Moves.Count(from, to, ScrollDuration * Math.Abs(to - from), share => slot.Row.ScrollRect.Position = new(share, 1)).Ease(Ease.Linear);

    void Play(Sequence motion, bool animated, bool shown, Action? callback)
    {
        running = motion.RealTime().On(banner).OnCompleted(() =>
        {
            // Cleared before the callback, so that a Show or Hide called from there finds nothing
            // to complete.
            running = null;
            isShown = shown;
            slot.Root.Active = shown;
            callback?.Invoke();
        });
        if (!animated) DoFinalize();
    }

    void SetLook(float share)
    {
        banner.Alpha = share;
        banner.Object.Scale = new Vector2(share);
    }

    void SetRoom(float share) => slot.Root.Get<SizeHint>()?.PreferredWidth = share * BannerSlot.Size.X;
}
