/*
 * Lets the player change options and reach the option, help and about screens, with the game clock
 * held from the moment it is shown. Build adds the rows once; the row builders put closures into
 * refreshes, and ShowLogic runs these on each showing so that texts, switches and visible rows
 * match the stored options. A flip goes through AddSwitch to a setter that applies the value and
 * reports it. What depends on the scene below, such as leaving or starting the tutorial, goes to
 * the host.
 */
using System.Globalization;
using Corvane.Core;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>The player's switches, and the way to the number of suits, the tutorial, help and the about screen.</summary>
public sealed class SettingsScreenVc(MenuServices menu, ISettingsHost host, PlayerOptions options, LumoZendesk support)
    : AbstractWindowViewController, IOpen<string>, IReportedScreen
{
    const string ZendeskConversationStarted = "conversation_started";

    /// <summary>The time that the table is given to change hands.</summary>
    const double LeftHandSeconds = 0.35;

    /// <summary>What brings each row up to date when the screen is shown.</summary>
    readonly List<Action> refreshes = [];

    /// <summary>
    /// Where the settings were opened from. Open stores it, the settings reports carry it, and
    /// option screens receive it in turn.
    /// </summary>
    string placement = "";

    /// <summary>Whether the sound was switched off, but its own click is still to be heard.</summary>
    bool isSoundEnding;

    public override string ScreenId => "settings";

    /// <summary>Opens the settings: as a popup on a tablet, rising from the lower edge on a phone.</summary>
    public static SettingsScreenVc OpenOver(IWindowsManager windows, string placement) => ScreenUtils.IsTablet
        ? windows.Open<SettingsScreenVc, string>(placement, isPopup: true)
        : windows.Open<SettingsScreenVc, string>(placement, transition: new WindowSwipeTransitionForward(SwipeAnimationType.Down, 0.4f));

    public static SettingsScreenVc Build(SceneObject window, MenuServices menu, ISettingsHost host, PlayerOptions options, LumoZendesk support)
    {
        var screen = window.Add(new SettingsScreenVc(menu, host, options, support));
        var rows = window.AddSettingsPage("settings_title", done: window.Click(screen.Close)).AddRows();
        screen.AddModes(rows);
        screen.AddSwitches(rows);
        screen.AddHelp(rows);
        return screen;
    }

    public void Open(string data) => placement = data;

    protected override void OnSubscribe() => Manager.OnEscape = Object.Click(Close);

    protected override void ShowLogic(Action? onComplete)
    {
        menu.Clock.SetPauseState(true);
        refreshes.ForEach(refresh => refresh());
        menu.Events.SendAppSettingsClick();
        base.ShowLogic(onComplete);
    }

    protected override void OnPauseChanged(bool paused)
    {
        if (!paused) menu.StatusBar.SetStyle(StatusBarStyle.Dark);
    }

    protected override void OnQuit()
    {
        // If the program ends between the click and EndSound, the switch-off is carried out here;
        // otherwise the sound would still be on.
        if (isSoundEnding) EndSound();
    }

    void AddModes(SceneObject rows)
    {
        var suits = rows.AddRow("settings_suits", Object.Click(OpenOption<SuitsModeScreenVc>));
        var draw = rows.AddRow("settings_drawmode", Object.Click(OpenOption<DrawModeScreenVc>));
        var scoring = rows.AddRow("settings_scoring", Object.Click(OpenOption<ScoringModeVc>));

        // Spider hides the rows that belong to games with a waste pile.
        Component[] hidden = [draw, scoring, rows.AddRow("stats_title"), rows.AddSwitch("settings_score_and_time"), rows.AddSwitch("settings_nomoremoves")];
        foreach (var row in hidden)
            row.Object.Active = false;

        // Read again on each showing, as an option screen may have changed the modes since.
        refreshes.Add(() =>
        {
            suits.Object.Active = host.CanChooseSuits;
            // The enum's numeric value is the text, so renumbering its members would change what
            // the player reads.
            suits.Value.Text = ((int)options.Suits.SuitsMode).ToString(CultureInfo.InvariantCulture);
            draw.Value.Says(DrawModeScreenVc.GetNameKey(options.Draw.SelectedDrawMode));
            scoring.Value.Says(ScoringModeVc.GetNameKey(options.Scoring.SelectedScoringMode));
        });
    }

    void AddSwitches(SceneObject rows)
    {
        AddSwitch(rows, "settings_sound", () => menu.Audio.IsSoundsEnabled, SetSound);
        if (options.Haptics.IsSupported()) AddSwitch(rows, "settings_vibration", () => options.Haptics.VibrationEnabled, SetVibration);
        AddSwitch(rows, "settings_left_hand", () => options.Hand.IsLeftHand, SetLeftHand);
        // The switch says the opposite of the option: turning it on calls SetAutolock(false),
        // which reports autolock_off.
        AddSwitch(rows, "settings_screen_on", () => !options.Autolock.IsAutolockOn, staysOn => SetAutolock(!staysOn));
    }

    void AddHelp(SceneObject rows)
    {
        rows.AddRow("settings_how_to_play", Object.Click(StartTutorial));
        var help = rows.AddRow("settings_help", ShowHelp);
        var messages = rows.AddRow("settings_messages", () => menu.AfterClick(this, support.ShowUserTickets));
        // The badge takes over the index of the row's value text, so that it stands in that place
        // among the row's children.
        ZendeskUnreadMessagesMark.Build(messages.Object, support).Object.Index = messages.Value.Object.Index;
        rows.AddRow("settings_about", Object.Click(OpenAbout));
        refreshes.Add(() =>
        {
            help.Object.Active = MakerLinks.Current.Help != "";
            // HasConversation stands first so that it runs, and can store its flag, even when
            // there is no link for messages.
            messages.Object.Active = HasConversation() && MakerLinks.Current.Messages != "";
        });
    }

    /// <summary>A switch also reports its value when it comes into view; only a change counts.</summary>
    void AddSwitch(SceneObject rows, string key, Func<bool> read, Action<bool> change)
    {
        var toggle = rows.AddSwitch(key);
        toggle.OnSet += isOn =>
        {
            // With the sound on, a refresh sets the toggle to true, read() is true as well and
            // nothing happens; a tap then gives false, which differs, and SetSound(false) runs.
            if (IsSubscribed && isOn != read()) change(isOn);
        };
        refreshes.Add(() => toggle.SetIsOn(read()));
    }

    /// <summary>The click is heard either way: after the sound goes on, and before it goes off.</summary>
    void SetSound(bool isOn)
    {
        if (isOn)
        {
            menu.Audio.IsSoundsEnabled = true;
            menu.Audio.PlaySound(SoundType.ButtonClick);
        }
        else
        {
            isSoundEnding = true;
            // The sound stays enabled until EndSound runs after the click, so the flag is what
            // tells OnQuit that the switch-off is still due.
            menu.AfterClick(this, EndSound);
        }
        Report(isOn ? "sound_effects_on" : "sound_effects_off");
    }

    void EndSound()
    {
        isSoundEnding = false;
        menu.Audio.IsSoundsEnabled = false;
    }

    void SetVibration(bool isOn)
    {
        options.Haptics.VibrationEnabled = isOn;
        ReportSwitch("vibration", isOn);
    }

    void SetAutolock(bool isOn)
    {
        options.Autolock.SetAutolock(isOn);
        ReportSwitch("autolock", isOn);
    }

    void SetLeftHand(bool isOn)
    {
        options.Hand.SetLeftHandMode(isOn);
        // Input, that of the table included, is locked at once, and the lock's own Unlock runs
        // 0.35 seconds later in real time.
        Moves.Later(LeftHandSeconds, menu.InputLocker.LockInput(lockGamePlayInput: true).Unlock).RealTime();
        ReportSwitch("lefthand", isOn);
    }

    /// <summary>Returns whether the support desk has ever answered.</summary>
    bool HasConversation()
    {
        // Once a count above zero has been seen here, the stored flag keeps the answer true: with
        // 2 messages now and 0 at the next showing, it is still true.
        if (support.MessagesCount > 0) options.Store.SetValue(ZendeskConversationStarted, true);
        return options.Store.GetValue(ZendeskConversationStarted, false);
    }

    void StartTutorial()
    {
        // No further click should reach this screen while the host leaves for the tutorial.
        Unsubscribe();
        Report("simpleMenu_tutorial");
        host.StartTutorial();
    }

    void ShowHelp()
    {
        menu.AfterClick(this, support.ShowHelpCenter);
        Report("simpleMenu_help");
    }

    void OpenAbout()
    {
        Report("opt_about");
        OpenOption<AboutVc>();
        menu.Events.SendAppSettingsAboutClick();
    }

    void OpenOption<T>() where T : OptionScreen
    {
        menu.SetCurrentPlacement(this);
        Manager.Open<T, string>(placement, transition: menu.SwipeOn());
    }

    void Close()
    {
        menu.SetCurrentPlacement(this);
        host.SetPlacement(ScreenId);
        // With a swipe the host returns straight to its main or game screen; a null swipe means
        // going back by way of the window manager.
        if (menu.SwipeAway() is { } swipe) host.ReturnToScreen(swipe);
        else Manager.Back();
        menu.Clock.SetPauseState(false);
    }

    void ReportSwitch(string name, bool isOn)
    {
        menu.Audio.PlaySound(SoundType.ButtonClick);
        // Gives action names such as vibration_on or lefthand_off.
        Report(name + (isOn ? "_on" : "_off"));
    }

    void Report(string action) => menu.Events.SendSettingsAction(placement, action);
}
