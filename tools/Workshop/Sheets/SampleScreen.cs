/*
 * Builds a sample settings screen in code and connects its controls to the window manager and the
 * sound. Build lays out the rows and passes in Leave and Ask as actions, and OnInit links the
 * sound switch with PlaybackController. Leaving goes through the same method from the title bar
 * and from Escape.
 */
using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Workshop.Sheets;

/// <summary>A screen with rows, switches and a message, to be looked at and to be copied from.</summary>
public sealed class SampleScreen : AbstractWindowViewController
{
    SettingsToggle sound = null!;

    public override string ScreenId => "sample_screen";

    public static SampleScreen Build(SceneObject window)
    {
        var screen = window.Add(new SampleScreen());
        var page = window.AddPage();
        page.AddTitleBar("settings_title", done: screen.Leave);
        var scroll = page.AddScroll();

        var game = scroll.AddRows();
        game.AddRow("settings_suits", screen.Ask).Value.Says("settings_suitsmode_suits2");
        game.AddRow("customization_title");
        // Kept in a field because OnInit connects it; the other switches just show a state.
        screen.sound = game.AddSwitch("settings_sound");
        game.AddSwitch("settings_left_hand");
        game.AddSwitch("settings_screen_on").SetIsOn(true);

        var more = scroll.AddRows();
        more.AddRow("settings_how_to_play");
        more.AddRow("about_privacy");
        more.AddRow("about_licenses");
        return screen;
    }

    protected override void OnInit()
    {
        // The switch is on when the sound is not muted, hence the negation. It is set before the
        // handler is added, so that showing the present state does not count as a change.
        sound.SetIsOn(!PlaybackController.SoundMute);
        sound.OnSet += on =>
        {
            // ScreenId names the reason for the mute, so switching on takes back exactly what
            // switching off added.
            if (on) PlaybackController.RemoveSoundMuteReason(ScreenId);
            else PlaybackController.AddSoundMuteReason(ScreenId);
        };
    }

    protected override void OnSubscribe() => Manager.OnEscape = Leave;

    void Leave() => Manager.Back();

    /// <summary>
    /// Asks over this screen with two answers: the first returns to the SampleScreen by its type,
    /// the second goes back by one window, which closes the popup.
    /// </summary>
    void Ask() => Manager.Open<LumoPopupController, LumoPopupData>(
        new("dialog_new_game_title", "dialog_new_game_text", "sample_popup",
            new("game_newgame", () => Manager.BackToSelectWindow<SampleScreen>()),
            new("dialog_new_game_no", () => Manager.Back())),
        isPopup: true);
}
