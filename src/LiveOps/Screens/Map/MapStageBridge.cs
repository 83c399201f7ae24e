/*
 * Joins a padlock and the clouds behind it into one barrier between stages, driven through
 * SetState. The clouds carry the lock state, and IsUnlocked reads it from them. An animated unlock
 * plays on the padlock, whose steps are translated into bridge states for the caller's callback.
 */
namespace Corvane.LiveOps;

/// <summary>The steps of a bridge's unlock animation.</summary>
public enum StageBridgeAnimationState
{
    None = 0,
    Start = 1,
    LockerUnlock = 2,
    LockerDone = 3,
    Done = 4,
}

/// <summary>What parts two stages of a map: a padlock on clouds.</summary>
public sealed class MapStageBridge : MapElementWithBackground
{
    public required LockerController Locker { get; init; }

    public required CloudsController Clouds { get; init; }

    public bool IsUnlocked => Clouds.IsUnlocked;

    /// <summary>Locks or unlocks it. Only unlocking can be animated.</summary>
    public void SetState(bool isUnlocked, bool isAnimated, Action<StageBridgeAnimationState>? onAnimationStateChanged = null)
    {
        // Set before the padlock starts to play, so the clouds already have the new state when the
        // callback hears of the first step.
        Clouds.IsUnlocked = isUnlocked;
        if (!isAnimated) Locker.SetState(isUnlocked, isAnimated: false);
        else if (isUnlocked) Locker.SetState(isUnlocked: true, isAnimated: true, Stepped, Ended);

        void Stepped(LockerAnimationState step)
        {
            if (step == LockerAnimationState.Start) onAnimationStateChanged?.Invoke(StageBridgeAnimationState.Start);
            if (step == LockerAnimationState.ArcX) onAnimationStateChanged?.Invoke(StageBridgeAnimationState.LockerUnlock);
        }

        void Ended()
        {
            // Both are sent in one go: LockerDone is followed at once by Done.
            onAnimationStateChanged?.Invoke(StageBridgeAnimationState.LockerDone);
            onAnimationStateChanged?.Invoke(StageBridgeAnimationState.Done);
        }
    }

    public void ApplyScrollRectValues(float viewHeight, float contentHeight) => Clouds.ApplyScrollRectValues(viewHeight, contentHeight, -Object.Y);
}
