using System.Numerics;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Whether a sheet comes on top of the one below, or in its place.</summary>
public enum ModalOpenType
{
    New,
    Change,
}

/// <summary>Moves sheets that lie on one another: a new one rises while the one below steps back and darkens, or it comes from the side in place of the other.</summary>
public sealed class ModalWindowTransition(LumoTransitionType type, ModalOpenType openType) : IWindowTransition
{
    const float ScaleFactor = 0.95f, Offset = 12;

    public void Transition(SceneObject oldWindow, SceneObject newWindow, Action onComplete)
    {
        var isForward = type == LumoTransitionType.Forward;
        var (moving, still) = isForward ? (newWindow, oldWindow) : (oldWindow, newWindow);
        var (sheet, below) = (moving.Get<ModalWindowBehaviour>(), still.Get<ModalWindowBehaviour>());
        var content = sheet?.Content ?? moving;
        var away = openType == ModalOpenType.New ? new Vector2(0, -oldWindow.Height) : new Vector2(content.Width, 0);
        if (isForward) content.Position = away;
        else moving.MoveToFront();

        // One background at a time darkens the screen: that of the sheet that rests.
        sheet?.Background.Active = false;
        sheet?.Mask?.Enabled = openType == ModalOpenType.Change;
        if (!isForward) below?.Background.Active = true;
        Play(content.MoveTo(isForward ? Vector2.Zero : away, LumoTransition.AnimationDuration)).OnEnded(() =>
        {
            onComplete();
            content.Position = Vector2.Zero;
            sheet?.Mask?.Enabled = false;
            if (!isForward || openType == ModalOpenType.New) return;

            sheet?.Background.Active = true;
            below?.Background.Active = false;
        });

        if (openType == ModalOpenType.Change) below?.PlayContentBlackout(type);
        else if (below == null) sheet?.PlayBackgroundFade(type);
        else StepBack(below, isForward);
    }

    internal static Motion Play(Motion motion) => motion.Ease(LumoTransition.Curve).RealTime();

    /// <summary>Lets the sheet below shrink and darken a little, or takes that back.</summary>
    static void StepBack(ModalWindowBehaviour below, bool isBack)
    {
        const double blackoutSeconds = 0.15;
        var raised = Offset / ScaleFactor + below.Content.Height * (1 - ScaleFactor) / 2;
        Play(below.Content.ScaleTo(isBack ? ScaleFactor : 1, LumoTransition.AnimationDuration));
        Play(below.Content.MoveYTo(isBack ? raised : 0, LumoTransition.AnimationDuration));
        Play(below.FullBlackout.FadeTo(isBack ? 1 : 0, blackoutSeconds)).Delay(isBack ? blackoutSeconds : 0);
    }
}

/// <summary>Names the parts of a sheet that a <see cref="ModalWindowTransition"/> moves and darkens.</summary>
public sealed class ModalWindowBehaviour : Component
{
    public required SceneObject Content { get; init; }

    /// <summary>Darkens the screen behind the sheet.</summary>
    public required SceneObject Background { get; init; }

    /// <summary>Darkens the content while another one comes in its place.</summary>
    public required Group ContentBlackout { get; init; }

    /// <summary>Darkens the whole sheet while another one lies on it.</summary>
    public required Group FullBlackout { get; init; }

    /// <summary>Cuts the content to the sheet while it moves in from the side.</summary>
    public Mask? Mask { get; init; }

    internal void PlayBackgroundFade(LumoTransitionType type)
    {
        Background.Active = true;
        var fade = Background.Get<Group>() ?? Background.Add(new Group());
        Fade(fade, type).OnEnded(() =>
        {
            fade.Alpha = 1;
            // On a phone the sheet covers the screen.
            Background.Active = type == LumoTransitionType.Forward && ScreenUtils.IsTablet;
        });
    }

    internal void PlayContentBlackout(LumoTransitionType type) => Fade(ContentBlackout, type).OnEnded(() => ContentBlackout.Alpha = 0);

    protected override void OnDisabled()
    {
        Content.Scale = Vector2.One;
        ContentBlackout.Alpha = FullBlackout.Alpha = 0;
    }

    static Motion Fade(Group group, LumoTransitionType type)
    {
        var appears = type == LumoTransitionType.Forward;
        group.Alpha = appears ? 0 : 1;
        return ModalWindowTransition.Play(group.FadeTo(appears ? 1 : 0, LumoTransition.AnimationDuration));
    }
}
