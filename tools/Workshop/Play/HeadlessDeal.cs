using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Table;

namespace Corvane.Workshop.Play;

/// <summary>A deal without a table: the whole engine, and a player who does what the hints say.</summary>
public sealed class HeadlessDeal : IGameSurroundings, IScoringGroups
{
    readonly Queue<Move> autoMoves = [];

    /// <param name="game">The game to play; it is prepared here.</param>
    /// <param name="levels">Where its cards come from if it is new.</param>
    /// <param name="rules">Rules to play by in place of Spider's.</param>
    public HeadlessDeal(CorvaneGame game, ILevelDataProvider levels, GameRules? rules = null)
    {
        var json = new EngineJsonProvider();
        rules ??= CorvaneGameSetupData.Read(ReadConfig("GameSettingsSpider"), json).GameRules;
        var scoring = json.FromJson<ConfigsHolder>(ReadConfig("Scoring")).GetScoring(game.ScoreMode);
        game.Prepare(rules, levels);
        Game = game;
        Score.SetGame(game);
        var facade = new ScoreFacade(Score, scoring, null, new GameDurationProvider(0, 3599), [], this);
        Controller = new CoreGameController(game, facade, scoring, this, this);
        Hints = new SpiderHintProvider(Controller);
    }

    public CorvaneGame Game { get; }

    public ScoreProvider Score { get; } = new();

    public CoreGameController Controller { get; }

    public SpiderHintProvider Hints { get; }

    public bool IsWon => Game.Progress == 1;

    public bool NewLoop => true;

    public bool TimeLowersScore => false;

    public bool MovesLowerScore => false;

    public bool SecondChance => false;

    public static HeadlessDeal Shuffled(SuitsMode suitsMode, int seed)
        => new(new GameBuilder().With(ETypeScore.SpiderHighScore).WithGameStartPlacement("workshop").WithSaveKey("workshop").Create(),
            new ShuffledDeck(suitsMode, seed));

    /// <summary>Does what the best hint says; false when there is nothing left to do, or nobody knows what.</summary>
    public bool PlayHint()
    {
        Hints.GetHint();
        Hints.Search?.Wait();
        var hint = Hints.GetHint();
        var move = hint.HintType switch
        {
            HintType.BackMoves => null,
            HintType.OpenCard => Game.ColumnProvider.GetColumns(ColumnType.Waste)[0].GetMove(null),
            _ => hint.Hints.FirstOrDefault()?.Move,
        };
        if (move == null) return false;
        Play(move);
        return true;
    }

    /// <summary>Plays the move, and sends home the runs that it completed.</summary>
    public void Play(Move move) => Play(Controller, move, autoMoves);

    /// <summary>Does the same without a table for any controller; <paramref name="autoMoves"/> are the moves that it has asked for meanwhile.</summary>
    public static void Play(CoreGameController controller, Move move, Queue<Move> autoMoves)
    {
        controller.ApplyMove(move);
        if (controller.GetAutoMove(move) is { } run)
            autoMoves.Enqueue(run);
        while (autoMoves.TryDequeue(out var autoMove))
        {
            autoMove.Target ??= controller.Game.ColumnProvider.GetColumns(ColumnType.Foundation).First(column => column.CardsCount == 0);
            controller.ApplyMove(autoMove);
        }
    }

    /// <summary>Takes back the last move; false when there is none.</summary>
    public bool Undo()
    {
        if (Game.Moves.Count == 0) return false;
        Hints.OnBeforeUndoMove();
        Controller.MoveExecutor.ApplyUndo(Controller.GetUndoMove()!);
        return true;
    }

    void IGameSurroundings.ApplyAutoMoveWithMaxMoveDelay(Move autoMove) => autoMoves.Enqueue(autoMove);

    static string ReadConfig(string name) => File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "assets", "Configs", name + ".json"));

    void IGameSurroundings.OnDistributeFromWaste() { }

    void IGameSurroundings.SendScreenActionWasteTrigger(CorvaneGame game) { }

    void IGameSurroundings.RequestGameSave(bool instant) { }
}
