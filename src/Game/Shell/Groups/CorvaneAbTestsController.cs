using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Platform;
using Corvane.Stages;

namespace Corvane.Game.Shell;

/// <summary>
/// The player's A/B groups, and what they change about the game. Until all tests have started the player is in none;
/// after that the groups stay the same until the program ends.
/// </summary>
public class CorvaneAbTestsController(IDeviceTypeProvider device) : LumoAbController, IScoringGroups
{
    /// <summary>Its groups are the event server's own.</summary>
    const string LiveOpsEventTest = "ab_liveops_event";

    Dictionary<string, string> groupsAtStart = [];

    public virtual ab_newloop NewLoopGroup => Group<ab_newloop>();

    public ab_variables VariablesGroup => Group<ab_variables>();

    public ab_variables_old VariablesOldGroup => Group<ab_variables_old>();

    public ab_gsui_title GsuiTitleGroup => Group<ab_gsui_title>();

    public ab_gsui_title_old GsuiTitleOldGroup => Group<ab_gsui_title_old>();

    public virtual ab_winscreen_new WinscreenNewGroup => Group<ab_winscreen_new>();

    public ab_winscreen_old WinscreenOldGroup => Group<ab_winscreen_old>();

    public ab_tournaments_added TournamentsGroup => Group<ab_tournaments_added>();

    public ab_localization_new LocalizationNewGroup => Group<ab_localization_new>();

    public ab_localization_old LocalizationOldGroup => Group<ab_localization_old>();

    public ab_second_new SecondNewGroup => Group<ab_second_new>();

    public ab_second_old SecondOldGroup => Group<ab_second_old>();

    /// <summary>Tablets are never in this test: they turn freely.</summary>
    public ab_landscape_new LandscapeNewGroup => device.IsTablet() ? ab_landscape_new.ab_landscape_new_out : Group<ab_landscape_new>();

    public bool NewLoop => NewLoopGroup == ab_newloop.ab_newloop_on;

    public bool TimeLowersScore => VariablesGroup == ab_variables.ab_variables_time || VariablesOldGroup == ab_variables_old.ab_variables_old_time;

    public bool MovesLowerScore => VariablesGroup == ab_variables.ab_variables_moves || VariablesOldGroup == ab_variables_old.ab_variables_old_moves;

    public bool SecondChance => SecondNewGroup == ab_second_new.ab_second_new_on || SecondOldGroup == ab_second_old.ab_second_old_on;

    /// <summary>Whether the hint button still hints when a run has no moves left.</summary>
    public bool WinScreenHint =>
        WinscreenNewGroup == ab_winscreen_new.ab_winscreen_new_hint || WinscreenOldGroup == ab_winscreen_old.ab_winscreen_old_hint;

    /// <summary>Whether the hint button leads to the results then.</summary>
    public bool WinScreenToResults =>
        WinscreenNewGroup == ab_winscreen_new.ab_winscreen_new_toresult || WinscreenOldGroup == ab_winscreen_old.ab_winscreen_old_toresult;

    /// <summary>Whether the game is shown in English on devices set to Chinese, Japanese or Korean.</summary>
    public bool EnglishForAsia =>
        LocalizationNewGroup == ab_localization_new.ab_localization_new_on || LocalizationOldGroup == ab_localization_old.ab_localization_old_on;

    /// <summary>Returns the group of the events' test, or "". Asking makes it one of the <see cref="LumoAbController.ActualGroups"/>.</summary>
    public string GetLiveopsEventGroup() => GetGroup(LiveOpsEventTest) ?? "";

    /// <summary>Registers the tests that this edition runs. A group of any other test counts too, if the plug-in reports one.</summary>
    protected virtual void StartAbTests() { }

    protected sealed override void OnInitialize() => StartAbTests();

    protected sealed override void OnAllTestsStarted()
    {
        groupsAtStart = new(TestsAndGroups);
        foreach (var (test, group) in groupsAtStart)
            if (group.Length > 0 && !IsKnown(test, group))
                Log.Here.Warning($"There is no A/B group {test}={group}.");
    }

    bool IsKnown(string test, string group) =>
        test == LiveOpsEventTest || Array.Exists(GetType().GetProperties(), known => known.PropertyType.Name == test && Enum.IsDefined(known.PropertyType, group));

    T Group<T>() where T : struct, Enum =>
        groupsAtStart.TryGetValue(typeof(T).Name, out var group) && Enum.IsDefined(typeof(T), group) ? Enum.Parse<T>(group) : default;
}
