/*
 * Turns the test and group names that arrive as text into typed values. `Group<T>` looks a test up
 * by its enum's type name and parses the group by member name, so renaming either makes the lookup
 * miss. A miss yields `default`, the member with value 0, so the first place must stay with the
 * outside group.
 */
namespace Corvane.Game.Shell;

// Each A/B test and its groups, named as the plug-in names them. The first group holds the players outside the test.

public enum ab_newloop { ab_newloop_out, ab_newloop_on, ab_newloop_off }

public enum ab_variables { ab_variables_out, ab_variables_off, ab_variables_time, ab_variables_moves }

public enum ab_variables_old { ab_variables_old_out, ab_variables_old_off1, ab_variables_old_off2, ab_variables_old_time, ab_variables_old_moves }

public enum ab_gsui_title { ab_gsui_title_out, ab_gsui_title_off1, ab_gsui_title_off2, ab_gsui_title_on_restart, ab_gsui_title_on }

public enum ab_gsui_title_old { ab_gsui_title_old_out, ab_gsui_title_old_off1, ab_gsui_title_old_off2, ab_gsui_title_old_on_restart, ab_gsui_title_old_on }

public enum ab_winscreen_new { ab_winscreen_new_out, ab_winscreen_new_off1, ab_winscreen_new_hint, ab_winscreen_new_toresult, ab_winscreen_new_off2 }

public enum ab_winscreen_old { ab_winscreen_old_out, ab_winscreen_old_off1, ab_winscreen_old_off2, ab_winscreen_old_hint, ab_winscreen_old_toresult }

/// <summary>
/// The members lack the type's `_added`; this works because test and group names are matched
/// separately.
/// </summary>
public enum ab_tournaments_added { ab_tournaments_out, ab_tournaments_off1, ab_tournaments_off2, ab_tournaments_ws_small_10, ab_tournaments_ws_norm_10 }

public enum ab_localization_new { ab_localization_new_out, ab_localization_new_off, ab_localization_new_on }

public enum ab_localization_old { ab_localization_old_out, ab_localization_old_off, ab_localization_old_on }

public enum ab_second_new { ab_second_new_out, ab_second_new_off, ab_second_new_on }

public enum ab_second_old { ab_second_old_out, ab_second_old_off, ab_second_old_on }

/// <summary>
/// On phones, `on` follows the window, `full` stays landscape, and the rest stay portrait.
/// </summary>
public enum ab_landscape_new { ab_landscape_new_out, ab_landscape_new_on, ab_landscape_new_full, ab_landscape_new_shift, ab_landscape_new_off }
