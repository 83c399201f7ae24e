/*
 * Lists named scenes of a running game, each as an action that brings a stage to the moment to be
 * pictured. Playing builds them from two parts: a method that prepares stored state and starts a
 * game through GamesManager, and an optional step that runs on the game screen shortly before the
 * picture. Turning wraps such an action and changes the device options first. The steps reach the
 * game through ProjectContext, so they need the app that Playing has created. Where a step changes
 * the cards without moving them on the table, it ends with CardsMover.Lay.
 */
using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Workshop.Play;
using static Corvane.Core.ProjectContext;

namespace Corvane.Workshop.Sheets;

/// <summary>The game screens with their messages and celebrations, and the tutorial.</summary>
static class GameScreenSheets
{
    /// <summary>When a sheet's picture is taken.</summary>
    const float PictureSeconds = 4;

    const string TurningPhone = "ab_landscape_new=ab_landscape_new_on";

    /// <summary>A level of four suits, whose solution passes a pile of 20 face-up cards over 5 face-down ones.</summary>
    const int LongPilesLevel = 7847;

    /// <summary>That solution, up to there.</summary>
    const string LongPilesSteps =
        "491 deal 971 191 181 031 101 191 611 862 831 871 072 673 671 801 271 621 861 831 481 642 681 561 531 " +
        "152 131 463 345 032 021 091 101 313 341 533 405 314 deal 341 391 031 017 091 781 781 724 732 703 721 " +
        "178 709 761 271 571 521 622 deal 351 394 531 051 681 673 06c 101 154 193 61c 968 595 351 927 deal";

    /// <summary>
    /// The number after the start method is how long before the picture the step runs, so it picks
    /// the moment of an animation: the record celebration appears after 0.7 seconds and again after
    /// 2.8. An entry without a step just shows the started game.
    /// </summary>
    public static readonly (string Name, Action<Stage> Open)[] All =
    [
        ("game-screen", Playing(StartRun)),
        ("game-first", Playing(games => games.StartNewHighScoreGame(""))),
        ("game-daily", Playing(games => games.StartDaily(new(2026, 3, 5), ""), 0.7f, screen => screen.Hud.Bar.Hint.Button.Click())),
        ("game-long-piles", Playing(StartLongPilesLevel, 1.5f, PlayToLongPiles)),
        ("game-stage", Playing(StartRun, 0.8f, ShowStage)),
        ("game-record", Playing(StartRun, 0.7f, PassRecord)),
        ("game-record-after", Playing(StartRun, 2.8f, PassRecord)),
        ("game-solve", Playing(StartRun, 0.1f, OfferSolve)),
        ("game-plain", Playing(StartOutsideNewLoop, 0.1f, screen => screen.Hud.Solve.Object.Active = true)),
        ("game-won", Playing(StartRun, 2, _ => Win())),
        ("game-no-moves", Playing(StartRun, 1.4f, _ => Require<DealFlow>().ForceLost())),
        ("game-to-results", Playing(StartRun, 2.9f, screen => ((GameScreenVc)screen).Animations.ToResults.Play())),
        ("game-tooltip", Playing(StartRun, 1, screen => screen.ShowUndoTooltip("undo_description"))),
        ("game-turning", Turning(Playing(StartRun, 0.7f, PassRecord))),
        ("game-turning-left", Turning(Playing(StartRun, 2, _ => Require<HandModeProvider>().SetLeftHandMode(true)))),
        ("game-turning-tip", Turning(Playing(StartRun))),
        ("tutorial-welcome", Playing(StartTutorial)),
        ("tutorial-first", Playing(StartTutorial, 1.3f, screen => Teach(screen, 0))),
        ("tutorial-run", Playing(StartTutorial, 1.6f, screen => Teach(screen, 4))),
        ("tutorial-stock", Playing(StartTutorial, 1.6f, screen => Teach(screen, 5))),
        ("tutorial-complete", Playing(StartTutorial, 1, screen => ShowCompletion(screen.TutorialVc!.Get<TutorialVc>()!))),
    ];

    /// <summary>Starts a game, and does something on its screen so many seconds before the picture.</summary>
    static Action<Stage> Playing(Action<GamesManager> start, float before = 1, Action<GameScreen>? then = null) => stage =>
    {
        QuickStart.With(CorvaneApp.Create(stage, new PluginAnalytics()), start);
        // The delay counts from the opening of the stage: with before = 0.7 the step runs at 3.3
        // seconds. The screen is looked up at that time, because it does not exist yet when the
        // delay is set.
        Deferred.InvokeWithDelay(PictureSeconds - before, () => then?.Invoke((GameScreen)Require<GameScreenProvider>().CurrentGameScreen!));
    };

    /// <summary>
    /// Sets the options before opening, so that they are in place when the app is created. They
    /// replace the options the stage had, so the device is a phone here whatever the size of the
    /// picture.
    /// </summary>
    internal static Action<Stage> Turning(Action<Stage> open) => stage =>
    {
        stage.Device.Options = StartOptions.Parse(["--device", "phone", "--ab", TurningPhone]);
        open(stage);
    };

    static void StartRun(GamesManager games)
    {
        // The records grow with the number of the period, 2230 for 1 and 4460 for 2, and are saved
        // before the game starts. PassRecord relies on these numbers.
        var run = Require<HighScoreProvider>();
        foreach (var period in HighScoreProvider.Periods) run.SetAndSaveHighScore(period, 2230 * (int)period);
        games.StartNewHighScoreGame("");
    }

    static void StartOutsideNewLoop(GamesManager games)
    {
        // The controller has to be replaced before the game starts, so that the new game is built
        // with it.
        Instance.Decorate<CorvaneAbTestsController>(_ => new(Require<IDeviceTypeProvider>()));
        games.StartNewRandom("");
    }

    static void StartTutorial(GamesManager games) => games.StartTutorial("", fromSettings: true);

    /// <summary>
    /// Starts the fixed level that LongPilesSteps was written for. With another level the steps
    /// would not fit the cards.
    /// </summary>
    static void StartLongPilesLevel(GamesManager games) => games.StartGame(new GameBuilder()
        .For(GameMode.HighScore)
        .With(ETypeScore.SpiderHighScore)
        .With(LongPilesLevel)
        .WithGameStartPlacement("")
        .WithSaveKey(GameSaveKeyProvider.GetHighScoreSaveKey())
        .Create());

    static void PlayToLongPiles(GameScreen _)
    {
        var controller = Require<CoreGameController>();
        // Each step is translated against the game as the steps before it left it, so they can't
        // be reordered or skipped. The text is cut at single spaces, which is why its pieces end
        // with one, except the last: a missing space would join two steps, and an extra one would
        // give an empty step.
        foreach (var step in LongPilesSteps.Split(' ')) controller.ApplyMove(WrittenStep.ToMove(step, controller.Game));
        // The moves above went to the controller and not through CardsMover, so the table is laid
        // once at the end.
        Require<GameController>().CardsMover.Lay(null);
    }

    static void ShowStage(GameScreen screen)
    {
        screen.View.NextStage.SetStage(2);
        screen.View.NextStage.PlayAnimation();
    }

    static void PassRecord(GameScreen _)
    {
        // 2480 lies above 2230, the record of the period numbered 1, and below 4460, that of the
        // period numbered 2.
        Require<HighScoreProvider>().ChangeScore(2480, undoable: false);
        var stock = Require<GamesManager>().Game!.ColumnProvider.GetColumns(ColumnType.Waste)[0];
        Require<GameController>().CardsMover.ApplyMove(stock.GetMove(null)!);
    }

    /// <summary>
    /// Moves the cards to the foundations by hand, then declares the win. Going up by rank lets a
    /// foundation find the card below already in place.
    /// </summary>
    static void Win()
    {
        var columns = Require<GamesManager>().Game!.ColumnProvider;
        var foundations = columns.GetColumns(ColumnType.Foundation);
        // The list is complete before the loop starts taking cards out of the columns it was read
        // from.
        foreach (var card in columns.GetColumns().SelectMany(column => column.Cards).OrderBy(card => card.Rank).ToList())
        {
            columns.GetColumn(card.ParentId).Remove(card);
            card.IsOpened = true;
            // The card has left its column and is face up before the foundations are asked. One of
            // them must accept it, or First throws.
            foundations.First(foundation => foundation.CanMove(card)).AddCard(card);
        }
        Require<GameController>().CardsMover.Lay(null);
        Require<DealFlow>().ForceWin();
    }

    static void OfferSolve(GameScreen screen)
    {
        screen.Hud.Bar.Object.Active = false;
        screen.Hud.Solve.Object.Active = true;
    }

    /// <summary>Begins the tutorial and plays its hints until a text is shown.</summary>
    static void Teach(GameScreen screen, int text)
    {
        screen.TutorialVc!.Get<TutorialVc>()!.StartPopup.Sheet.GetBelow<Button>()!.Click();
        var controller = Require<CoreGameController>();
        var hints = screen.Stage.Scenes.Find<TutorialHints>()!;
        // Stops as soon as the wanted text is reached, or when no hint is shown. If DisplayStep is
        // already 0 after the click, Teach(screen, 0) plays nothing.
        while (Require<TutorialController>().DisplayStep < text && hints.ShownMove is { } shown)
        {
            // The hint gives two columns and a number of cards, from which the move is rebuilt.
            // Its source must be a tableau column, or the cast fails.
            var move = ((Tableau)controller.Game.ColumnProvider.GetColumn(shown.IdFrom)).GetTopMove(shown.NumOfCards);
            move.Target = controller.Game.ColumnProvider.GetColumn(shown.IdTo);
            controller.ApplyMove(move);
            // A move can bring about another one, which is applied before the next hint is read.
            if (controller.GetAutoMove(move) is { } run) controller.ApplyMove(run);
        }
        Require<GameController>().CardsMover.Lay(null);
    }

    static void ShowCompletion(TutorialVc panel)
    {
        // The start popup is open when the tutorial begins, so it is hidden first to leave the
        // completion popup alone on the screen.
        panel.StartPopup.Hide();
        panel.CompletePopup.Show(instant: false);
    }
}
