using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>
/// The input lock: while any lock is held the scene's windows take no clicks, and the table takes none if the lock says so.
/// A module's windows have a <see cref="WindowsManager"/> of their own, and are not blocked.
/// </summary>
public sealed class InputLocker
{
    readonly List<InputLock> locks = [];
    List<WindowsManager> blocked = [];

    /// <summary>True while any lock is held.</summary>
    public bool IsLocked { get; private set; }

    /// <summary>True while a lock is held that blocks the table too.</summary>
    public bool IsGamePlayInputLocked => locks.Exists(l => l.GameplayInputLocked);

    /// <summary>Takes a lock. The caller releases it when its animation or routine ends.</summary>
    public InputLock LockInput(bool lockGamePlayInput)
    {
        var taken = new InputLock(this, lockGamePlayInput);
        locks.Add(taken);
        Apply();
        return taken;
    }

    public bool RemoveInputLock(InputLock released)
    {
        var removed = locks.Remove(released);
        Apply();
        return removed;
    }

    /// <summary>Releases every lock at once, as when a new deal begins. A change of scene does so by itself.</summary>
    public void UnlockInput()
    {
        locks.Clear();
        Apply();
    }

    void Apply()
    {
        if (IsLocked == locks.Count > 0) return;
        IsLocked = locks.Count > 0;
        var scenes = Stage.Current.Scenes;
        if (IsLocked)
        {
            scenes.ScenesEnded += UnlockInput;
            blocked = ProjectContext.GetInstance<WindowsManager>().Alive() is { } bound ? [bound] : scenes.FindAll<WindowsManager>();
        }
        else
        {
            scenes.ScenesEnded -= UnlockInput;
        }
        foreach (var manager in blocked.Where(manager => manager.Alive() != null))
            (manager.Get<Group>() ?? manager.Object.Add(new Group())).SwallowsClicks = IsLocked;
    }

    /// <summary>One lock on the input.</summary>
    public sealed class InputLock(InputLocker locker, bool gameplayInputLocked)
    {
        public bool GameplayInputLocked { get; } = gameplayInputLocked;

        /// <summary>Releases the lock; a second time does nothing.</summary>
        public void Unlock() => locker.RemoveInputLock(this);
    }
}

/// <summary>Lets its object take clicks while the input is locked.</summary>
public sealed class IgnoreInputLocker : Component
{
    protected override void OnCreated() => (Get<Group>() ?? Object.Add(new Group())).IgnoresAbove = true;
}
