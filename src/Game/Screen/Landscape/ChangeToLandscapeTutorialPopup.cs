/*
 * Shows a timed tip and keeps its icon turning meanwhile. Build leaves the popup inactive; Show
 * records the showing with the provider, locks input for the opening delay, then fades the tip in,
 * holds it and fades it out. The icon runs on a second motion that restarts itself, so Close has
 * to stop both motions before hiding the object.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>
/// The tip that the game can be played in a wide window, with a sign that turns again and again. Turning the phone destroys it with
/// its screen.
/// </summary>
public sealed class ChangeToLandscapeTutorialPopup(ChangeToLandscapeTutorialProvider provider, InputLocker inputLocker) : Component
{
    const double ShowDelay = 2, FadeSeconds = 1, VisibleSeconds = 3, InstantVisibleSeconds = 0.2;
    const double IconFadeSeconds = 0.5, IconTurnSeconds = 1, IconHoldSeconds = 0.3;

    Motion? showing, turning;

    public required Group Group { get; init; }

    public required Image Icon { get; init; }

    /// <summary>Whether the player has yet to be told.</summary>
    public bool IsDue => provider.ShouldShowTutorial;

    public static ChangeToLandscapeTutorialPopup Build(SceneObject o, ChangeToLandscapeTutorialProvider provider, InputLocker inputLocker)
    {
        o.Active = false;
        o.Anchor = new(0.5f, 0);
        o.Pivot = new(0.5f, 0);
        o.Y = 88;
        o.Size = new(320, 84);
        o.Add(new Panel(Felt.PanelColor.Alpha(0.92f), 20)).Shaded();
        var icon = o.AddChild("Icon");
        icon.Anchor = new(0, 0.5f);
        icon.X = 38;
        icon.Size = new(40);
        var text = o.AddFeltText("landscape_tutorial_text", ProjectFontStyle.CalloutDefault);
        // The wide side margins keep the text clear of the icon and the close button.
        text.Object.Fill(72, 8, 52, 8);
        text.Align = new(0, 0.5f);
        text.LeastSize = 11;
        var popup = o.Add(new ChangeToLandscapeTutorialPopup(provider, inputLocker)
        {
            // It can be closed while its own lock holds.
            Group = o.Add(new Group { Alpha = 0, IgnoresAbove = true }),
            Icon = icon.Add(new Image("pictures/icons/rotate") { Color = Color.White.Alpha(0) }),
        });
        var close = HudButton.BuildRound(o.AddChild("Close"), "close").Does(popup.Close).Object;
        close.Anchor = new(1, 0.5f);
        close.X = -30;
        return popup;
    }

    public void Show(bool instant)
    {
        // Stops an earlier showing first, so that two sequences never fade the same group.
        Close();
        // Counted before the delay, so a tip closed before it appears still uses up its showing.
        provider.OnTutorialShown();
        Object.Active = true;
        Group.Alpha = 0;
        var inputLock = inputLocker.LockInput(lockGamePlayInput: true);
        // A normal showing takes 2 + 1 + 3 + 1 = 7 seconds, with input locked for the first 2; an
        // instant one takes 0.2.
        var (delay, fade, visible) = instant ? (0, 0, InstantVisibleSeconds) : (ShowDelay, FadeSeconds, VisibleSeconds);
        showing = new Sequence()
            .Pause(delay)
            .Call(() => inputLock.Unlock())
            .Append(Group.FadeTo(1, fade))
            .Call(TurnIcon)
            .Pause(visible)
            .Append(Group.FadeTo(0, fade))
            .On(this)
            .OnCompleted(Close)
            .OnEnded(inputLock.Unlock);
    }

    /// <summary>
    /// Works before the first Show too, when both motions are still null.
    /// </summary>
    public void Close()
    {
        showing?.Kill();
        turning?.Kill();
        Object.Active = false;
    }

    /// <summary>
    /// One round lasts 0.5 + 1 + 0.3 + 0.5 = 2.3 seconds, then completion starts the next.
    /// </summary>
    void TurnIcon()
    {
        // The icon is transparent between rounds, so its jump back from 90 degrees goes unseen.
        Icon.Object.Angle = 0;
        turning = new Sequence()
            .Append(Icon.FadeTo(1, IconFadeSeconds))
            .Append(Icon.Object.AngleTo(90, IconTurnSeconds).Ease(Ease.InOutQuad))
            .Pause(IconHoldSeconds)
            .Append(Icon.FadeTo(0, IconFadeSeconds))
            .On(this)
            .OnCompleted(TurnIcon);
    }
}
