using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>The game's lock on its orientation.</summary>
public interface IOrientationLock
{
    void LockOrientationToCurrent();

    /// <summary>Unlocks, and applies a turn that happened meanwhile.</summary>
    void ReleaseOrientationLock();
}

/// <summary>A module's use of the game's orientation lock. Unless the game has enabled it, it does nothing.</summary>
public sealed record Autorotation(IOrientationLock Lock, bool EnabledAutorotation)
{
    public void DisableAutorotation()
    {
        if (EnabledAutorotation) Lock.LockOrientationToCurrent();
    }

    public void EnableAutorotation()
    {
        if (EnabledAutorotation) Lock.ReleaseOrientationLock();
    }
}

/// <summary>Locks the orientation while something in its window moves. A window that is hidden or destroyed releases the lock.</summary>
public sealed class AutorotationHold(Autorotation autorotation, Func<bool> isMoving) : Component
{
    bool isHeld;

    protected override void OnLateUpdate() => Hold(isMoving());

    protected override void OnDisabled() => Hold(false);

    void Hold(bool hold)
    {
        if (hold == isHeld) return;
        isHeld = hold;
        if (hold) autorotation.DisableAutorotation();
        else autorotation.EnableAutorotation();
    }
}
