/*
 * Plays through the game's windows with taps, drags, wheel and keys, mainly where a second input
 * comes before the first has finished its work. The constructor builds a stage with one
 * WindowsManager and opens SampleScreen, the window that lies at the bottom in the tests. From
 * there they open a popup, a loading screen or turning pages, let part or all of an animation
 * pass, and look at the top window, at what is visible and at the list done, where callbacks leave
 * their names.
 */
using System.Numerics;
using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;
using Corvane.Workshop.Sheets;

namespace Corvane.Tests;

/// <summary>Windows as a player meets them, with mouse and keys.</summary>
public sealed class PlayedWindowsTests : IDisposable
{
    readonly HeadlessHost host;
    readonly WindowsManager windows;
    /// <summary>
    /// Also bound in Services, so a lock taken here is the one the windows meet.
    /// </summary>
    readonly InputLocker locker = new();
    readonly List<string> done = [];

    public PlayedWindowsTests()
    {
        // Filled inside the host's setup callback and needed there by the services and by
        // Initialize, so it can't be the readonly field itself.
        WindowsManager? made = null;
        host = new HeadlessHost(768, 1024, stage =>
        {
            LocalizationController.Open("en");
            var camera = new SceneObject("Camera").Add(new Camera());
            stage.Scenes.Active.Root.AddChild("Windows", o =>
            {
                o.Add(new Canvas { Camera = camera });
                o.Add(new BackBtnListener());
                made = o.Add(new WindowsManager());
            });
            stage.Templates[nameof(ProjectContext)] = () => new SceneObject("Services").Add(new Services(made!, locker)).Object;
            made!.Initialize(new UiSceneSettings().Add(SampleScreen.Build).Add(LumoPopupView.Build).Add(LoadingScreen.Build).Add(SamplePages.Build), new DeviceTypeProvider(), null);
        });
        windows = made!;
        host.Do(() => windows.Open<SampleScreen>());
        host.Advance();
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_popup_that_a_double_click_opens_is_one_and_covers_what_is_below_until_it_has_gone()
    {
        var sound = host.Find("settings_sound").Get<SettingsToggle>()!;
        host.Tap("settings_suits");
        // Taps a place, not an object: whatever now lies on top there gets the second click.
        host.Tap(host.PlaceOf(host.Find("settings_suits")));
        host.Advance(0.5);
        Assert.IsType<LumoPopupController>(windows.GetTop());
        host.Tap(host.PlaceOf(sound.Object));
        // The popup took the tap, so the toggle below keeps its state.
        Assert.True(sound.IsOn);

        host.Tap(host.Find("Sheet").GetAllBelow<Button>()[1].Object);
        host.Advance(0.5);
        // One closing leads back to the screen, which shows that the double click had opened only
        // one popup.
        Assert.IsType<SampleScreen>(windows.GetTop());
        host.Tap(sound.Object);
        Assert.False(sound.IsOn);
    }

    [Fact]
    public void A_double_click_that_opens_a_window_at_once_clicks_nothing_in_it()
    {
        // Opened once beforehand only to learn where its back button lies, then closed again with
        // Escape.
        host.Do(Open);
        host.Advance();
        var back = host.PlaceOf(host.Find("back"));
        host.Type(Key.Escape);
        // An unseen button over the whole window that opens the loading screen with the first
        // click of the pair. It lies over the place of the back button.
        var opener = host.Do(() => windows.Object.AddChild("Opener", o =>
        {
            o.Fill().Add(new EmptyGraphic());
            o.Add(new Button()).Clicked += Open;
        }));
        host.Tap(back);
        // With the opener gone, the second tap can only meet the new window, which must not yet
        // react to it.
        opener.Destroy();
        host.Tap(back);
        Assert.IsType<LoadingScreen>(windows.GetTop());
        // After half a second the same tap at the same place counts, so the click was held back
        // only for a while.
        host.Advance(0.5);
        host.Tap(back);
        Assert.IsType<SampleScreen>(windows.GetTop());

        void Open() => windows.Open<LoadingScreen, Action?>(null);
    }

    [Fact]
    public void A_message_has_the_texts_and_buttons_of_its_last_opening_only()
    {
        Say(new("restart_popup_title", "restart_popup_text", "first", Does("common_ok"), Does("common_cancel")));
        // The view is found once and read again after the second message, as both openings use the
        // same one.
        var view = host.Find("Sheet").GetAbove<LumoPopupView>()!;
        Assert.Equal(["Play this deal again?", "You will start over with the same cards.", "OK", "Cancel"], Read());
        host.Tap(view.Button1.Object);
        host.Advance(0.5);
        Say(new("um_no_internet_popup_title", "um_no_internet_popup_text", "second", Does("common_close")));
        // Three texts are left: the second button of the first message must not show up again.
        Assert.Equal(["No connection", "Check your internet connection and try again.", "Close"], Read());
        Assert.Equal("second", windows.GetTop()!.ScreenId);
        host.Tap(view.Button1.Object);
        Assert.Equal(["common_ok", "common_close"], done);

        void Say(LumoPopupData message)
        {
            host.Do(() => windows.Open<LumoPopupController, LumoPopupData>(message, isPopup: true));
            host.Advance(0.5);
        }

        // The action closes the popup itself, after noting its key, so done shows which message's
        // action a button ran.
        LumoPopupButtonData Does(string key) => new(key, () =>
        {
            done.Add(key);
            windows.Back();
        });

        string[] Read() => [.. view.Object.GetAllBelow<Caption>().Select(c => c.Text)];
    }

    [Fact]
    public void Escape_does_what_the_window_on_top_says_and_nothing_while_input_is_locked()
    {
        host.Do(() => windows.Open<LoadingScreen, Action?>(() => done.Add("closed")));
        host.Advance();
        // The lock is given back through the handle that LockInput returns.
        var held = host.Do(() => locker.LockInput(false));
        host.Type(Key.Escape);
        Assert.IsType<LoadingScreen>(windows.GetTop());
        host.Do(held.Unlock);
        host.Type(Key.Escape);
        host.Advance();
        Assert.IsType<SampleScreen>(windows.GetTop());
        Assert.Equal(["closed"], done);

        host.Tap("settings_suits");
        host.Advance(0.5);
        host.Type(Key.Escape);
        host.Advance(0.5);
        // This popup does nothing on Escape and stays, unlike the loading screen before it.
        Assert.IsType<LumoPopupController>(windows.GetTop());
    }

    [Fact]
    public void A_popup_that_is_closed_and_opened_again_in_passing_ends_fully_visible()
    {
        host.Tap("settings_suits");
        host.Advance(0.1);
        // Interrupts the arrival after a tenth of a second, and the reopening then interrupts the
        // leaving. Whatever values the two broken animations left behind, the last one has to end
        // at full alpha and scale.
        host.Do(() => windows.BackToSelectWindow<SampleScreen>());
        host.Advance(0.1);
        host.Do(() => windows.Open<LumoPopupController>(isPopup: true));
        host.Advance(1);
        var popup = host.Find("Sheet").GetAbove<LumoPopupAnimation>()!;
        Assert.Equal((1, 1, 1), (popup.Back.Alpha, popup.Content.Alpha, popup.Content.Object.Scale.X));
        Assert.True(windows.GetTop()!.IsSubscribed);
    }

    [Fact]
    public void A_popup_that_has_faded_out_is_wholly_visible_when_it_next_comes_at_once()
    {
        host.Tap("settings_suits");
        host.Advance(0.5);
        host.Do(() => windows.BackToSelectWindow<SampleScreen>());
        host.Advance(0.5);
        // An empty transition animates nothing, so it can't bring back by itself what the fading
        // out took away. The check follows without any time passing.
        host.Do(() => windows.Open<LumoPopupController>(isPopup: true, new EmptyTransition()));
        var popup = host.Find("Sheet").GetAbove<LumoPopupAnimation>()!;
        Assert.Equal((1, 1, 1), (popup.Back.Alpha, popup.Content.Alpha, popup.Content.Object.Scale.X));
    }

    [Fact]
    public void Pages_are_turned_by_button_drag_wheel_and_escape_and_the_last_one_closes()
    {
        var popup = Open(1, 2, 3);
        // The page for rule 3, which is looked for again when the popup is next opened with that
        // rule.
        var kept = popup.Pages.Pages[2];
        var middle = host.PlaceOf(popup.Pages.Object);
        host.Tap(popup.ActiveButton.Object);
        host.Advance(0.5);
        // Dragging to the left goes forward, here from the second page to the third.
        host.Drag(middle, middle - new Vector2(40, 0));
        host.Advance(0.5);
        Assert.Equal("OK", Text());
        host.Type(Key.Escape);
        host.Advance(0.5);
        Assert.Equal("Next", Text());
        host.Wheel(middle, -1);
        host.Advance(0.5);
        host.Tap(popup.ActiveButton.Object);
        host.Advance(0.5);
        Assert.IsType<SampleScreen>(windows.GetTop());
        // The pairs are the new page and the one before it: button to 2, drag to 3, Escape back to
        // 2, wheel to 3. The last tap closes the popup and adds no step.
        Assert.Equal([(2, 1), (3, 2), (2, 3), (3, 2)], popup.Steps);

        Assert.Same(popup, Open(3, 4));
        // The page made for rule 3 is used again, now as the first instead of the third, so the
        // dots must shrink to two and the page must move to the middle.
        Assert.Same(kept, popup.Pages.Pages[0]);
        Assert.Equal(2, popup.Pages.Dots.Children.Count);
        Assert.Equal(popup.Pages.Object.BoundsIn().Center.X, kept.BoundsIn().Center.X, 0.001f);

        string Text() => popup.ActiveButton.Object.GetBelow<Caption>()!.Text;

        SamplePages Open(params int[] rules)
        {
            var opened = host.Do(() => windows.Open<SamplePages, PagesSettings>(SamplePages.Rules(rules), isPopup: true));
            host.Advance(0.5);
            return opened;
        }
    }

    /// <summary>
    /// Binds the test's own manager and locker, so that code which asks the project context works
    /// on the same objects as the test.
    /// </summary>
    sealed class Services(WindowsManager windows, InputLocker locker) : ProjectContext
    {
        protected override void InitContainer()
        {
            Bind(windows);
            Bind(locker);
        }
    }
}
