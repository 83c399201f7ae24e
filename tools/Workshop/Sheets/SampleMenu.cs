/*
 * Builds a sample start screen in code and fills its controls when the window is initialised.
 * Build makes the objects and keeps the two controls that need later setup in fields; OnInit then
 * gives them their texts, selection and buttons. The buttons of the page have no actions here.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Workshop.Sheets;

/// <summary>A start screen with buttons, segments and tabs, to be looked at and to be copied from.</summary>
public sealed class SampleMenu : AbstractWindowViewController
{
    /// <summary>
    /// Null until Build sets it, as is the field below, so a screen has to be made through Build
    /// and not with new alone.
    /// </summary>
    SegmentedControls suits = null!;
    TabBarController tabs = null!;

    public override string ScreenId => "sample_menu";

    public static SampleMenu Build(SceneObject window)
    {
        var screen = window.Add(new SampleMenu());
        var page = window.AddPage();
        var top = page.AddChild("Top");
        top.Add(new Row { Padding = new(0, 8, 0, 12) });
        top.AddRoundButton("settings");
        // Takes up the free width of the row, which pushes the two round buttons to its ends.
        top.AddChild("Spring").Add(new SizeHint { FlexibleWidth = 1 });
        top.AddRoundButton("cup");

        var (title, choices) = page.AddHalves();
        title.AddText("spider_title", ProjectFontStyle.ExtraTitleBold).Centred();
        // Has no text of its own; Says fills it from a text key and the number.
        title.AddText(null, color: CommonThemeColor.Label2).Says("common_best", 8930).Centred();
        title.AddProgressRing(color: CommonThemeColor.LumoYellow).SetProgress(0.38f);
        screen.suits = choices.AddSegments();
        choices.AddFilledButton("common_continue");
        choices.AddSoftButton("game_newgame");
        choices.AddPlainButton("settings_how_to_play");
        screen.tabs = page.AddTabBar(
            new(TabBarButtonType.Main, "cards", "cards-full", "main_screen_tab_game"),
            new(TabBarButtonType.DailyChallenge, "calendar", "calendar-full", "main_screen_tab_challenges"));
        return screen;
    }

    protected override void OnInit()
    {
        var texts = LocalizationController.Instance!;
        // The texts are read once, in the current language. The control reports a click by index,
        // and the screen itself has to move the selection, here with an animation.
        suits.Init(new(
            [(texts.GetText("settings_suitsmode_suits1"), 0), (texts.GetText("settings_suitsmode_suits2"), 0), (texts.GetText("settings_suitsmode_suits4"), 3)],
            index => suits.SelectControl(index, animated: true)));
        // The first selection, the middle segment, appears at once, as there is nothing to move
        // from.
        suits.SelectControl(1, animated: false);
        tabs.SetButtons([TabBarButtonType.Main, TabBarButtonType.DailyChallenge], TabBarButtonType.Main);
    }
}
