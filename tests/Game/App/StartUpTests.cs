/*
 * Checks which scene the game opens first, how modules take part in it, and how links, options and
 * reminders are handled. Start builds the game on the host with the given options and modules and
 * begins it; time is then advanced in small steps to look at the stages of the opening. Module
 * records what the game calls on it, and the tests read these flags. The two tests about links
 * during a deal use a MenuGame instead of the shared host.
 */
using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

public sealed class StartUpTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test case, so each one has a fresh host.
    /// </summary>
    readonly HeadlessHost host = new(1280, 800);

    public void Dispose() => host.Dispose();

    /// <summary>
    /// A newcomer goes to the tutorial and an experienced player to the menu, where there is no
    /// game and the mode is null. On a phone with the landscape option the start leads straight
    /// into a high score game.
    /// </summary>
    [Theory]
    [InlineData(false, "", "GameScene", GameMode.Tutorial)]
    [InlineData(true, "", "MenuScene", null)]
    [InlineData(true, "--device phone --ab ab_landscape_new=ab_landscape_new_on", "GameScene", GameMode.HighScore)]
    public void The_first_scene_is_built_behind_the_loading_picture_and_begins_when_that_goes(bool knowsGame, string options, string scene, GameMode? mode)
    {
        Start(options, knowsGame);

        // At 0.8 seconds the scene is there but covered, and its deal must not have begun. At 1.15
        // seconds the cover is gone and the same game is in its Start state.
        host.Advance(0.8);
        Assert.Equal((scene, true), (host.Stage.Scenes.Active.Name, host.IsCovered()));
        var game = host.Get<GamesManager>().Game;
        Assert.Equal(mode, game?.GameMode);
        Assert.NotEqual(GameState.Start, game?.State);

        host.Advance(0.35);
        Assert.False(host.IsCovered());
        Assert.True(game is null or { State: GameState.Start, GameStartPlacement: "first_launch" });
    }

    [Fact]
    public void A_module_that_fails_to_start_keeps_neither_the_others_nor_the_menu_from_opening()
    {
        // The failing module stands first, so the other one has to be started after the failure.
        var broken = new Module("liveops") { Fails = true };
        var sound = new Module("tournaments");
        host.Expect("out of order");
        Start("", knowsGame: true, broken, sound);

        host.Until(() => CorvaneSceneManager.IsCurrentScene(CorvaneSceneManager.MenuScene));
        // A module whose start failed is left out afterwards too: it does not hear that the menu
        // has loaded.
        Assert.Equal((false, true), (broken.SawMenu, sound.SawMenu));
    }

    /// <summary>
    /// "universal" goes to liveops while that accepts links and to tournaments otherwise. A link
    /// that names liveops has no such way out: if the module does not accept it, nothing opens.
    /// </summary>
    [Theory]
    [InlineData("liveops", 2, true, "liveops")]
    [InlineData("tournaments?id=3", 2, true, "tournaments")]
    [InlineData("universal", 2, true, "liveops")]
    [InlineData("universal", 2, false, "tournaments")]
    [InlineData("liveops", 2, false, "")]
    [InlineData("liveops", 1, true, "")]
    [InlineData("elsewhere", 2, true, "")]
    public void A_link_opens_its_module_from_the_second_session_on(string link, int session, bool isEventRunning, string opened)
    {
        Module[] modules = [new("liveops") { AcceptsLinks = isEventRunning }, new("tournaments")];
        Start("vantrelcorvanespider://" + link, knowsGame: true, modules);
        // Stores the count as the run before would have left it, so session 2 means a stored 1.
        host.Do(() => host.Get<IDataProvider>().SetValue(SessionCounter.Key, session - 1));

        host.Advance(1.5);
        Assert.Equal(opened, string.Concat(modules.Where(module => module.IsOpened).Select(module => module.LinkHost)));
        // The link is used up in each case, also when no module opened, so it can't take effect
        // later.
        Assert.False(host.Get<DeeplinkReceiver>().HasDeepLink);
    }

    /// <summary>
    /// The address must begin with the game's own scheme; one that merely contains it after another
    /// scheme is refused.
    /// </summary>
    [Theory]
    [InlineData("vantrelcorvanespider://liveops", true)]
    [InlineData("game://vantrelcorvanespider://liveops", false)]
    public void A_link_that_comes_later_opens_its_module_from_the_main_screen(string link, bool isOpened)
    {
        var module = new Module("liveops");
        Start("", knowsGame: true, module);
        // One earlier session is on record, since links have no effect in the first.
        host.Do(() => host.Get<IDataProvider>().SetValue(SessionCounter.Key, 1));
        host.Advance(1.5);

        host.Do(() => host.OpenLink(link));

        Assert.Equal(isOpened, module.IsOpened);
    }

    /// <summary>
    /// An unknown language given as an option is warned about, but the same one as the device's
    /// language is not, as the player typed nothing wrong. The last case shows that correct options
    /// and a link together stay silent.
    /// </summary>
    [Theory]
    [InlineData("--ab newloop=on", "en", "newloop=on")]
    [InlineData("--ab ab_second_new=on", "en", "ab_second_new=on")]
    [InlineData("ftp://example.com", "en", "An address")]
    [InlineData("--lang xx", "xx", "\"xx\"")]
    [InlineData("", "xx", null)]
    [InlineData("--ab ab_second_new=ab_second_new_on --ab ab_newloop=ab_newloop_on vantrelcorvanespider://liveops", "de-AT", null)]
    public void A_wrong_option_gets_a_warning(string options, string language, string? warning)
    {
        var warnings = new List<string>();
        // Has to listen before Start, because the options are judged while the game starts.
        host.Stage.Log.Written += entry => { if (entry.Level == LogLevel.Warning) warnings.Add(entry.Text); };
        host.Device.Language = language;

        Start(options, knowsGame: true);
        host.Advance(1);

        // Single also fails when there is a second warning, so one mistake may be reported only
        // once.
        if (warning == null) Assert.Empty(warnings);
        else Assert.Contains(warning, Assert.Single(warnings));
    }

    [Fact]
    public void A_link_that_comes_during_a_deal_is_dropped()
    {
        using var game = MenuGame.InDeal();
        game.Host.Do(() => game.Host.OpenLink("vantrelcorvanespider://liveops"));
        Assert.False(game.Get<DeeplinkReceiver>().HasDeepLink);
    }

    /// <summary>
    /// The handler is built by hand here, with GoToMenu as its way out of the deal. Its answer and
    /// the state of the flow must agree: with the settings open, the link is refused and the deal
    /// stays.
    /// </summary>
    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void A_link_may_leave_a_deal_only_from_its_game_screen(bool inSettings, bool isLeft)
    {
        using var game = MenuGame.InDeal();
        var flow = game.Get<DealFlow>();
        if (inSettings) game.OpenSettings();
        game.Host.Do(() =>
        {
            // Raises the session count, since links open modules only from the second session on.
            game.Get<SessionCounter>().Increase();
            var links = new GameSceneDeepLinkHandler(
                [new Module("liveops")], game.Get<AdsManagerCorvane>(), game.Get<SessionCounter>(), game.Windows, () => flow.GoToMenu());
            Assert.Equal(isLeft, links.ProcessDeepLink("vantrelcorvanespider://liveops"));
        });
        Assert.Equal(isLeft, flow.IsLeft);
    }

    [Fact]
    public void A_reminder_needs_the_permission_and_is_shown_once_when_due_even_if_minimised()
    {
        Start("", knowsGame: true, new Module("liveops"));
        var reminders = host.Get<INotificationsScheduleFacade>();
        host.Do(reminders.Test);
        // The permission isn't there yet right after the start, so the request leaves nothing
        // scheduled; a tenth of a second later it works.
        Assert.Empty(host.Reminders.Scheduled);

        host.Advance(0.1);
        host.Do(reminders.Test);
        // Reminder 0 is removed before it is due and must therefore be missing from those shown.
        host.Do(() => reminders.NotificationAdapter.RemoveNotification(0));
        host.Minimise();
        host.Advance();
        host.Sleep(TimeSpan.FromSeconds(130));
        // The second sleep would show a reminder again if it were not marked as done. After 190
        // seconds in all, 1 and 2 are listed once each.
        host.Sleep(TimeSpan.FromSeconds(60));
        host.Advance();
        Assert.Equal([1, 2], host.Notified.Select(reminder => reminder.Id));
        Assert.NotNull(Picture.Find(host.Notified[0].Picture));
        Assert.Equal(7, host.Reminders.Scheduled.Count);

        // Removing also takes back a reminder that has already been shown, so only 2 is left.
        host.Do(() => reminders.NotificationAdapter.RemoveNotification(1));
        Assert.Equal([2], host.Notified.Select(reminder => reminder.Id));
    }

    /// <summary>
    /// The order matters: options are set before the game is created, and the tutorial is finished
    /// before Begin, which chooses the first scene by it.
    /// </summary>
    void Start(string options, bool knowsGame, params ModuleWiring[] modules) => host.Do(() =>
    {
        host.Device.Options = StartOptions.Parse(options.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        var root = CorvaneApp.CreateWith(host.Stage, new PluginAnalytics(), modules);
        if (knowsGame) host.Get<TutorialProvider>().FinishTutorial();
        root.Begin();
    });

    sealed class Module(string linkHost) : ModuleWiring, IDeepLinkTarget
    {
        public string LinkHost => linkHost;

        public bool Fails { get; init; }

        /// <summary>
        /// False makes the module look as if no event were running.
        /// </summary>
        public bool AcceptsLinks { get; init; } = true;

        public bool SawMenu { get; private set; }

        public bool IsOpened { get; private set; }

        public override void Start(ProjectContextCorvane root)
        {
            if (Fails) throw new InvalidOperationException("out of order");
        }

        public override void OnMenuLoaded(WindowsManager menu) => SawMenu = true;

        /// <summary>
        /// The assignment also yields true, which tells the caller that the link was taken.
        /// </summary>
        public bool OpenFromDeeplink(string link) => IsOpened = true;
    }
}
