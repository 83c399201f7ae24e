/*
 * Runs a module's own WindowsManager over the one of the running game and checks which of them
 * gets keys and clicks, and how the module's windows open, leave and are unloaded. The constructor
 * starts a game, waits for the deal and gives the module two small windows, Page and Popup, with
 * texts from OwnTexts. The test class itself is the module's click feedback, so clicks, reported
 * actions and the escape handlers of the tests all write into heard, where their order can be
 * compared. Host and list are new for each test, as xUnit makes an instance per test.
 */
using System.Numerics;
using Corvane.Core;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>A module's page and popup over the table of the running game.</summary>
public sealed class ModuleWindowsTests : IDisposable, IClickFeedback
{
    readonly HeadlessHost host = new(1280, 800, QuickStart.InRun);
    readonly List<string> heard = [];
    readonly WindowsManager module;

    public ModuleWindowsTests()
    {
        host.WaitForDeal();
        module = host.Do(() =>
        {
            var windows = host.Stage.Scenes.Lasting.Root.AddModuleWindows("Module", texts: new OwnTexts(ProjectContext.Require<ILocalizationController>()), clicks: this);
            windows.Initialize(new UiSceneSettings().Add(Page.Build).Add(Popup.Build), new DeviceTypeProvider(), ProjectContext.Require<ILocalizationListener>());
            return windows;
        });
    }

    public void Dispose() => host.Dispose();

    void IClickFeedback.PlayClick() => heard.Add("click");

    void IClickFeedback.ReportAction(string screenId, string action, bool isPopup) => heard.Add($"{(isPopup ? "alert" : "screen")} {screenId} {action}");

    /// <summary>
    /// The steps go from front to back: popup, page, table, and then the white sheet that shuts out
    /// even the table.
    /// </summary>
    [Fact]
    public void Escape_reaches_only_the_frontmost_window_and_none_behind_the_white_sheet()
    {
        var table = host.Get<WindowsManager>();
        var page = OpenPage();
        table.OnEscape = () => heard.Add("table");
        host.Tap("ask");
        // The popup sets its escape handler in OnSubscribe, so a key pressed before that wouldn't
        // close it.
        host.Until(() => module.GetTop() is Popup { IsSubscribed: true });

        host.Type(Key.Escape);
        host.Until(() => page.IsSubscribed);
        // Escape runs the same wrapped click as the close button, which is why it is heard as a
        // click and reported as an action.
        Assert.Equal(["click", "screen page ask", "click", "alert popup close"], heard);
        // Shown once when it was opened and once more when the popup had left.
        Assert.Equal(2, page.Shows);

        heard.Clear();
        // The page has no escape handler, and still the key must not fall through to the table:
        // heard stays empty.
        host.Type(Key.Escape);
        Assert.Same(page, module.GetTop());

        module.OnEscape = () => module.Back();
        // This press closes the page, and only the next one finds no module window and reaches the
        // table.
        host.Type(Key.Escape);
        Assert.Empty(heard);
        host.Type(Key.Escape);
        Assert.Equal(["table"], heard);

        host.Do(() => WhiteUI.Instance!.FadeIn());
        host.Type(Key.Escape);
        Assert.Equal(["table"], heard);
    }

    [Fact]
    public void A_window_that_is_still_arriving_swallows_the_clicks_on_the_table()
    {
        // A grid of 32 by 20 points, 40 pixels apart, over the window of 1280 by 800. Index 33,
        // for example, is the second point of the second row, at (60, 60).
        var places = Enumerable.Range(0, 32 * 20).Select(i => new Vector2(i % 32 * 40 + 20, i / 32 * 40 + 20)).ToList();
        // Some point must be free beforehand, or the later check that all are covered would prove
        // nothing.
        Assert.Contains(places, place => !IsCovered(place));

        var popup = host.Do(() => module.Open<Popup, string>("first", isPopup: true));
        // After a tenth of a second the popup is still on its way, so a tap on its own close
        // button has to be without effect too.
        host.Advance(0.1);
        host.Tap(host.PlaceOf(host.Find("close")));

        Assert.False(popup.IsSubscribed);
        Assert.All(places, place => Assert.True(IsCovered(place)));
        Assert.Empty(heard);

        bool IsCovered(Vector2 place) => host.Do(() => host.Stage.Input.IsOverInterface(place));
    }

    [Fact]
    public void The_page_speaks_the_module_s_texts_and_follows_language_and_window()
    {
        var page = OpenPage();
        Assert.Equal("title in en", page.Title.Text);

        host.Do(() => ProjectContext.Require<ILocalizationController>().SetLanguage("ar"));
        host.Resize(600, 900);
        host.Advance(0.1);

        Assert.Equal(("title in ar", -1, LumoScreenOrientation.Portrait), (page.Title.Text, page.Object.Scale.X, module.Orientation));
        // The page takes the window's proportions, 600 / 900 or about 0.67, and isn't just scaled
        // down from the wide one.
        Assert.Equal(600f / 900, page.Object.Width / page.Object.Height, 0.01f);
    }

    [Fact]
    public void A_popup_reopened_while_it_leaves_keeps_its_new_data()
    {
        OpenPage();
        var popup = host.Do(() => module.Open<Popup, string>("first", isPopup: true));
        host.Until(() => popup.IsSubscribed);
        host.Do(() => module.Back());
        // Long enough for the leaving to begin and too short for it to end. If it ran on after the
        // reopening, AfterHide would set Data to null and wipe out "second".
        host.Advance(0.1);

        host.Do(() => module.Open<Popup, string>("second", isPopup: true));
        host.Advance(1);

        Assert.Equal(("second", true, true), (popup.Data, popup.IsSubscribed, popup.Object.Active));
    }

    [Fact]
    public void After_unloading_windows_are_made_anew_and_the_old_escape_is_gone()
    {
        var old = OpenPage();
        module.OnEscape = () => heard.Add("dead");

        // Unloading drops both the handler and the built windows, so the next opening has to go
        // through Page.Build again.
        host.Do(module.Unload);

        Assert.Null(module.OnEscape);
        Assert.NotSame(old, OpenPage());
    }

    [Fact]
    public void A_lock_does_not_outlive_its_scene()
    {
        var locker = host.Get<InputLocker>();
        // Nothing in the test releases this lock, so only the change of scene can.
        host.Do(() => locker.LockInput(true));

        host.Do(() => CorvaneSceneManager.LoadScene(CorvaneSceneManager.MenuScene));
        host.Advance();

        Assert.False(locker.IsLocked);
    }

    Page OpenPage()
    {
        var page = host.Do(() => module.Open<Page>());
        // Gives the page time to arrive, since a window on its way doesn't take clicks yet.
        host.Advance(0.5);
        return page;
    }

    /// <summary>
    /// Puts key and language into the text, as in "title in en", so a caption shows where its text
    /// came from. Subscriptions go straight to the game's controller, whose changes of language
    /// thus reach the module.
    /// </summary>
    sealed class OwnTexts(ILocalizationController game) : ITexts
    {
        public event Action? OnLanguageChange
        {
            add => game.OnLanguageChange += value;
            remove => game.OnLanguageChange -= value;
        }

        public string GetValueByKey(string key) => $"{key} in {game.GetActual()}";
    }

    sealed class Page : AbstractWindowViewController
    {
        public override string ScreenId => "page";

        public required Caption Title { get; init; }

        public int Shows { get; private set; }

        public static Page Build(SceneObject window)
        {
            var content = window.AddPage();
            var page = window.Add(new Page { Title = content.AddTitleBar("title") });
            // The manager is read when the button is clicked, not while the page is being built.
            content.AddFilledButton("ask", window.Click(() => page.Manager.Open<Popup>(isPopup: true), "ask"));
            return page;
        }

        protected override void AfterShow() => Shows++;
    }

    sealed class Popup : AbstractWindowViewController, IOpen<string>
    {
        public override string ScreenId => "popup";

        /// <summary>
        /// Holds what the last Open was given, until the popup has been hidden.
        /// </summary>
        public string? Data { get; private set; }

        public static Popup Build(SceneObject window)
        {
            var popup = window.Add(new Popup());
            window.AddDialog().AddFilledButton("close", window.Click(popup.Leave, "close"));
            return popup;
        }

        public void Open(string data) => Data = data;

        /// <summary>
        /// Sharing the wrapped click with the button keeps sound and report the same for both ways
        /// of closing.
        /// </summary>
        protected override void OnSubscribe() => Manager.OnEscape = Object.Click(Leave, "close");

        protected override void AfterHide() => Data = null;

        void Leave() => Manager.Back();
    }
}
