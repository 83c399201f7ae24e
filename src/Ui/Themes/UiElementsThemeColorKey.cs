namespace Corvane.Ui;

/// <summary>The colours of popups, bars and other controls, as themes name them.</summary>
public enum UiElementsThemeColorKey
{
    main_color,
    tab_bar_enable,
    tab_bar_disable,
    tab_bar_separator,
    tab_bar_background,
    tab_bar_button_background,
    segmented_controls_bg,
    segmented_controls_deselect_text,
    segmented_controls_counter_bg,
    segmented_controls_counter_text,
    segmented_controls_separator,
    modal_blackout_full,
    modal_blackout_content,
    popup_background,
    popup_title,
    popup_text,
    button_color,
    ui_elements_button_shadow,
    button_empty_color,
    screen_loader_bg,
    screen_loader_text,
    screen_loader_icon,
}
