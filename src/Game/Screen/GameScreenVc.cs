/*
 * Fades the HUD and the table's cover out or in, and shows the tip about landscape when the game
 * field is ready and the tip is due. Hiding and showing share one helper, which either jumps to
 * the end state or plays a motion under an input lock. While the tip is open, escape closes it and
 * goes no further.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>The game screen of a tablet, tall or wide, and of an upright phone.</summary>
public sealed class GameScreenVc(GameScreenParts parts, InputLocker inputLocker) : GameScreen(parts)
{
    public required GameScreenAnimationsHandler Animations { get; init; }

    /// <summary>The tip that a phone can be turned.</summary>
    public required ChangeToLandscapeTutorialPopup LandscapeTip { get; init; }

    public override bool ToResultsButtonShown => Animations.ToResults.Shown;

    public override void HideUI(bool instant, Action? onHidden) => Fade(instant, View.Fade.HideInstant, View.Fade.Hide, onHidden);

    public override void ShowUI(bool instant, Action? onShown) => Fade(instant, View.Fade.ShowInstant, View.Fade.Show, onShown);

    public override void OnGameFieldReady()
    {
        if (LandscapeTip.IsDue) ShowLandscapeTutorial(instant: false);
    }

    public override void ShowLandscapeTutorial(bool instant) => LandscapeTip.Show(instant);

    protected override void OnEscape()
    {
        if (LandscapeTip.Object.Active) LandscapeTip.Close();
        else base.OnEscape();
    }

    void Fade(bool instant, Action jump, Func<Motion> play, Action? onFaded)
    {
        if (instant)
        {
            jump();
            // An instant fade takes no lock, and its callback runs before the method returns.
            onFaded?.Invoke();
            return;
        }
        // Held until the motion ends, then released before the callback, so that onFaded runs
        // without this lock.
        var inputLock = inputLocker.LockInput(lockGamePlayInput: true);
        play().OnEnded(() =>
        {
            inputLock.Unlock();
            onFaded?.Invoke();
        });
    }
}
