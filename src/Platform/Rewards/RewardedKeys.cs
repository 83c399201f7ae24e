namespace Corvane.Platform;

/// <summary>The texts of the reward popup that no offer names.</summary>
public enum RewardedLocalizationKeys
{
    noads_title,
    noads_tryagain_button,
    noads_cancel_button,
    rewarded_rewards_count_mask,
}

/// <summary>The colours of the reward popup, as the block "Rewarded" of a theme names them.</summary>
public enum RewardedThemeColorsKey
{
    rw_main,
    rw_main_disabled,
    rw_callout,
    rw_callout_disabled,
    rw_background_transparent,
    rw_popup_bg,
    rw_title,
    rw_description,
    rw_icon_noad_base,
    rw_icon_noad_content,
    rw_gift_circle_bg,
    rw_gift_counter_outline,
    rw_btn_ok_shadow,
    rw_btn_cancel_highlighted,
}

/// <summary>The pictures in that block.</summary>
public enum RewardedThemeSpritesKey
{
    /// <summary>A pattern over the popup's ground; a theme need not have one.</summary>
    rw_popup_bg,
}
