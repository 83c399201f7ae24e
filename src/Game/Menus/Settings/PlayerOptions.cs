using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;

namespace Corvane.Game.Menus;

/// <summary>Where the choices on the settings screen are kept.</summary>
public sealed record PlayerOptions(
    IDataProvider Store,
    HapticsController Haptics,
    AutolockController Autolock,
    HandModeProvider Hand,
    ISuitsModeProvider Suits,
    IDrawModeProvider Draw,
    ScoringModeProvider Scoring)
{
    const string AutolockKey = "autolock";

    /// <summary>Whether the display may go dark after the system's own time.</summary>
    public bool IsAutolockOn
    {
        get => Store.GetValue(AutolockKey, false);
        set
        {
            Store.SetValue(AutolockKey, value);
            Autolock.SetAutolock(value);
        }
    }
}
