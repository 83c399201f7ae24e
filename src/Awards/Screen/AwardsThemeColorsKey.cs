namespace Corvane.Awards;

/// <summary>The colours of the awards screen, as the "Awards" block of a theme names them.</summary>
public enum AwardsThemeColorsKey
{
    tint_lumo_white,
    tint_lumo_gray,
    dc_background_row_top,
    dc_background_row_down,
    dc_locked_cup,
    events_empty_icon,
    standard_separator_line,
    dc_progress_background,
}
