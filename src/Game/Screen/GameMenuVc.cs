/*
 * Shows the menu over a deal and passes each choice on. Build makes the dialog, OnInit fetches the
 * services and ties the switches to them, and ApplyLocalization fills the suit segments, which
 * need translated labels. Sound and hand take effect at once, whereas a change of suits or a
 * restart goes through DealQuestions, which asks first if a game would be lost.
 */
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>The few choices that a player has during a deal: how it sounds, how it lies, and how many suits it has.</summary>
public sealed class GameMenuVc : AbstractWindowViewController
{
    /// <summary>
    /// The order is that of the segments: ApplyLocalization and ChooseSuits both turn an index into
    /// a mode through it.
    /// </summary>
    static readonly SuitsMode[] SuitsModes = [SuitsMode.Suits1, SuitsMode.Suits2, SuitsMode.Suits4];

    AudioManager audio = null!;
    ISuitsModeProvider suits = null!;

    public override string ScreenId => "game_menu";

    public required SegmentedControls Suits { get; init; }
    public required SettingsToggle Sound { get; init; }
    public required SettingsToggle LeftHand { get; init; }

    public static GameMenuVc Build(SceneObject window)
    {
        var sheet = window.AddDialog();
        sheet.AddTitle("game_screen_menu");
        var menu = window.Add(new GameMenuVc
        {
            Suits = sheet.AddSegments(),
            Sound = sheet.AddSwitch("settings_sound"),
            LeftHand = sheet.AddSwitch("settings_left_hand"),
        });
        sheet.AddRow("customization_title", menu.ShowStyles);
        var buttons = sheet.AddButtons();
        buttons.AddFilledButton("common_continue", menu.Leave);
        buttons.AddSoftButton("no_moves_popup_restart", menu.Restart);
        return menu;
    }

    protected override void OnInit()
    {
        audio = ProjectContext.Require<AudioManager>();
        var hand = ProjectContext.Require<HandModeProvider>();
        suits = ProjectContext.Require<ISuitsModeProvider>();
        // The switches take their present state before the handlers are attached, so that filling
        // them in cannot write back to the settings.
        Sound.SetIsOn(audio.IsSoundsEnabled);
        LeftHand.SetIsOn(hand.IsLeftHand);
        Sound.OnSet += isOn => audio.IsSoundsEnabled = isOn;
        LeftHand.OnSet += hand.SetLeftHandMode;
    }

    protected override void OnSubscribe()
    {
        // Set at each subscription, because a question from DealQuestions puts its own handler
        // here.
        Manager.OnEscape = Leave;
        // Nothing moves at this moment.
        Manager.Prepare<CustomizationScreenVc>();
    }

    protected override void ApplyLocalization(string languageCode)
    {
        base.ApplyLocalization(languageCode);
        var texts = LocalizationController.Instance!;
        // New labels mean new segments, so the current mode has to be selected again afterwards.
        Suits.Init(new([.. SuitsModes.Select(mode => (texts.GetText($"common_suits_{(int)mode}"), 0))], ChooseSuits));
        Suits.SelectControl(Array.IndexOf(SuitsModes, suits.SuitsMode), animated: false);
    }

    void ChooseSuits(int index)
    {
        if (SuitsModes[index] == suits.SuitsMode) return;
        audio.PlaySound(SoundType.ButtonClick);
        // The callback runs only once the new game is certain, and right before it starts, so the
        // deal begins with the new mode already set. If the player refuses, the setting stays as
        // it was.
        new DealQuestions(Manager).AskForNewGame(starting: () =>
        {
            suits.SuitsMode = SuitsModes[index];
            Suits.SelectControl(index, animated: true);
        });
    }

    /// <summary>The table must be seen meanwhile, so the menu makes room.</summary>
    void ShowStyles()
    {
        audio.PlaySound(SoundType.ButtonClick);
        Manager.Back();
        CustomizationScreenVc.OpenOver(Manager, ScreenId);
    }

    void Leave()
    {
        audio.PlaySound(SoundType.ButtonClick);
        Manager.Back();
    }

    void Restart()
    {
        audio.PlaySound(SoundType.ButtonClick);
        new DealQuestions(Manager).AskForRestart();
    }
}
