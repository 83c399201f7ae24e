using System.Numerics;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>The whole game with its table and game screen, played with the mouse.</summary>
sealed class SeenDeal : IDisposable
{
    /// <summary>One move brings the offer to finish the deal; the second wins it.</summary>
    public static readonly string[] NearlyWon = ["KS QS JS TS 9S 8S 7S", "6S 5S 4S", "3S 2S AS"];

    /// <summary>The four goes on a five, and then nothing moves.</summary>
    public static readonly string[] NearlyStuck =
        ["AS 2S KS 4S", "AS 2S KS", "3S 3S JS", "4S 6S JS", "6S 8S 9S", "8S 9S", "TS 7S", "TS 7S", "QS 5S", "QS 5S"];

    /// <summary>Starts with a new run, unless <paramref name="start"/> asks for something else.</summary>
    public SeenDeal(Action<GamesManager>? start = null, int width = 1280, int height = 800, params string[] options)
    {
        Host = new(width, height);
        Host.Device.Options = StartOptions.Parse(options);
        Host.Do(() => QuickStart.With(CorvaneApp.Create(Host.Stage, Events), start ?? (games => games.StartNewHighScoreGame("test"))));
        WaitForDeal();
    }

    public HeadlessHost Host { get; }

    public HeardAnalytics Events { get; } = [];

    public CorvaneGame Game => Host.Get<GamesManager>().Game!;

    public GameController Table => Host.Get<GameController>();

    public GameScreen Screen => (GameScreen)Host.Get<GameScreenProvider>().CurrentGameScreen!;

    public GameHud Hud => Screen.Hud;

    public IWindowController? Top => Host.Get<WindowsManager>()?.GetTop();

    public bool IsLocked => Host.Get<InputLocker>().IsLocked;

    public bool IsInMenu => Host.Do(() => CorvaneSceneManager.IsCurrentScene(CorvaneSceneManager.MenuScene));

    /// <summary>A start that continues a deal of which a few runs are left.</summary>
    public static Action<GamesManager> Continuing(string[] tableaux, GameMode mode = GameMode.HighScore) =>
        games => games.ContinueGameFromSaveIfPossible(WholeGame.GetSave(mode, tableaux));

    /// <summary>A start for a player who has these records of the day, the week, the month and all time.</summary>
    public static Action<GamesManager> WithRecords(int[] records, Action<GamesManager>? start = null) => games =>
    {
        var run = Core.ProjectContext.Require<HighScoreProvider>();
        run.NhsEnabled = records.Length > 1;
        foreach (var (index, record) in records.Index()) run.SetAndSaveHighScore(HighScorePeriod.Day + index, record);
        (start ?? (games => games.StartNewHighScoreGame("test")))(games);
    };

    /// <summary>A phone that may be turned.</summary>
    public static SeenDeal OnPhone(Action<GamesManager>? start = null, int width = 844, int height = 390) =>
        new(start, width, height, "--device", "phone", "--ab", "ab_landscape_new=ab_landscape_new_on");

    /// <summary>Waits until the deal that was started last lies on the table.</summary>
    public void WaitForDeal()
    {
        Host.Until(() => Host.Get<CoreGameController>() is { } shown && shown.Game == Game && Game.GameWasStarted && !Table.AreCardsMoving);
        Host.WaitFor<GameScreen>();
    }

    /// <summary>Plays the best move, or deals, and waits for the cards.</summary>
    public void Move(bool rests = true)
    {
        Host.Do(() => Table.CardsMover.ApplyMove(Host.Get<IHintProvider>().GetHint().Hints.FirstOrDefault()?.Move ?? Column(18).GetMove(null)!));
        if (rests) Rest();
    }

    public void Rest()
    {
        Host.Until(() => !Table.AreCardsMoving);
        Host.Advance(0.1);
    }

    /// <summary>Sets the run's total without a move.</summary>
    public void SetScore(int total) => Host.Do(() => Host.Get<IScoreProvider>().ChangeScore(total - Host.Get<IScoreProvider>().TotalScore, undoable: false));

    public ICardsColumn Column(int id) => Game.ColumnProvider.GetColumn(id);

    /// <summary>The pixel near the upper edge of the card that lies so many from the top of a column.</summary>
    public Vector2 Pixel(int column, int fromTop = 1) => Host.Do(() =>
    {
        var place = Table.GetColumnView(Column(column)).GetCardPosition(Math.Max(0, Column(column).CardsCount - fromTop));
        return Table.Camera.Camera.ToScreen(place + new Vector2(0, CardView.Size.Y / 2 - 0.1f));
    });

    /// <summary>One value of each event with this name.</summary>
    public IEnumerable<object> Sent(string name, string value) => Events.Where(sent => sent.Name == name).Select(sent => sent.Values[value]);

    public void Dispose() => Host.Dispose();
}
