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
    ScoringModeProvider Scoring);
