using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Platform;

namespace Corvane.Game.Shell;

/// <summary>How the game turns with a phone. Tablets are always <see cref="Out"/>: they turn freely.</summary>
public enum LandscapeGroup
{
    Out,
    On,
    Full,
    Shift,
    Off,
}

/// <summary>What the test groups that the player is in change about the game. Whoever is in none of them gets the usual game, as does everyone until the groups are known.</summary>
public sealed class CorvaneAbTestsController(IDeviceTypeProvider device) : LumoAbController, IScoringGroups
{
    /// <summary>Deals are stages of a run. This is no longer a test.</summary>
    public bool NewLoop => true;

    public bool TimeLowersScore => IsIn("ab_variables_time") || IsIn("ab_variables_old_time");

    public bool MovesLowerScore => IsIn("ab_variables_moves") || IsIn("ab_variables_old_moves");

    public bool SecondChance => IsIn("ab_second_new_on") || IsIn("ab_second_old_on");

    /// <summary>Whether the hint button still hints when a run has no moves left.</summary>
    public bool WinScreenHint => IsIn("ab_winscreen_new_hint") || IsIn("ab_winscreen_old_hint");

    /// <summary>Whether the hint button leads to the results then.</summary>
    public bool WinScreenToResults => IsIn("ab_winscreen_new_toresult") || IsIn("ab_winscreen_old_toresult");

    /// <summary>Whether the game speaks English where the device speaks Chinese, Japanese or Korean.</summary>
    public bool EnglishForAsia => IsIn("ab_localization_new_on") || IsIn("ab_localization_old_on");

    /// <summary>It stays the same until the program ends, even when the player comes into another group.</summary>
    public LandscapeGroup Landscape { get; private set; }

    protected override void OnInitialize() => AddTest("ab_landscape_new");

    protected override void OnAllTestsStarted() => Landscape = device.IsTablet()
        ? LandscapeGroup.Out
        : Enum.GetValues<LandscapeGroup>().FirstOrDefault(group => IsIn("ab_landscape_new_" + group.ToString().ToLowerInvariant()));

    /// <summary>A group begins with the name of its test.</summary>
    bool IsIn(string group) => IsAllTestsStarted && GetGroup(group[..group.LastIndexOf('_')]) == group;
}
