using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Game.Shell;

/// <summary>Keeps the display on while the game has the focus, unless the player lets it go dark.</summary>
public sealed class AutolockController(IDataProvider store) : Component
{
    const string Key = "autolock";

    bool hasFocus = true;

    /// <summary>Whether the display may go dark after the system's own time.</summary>
    public bool IsAutolockOn => store.GetValue(Key, false);

    /// <summary>Stores the player's choice and applies it.</summary>
    public void SetAutolock(bool isOn)
    {
        store.SetValue(Key, isOn);
        Apply();
    }

    protected override void OnCreated() => Apply();

    protected override void OnFocusChanged(bool focused)
    {
        hasFocus = focused;
        Apply();
    }

    void Apply() => Stage.Host.KeepsDisplayOn = hasFocus && !IsAutolockOn;
}
