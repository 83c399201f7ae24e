using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>The whole game with its real screens, and what it has reported.</summary>
sealed class MenuGame : IDisposable
{
    MenuGame(Action<GamesManager> open, StartOptions? options, string? folder = null, Action? first = null)
    {
        Host = options?.DeviceClass == "phone" ? new(390, 844, userFolder: folder) : new(1280, 800, userFolder: folder);
        Host.Device.Options = options ?? new() { DeviceClass = "tablet" };
        if (first != null) Host.Do(first);
        Host.Do(() => QuickStart.With(CorvaneApp.Create(Host.Stage, Events), open));
    }

    public HeadlessHost Host { get; }

    public HeardAnalytics Events { get; } = [];

    public WindowsManager Windows => Get<WindowsManager>();

    public CorvaneGame Deal => Get<GamesManager>().Game!;

    /// <param name="prepare">Runs when the modules have started, before the menu loads.</param>
    /// <param name="options">The device and the test groups.</param>
    /// <param name="folder">What an earlier game has left.</param>
    public static MenuGame AtMenu(Action? prepare = null, StartOptions? options = null, string? folder = null)
    {
        var game = new MenuGame(_ => OpenMenu(prepare), options, folder);
        game.Host.WaitFor<MainScreenViewController>();
        return game;
    }

    /// <param name="mode">What is played.</param>
    /// <param name="options">The device and the test groups.</param>
    /// <param name="first">Runs before any service is made.</param>
    public static MenuGame InDeal(GameMode mode = GameMode.HighScore, StartOptions? options = null, Action? first = null)
    {
        var game = new MenuGame(games => Start(games, mode), options, first: first);
        game.Host.WaitForDeal();
        return game;
    }

    public T Get<T>() where T : class => Host.Get<T>();

    public T Open<T>(bool isPopup = true) where T : class, IWindowController
    {
        Host.Do(() => Windows.Open<T, string>("opener", isPopup));
        return Host.WaitFor<T>();
    }

    public void OpenSettings()
    {
        Host.Do(() => SettingsScreenVc.OpenOver(Windows, "opener"));
        Host.WaitFor<SettingsScreenVc>();
    }

    /// <summary>Clicks, and waits for the window that is to follow.</summary>
    public T Click<T>(string path) where T : class, IWindowController
    {
        Host.Tap(path);
        return Host.WaitFor<T>();
    }

    /// <summary>Deals a row from the stock; the cards are still in the air afterwards.</summary>
    public void TapStock() =>
        Host.Tap(Host.Do(() => Host.Stage.Scenes.FindAll<ColumnView>().Single(view => view.Column.ColumnType == ColumnType.Waste)).Object);

    public T Escape<T>() where T : class, IWindowController
    {
        Host.Type(Key.Escape);
        return Host.WaitFor<T>();
    }

    /// <summary>Clicks twice in quick succession, and returns every deal that has begun when the table is ready.</summary>
    public List<CorvaneGame> DoubleClickForDeal(string path)
    {
        var (games, before) = (Get<GamesManager>(), Get<GamesManager>().Game);
        List<CorvaneGame> begun = [];
        games.OnManagedGameChange += deal =>
        {
            if (deal != before && deal == games.Game) begun.Add(deal);
        };
        var place = Host.PlaceOf(Host.Find(path));
        Host.Tap(path);
        Host.Advance(0.1);
        Host.Tap(place);
        Host.Until(() => begun.Count > 0);
        Host.WaitForDeal();
        return begun;
    }

    public bool Shows(string name) => Host.Do(() => Windows.Object.GetAllBelow<Component>().Exists(part => part.Object.Name == name));

    /// <summary>The visible texts of an object and its children.</summary>
    public string Read(string path) => string.Join(" ", Host.Find(path).GetAllBelow<Caption>().Select(caption => caption.Text));

    /// <summary>The values of each event of a name, joined by blanks.</summary>
    public string[] Reported(string name) => [.. Events.Where(sent => sent.Name == name).Select(sent => string.Join(" ", sent.Values.Values))];

    public void Dispose() => Host.Dispose();

    static void OpenMenu(Action? prepare)
    {
        prepare?.Invoke();
        CorvaneSceneManager.LoadScene(CorvaneSceneManager.MenuScene);
    }

    static void Start(GamesManager games, GameMode mode)
    {
        var day = new DateTime(2026, 3, 5);
        ProjectContext.Require<DailyGameProvider>().LastSelectedDate = day;
        if (mode == GameMode.HighScore) games.StartNewHighScoreGame("test");
        else if (mode == GameMode.DailyChallenge) games.StartDaily(day, "test");
        else games.StartNewRandom("test");
    }
}
