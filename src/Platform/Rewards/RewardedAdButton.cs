/*
 * Builds the popup's video button once and then repaints it for each state. The constructor adds
 * the video mark, the offline icon and the spinner to the button's row but chooses no state, so
 * SetButtonState has to follow. That method decides which sign is active, whether the button takes
 * clicks, and its colours. SetSeconds only writes the number inside the spinner, which is active
 * only while loading.
 */
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Platform.RewardedThemeColorsKey;

namespace Corvane.Platform;

/// <summary>What the video button shows.</summary>
public enum RewardedButtonAdState
{
    good,

    /// <summary>As <see cref="good"/>, but it takes no click.</summary>
    good_stub,
    no_wifi,
    loading,
}

/// <summary>The reward popup's video button, with a sign before its text: a video, no network, or the seconds of a search.</summary>
public sealed class RewardedAdButton
{
    const float SignSize = 24, SpinnerSize = 30;

    readonly Caption text;
    readonly Caption seconds;
    readonly SceneObject videoMark, wifiIcon, spinner;
    readonly bool isFree;

    public RewardedAdButton(SceneObject sheet, string key, bool isFree)
    {
        this.isFree = isFree;
        Button = sheet.AddColoredButton(key, Color.Black, Color.White);
        Button.Colors = Button.Colors with { Disabled = Color.White };
        var row = Button.Get<Row>()!;
        row.StretchesWidth = row.StretchesHeight = false;
        row.Align = new(0.5f);
        row.Spacing = 8;
        // Taken before the seconds are added, as they are a caption below the button too.
        text = Button.Object.GetBelow<Caption>(withInactive: true)!;
        videoMark = Button.Object.AddIcon("video", SignSize, rw_callout).Object;
        wifiIcon = Button.Object.AddIcon("offline", SignSize, rw_callout_disabled).Object;
        spinner = Button.Object.AddChild("Search");
        spinner.Add(new SizeHint { MinWidth = SpinnerSize, MinHeight = SpinnerSize });
        var ring = spinner.AddChild("Ring").Fill();
        ring.Add(new Ring { Thickness = 2, Amount = 0.75f, TakesClicks = false }).Themed(rw_callout);
        ring.Add(new LoaderRotationAnimation());
        seconds = spinner.AddText(null, ProjectFontStyle.HeadlineBold, rw_callout).Centred();
        seconds.Object.Fill();
        // The text existed before the signs were added; moving it puts it behind them in the row's
        // order.
        text.Object.MoveToFront();
    }

    public Button Button { get; }

    public void SetButtonState(RewardedButtonAdState state)
    {
        var isOffline = state == RewardedButtonAdState.no_wifi;
        Button.Usable = state == RewardedButtonAdState.good;
        // The negation covers only isFree, and the pattern covers both good states. A free offer
        // therefore shows its text with no sign in either of them.
        videoMark.Active = !isFree && state is RewardedButtonAdState.good or RewardedButtonAdState.good_stub;
        wifiIcon.Active = isOffline;
        spinner.Active = state == RewardedButtonAdState.loading;
        var ground = Button.Get<Panel>()!;
        ground.Color = ColorOf(isOffline ? rw_main_disabled : rw_main);
        // Only the offline button is flat; loading keeps the shadow and colours of a good one.
        ground.Shadow = isOffline ? null : new(8, 2, ColorOf(rw_btn_ok_shadow));
        text.Color = ColorOf(isOffline ? rw_callout_disabled : rw_callout);
    }

    /// <summary>Shows the seconds that the search has left.</summary>
    public void SetSeconds(int left) => seconds.Text = $"{left}";

    /// <summary>
    /// Falls back to black when the theme has no such colour.
    /// </summary>
    static Color ColorOf(ThemeKey key) => ThemeManager.GetColorStatic(key, out var color) ? color : Color.Black;
}
