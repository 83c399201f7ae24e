using Corvane.Stages;

namespace Corvane.Game.Shell;

/// <summary>Keeps the display on while the player thinks, unless they let it go dark.</summary>
public sealed class AutolockController : Component
{
    bool isAllowed, isInFront = true;

    /// <summary>Whether the display may go dark after the system's own time.</summary>
    public void SetAutolock(bool isAllowed)
    {
        this.isAllowed = isAllowed;
        Apply();
    }

    protected override void OnFocusChanged(bool focused)
    {
        isInFront = focused;
        Apply();
    }

    void Apply() => Stage.Host.KeepsDisplayOn = isInFront && !isAllowed;
}
