using Corvane.Stages;

namespace Corvane.Game.Engine;

/// <summary>One deal in play: how it is played, what has happened in it, and, once prepared, its cards and columns.</summary>
public sealed class CorvaneGame
{
    Action<GameState>? onGameStateChanged;
    int[] cards = [];
    bool cardsDirty = true;

    internal CorvaneGame()
    {
    }

    /// <summary>Raised with each new state. A new subscriber is called at once with the current one.</summary>
    public event Action<GameState>? OnGameStateChanged
    {
        add
        {
            onGameStateChanged += value;
            value?.Invoke(State);
        }
        remove => onGameStateChanged -= value;
    }

    public GameState State { get; private set; }

    public GameResult Result { get; set; }

    public GameMode GameMode { get; init; }

    public DrawMode DrawMode { get; init; }

    /// <summary>How many suits the deal has; after <see cref="Prepare"/> those of its level.</summary>
    public SuitsMode SuitsMode { get; internal set; }

    public ETypeScore ScoreMode { get; init; }

    /// <summary>The id of the deal's level, -1 until one is chosen.</summary>
    public int LevelNumber { get; internal set; } = -1;

    public GameStats Stats { get; init; } = new();

    public string? SaveKey { get; init; }

    /// <summary>The place in the app that the deal was started from.</summary>
    public string? GameStartPlacement { get; init; }

    /// <summary>False for a deal that continues a saved one.</summary>
    public bool IsNewGame { get; init; } = true;

    /// <summary>Whether the deal has ever begun. During the first change to <see cref="GameState.Start"/> it is still false.</summary>
    public bool GameWasStarted { get; internal set; }

    /// <summary>The time of the last save, in seconds of the deal.</summary>
    public int LastTimeSaved { get; set; }

    public bool IsAutoSolveStarted { get; set; }

    /// <summary>Set during auto-solve: columns then hand out single cards.</summary>
    public bool ForceAutoSolve { get; set; }

    public bool SecondChanceShowed { get; set; }

    /// <summary>Whether this is the lost deal for which the player took the second chance.</summary>
    public bool SecondChanceUsed { get; set; }

    /// <summary>The move log, from which moves are undone.</summary>
    public List<SerializedMove> Moves { get; init; } = [];

    /// <summary>The points of each move that remembers them, for undo.</summary>
    public List<int> AppliedScores { get; init; } = [];

    /// <summary>The cards that have earned their one-time points, by their index in <see cref="CardProvider"/>.</summary>
    public List<byte> CardsIndexesWithScore { get; init; } = [];

    public bool IsReadyForPlay { get; private set; }

    public GameRules GameRules { get => field ?? throw NotPrepared(); private set; }

    public RulesProvider RulesProvider { get => field ?? throw NotPrepared(); private set; }

    public PassesLimitProvider PassesLimitProvider { get => field ?? throw NotPrepared(); private set; }

    public CardProvider CardProvider { get; } = new();

    public ColumnProvider ColumnProvider { get => field ?? throw NotPrepared(); private set; }

    /// <summary>Every card in its packed form, in the order of the deal.</summary>
    public int[] Cards
    {
        get
        {
            if (!cardsDirty || !IsReadyForPlay) return cards;
            cardsDirty = false;
            return cards = CardProvider.Serialize();
        }
        init => cards = value;
    }

    /// <summary>How much of the deck lies on the foundations, from 0 to 1.</summary>
    public float Progress => (float)ColumnProvider.GetColumns(ColumnType.Foundation).Sum(column => column.CardsCount) / GameRules.GetCardsCount();

    public void ChangeState(GameState newState)
    {
        if (newState == State || State == GameState.Finished) return;
        State = newState;
        onGameStateChanged.Raise(newState);
        GameWasStarted |= State == GameState.Start;
    }

    /// <summary>Makes the columns and lays out the cards, new or saved. It works once.</summary>
    public void Prepare(GameRules gameRules, ILevelDataProvider levelDataProvider)
    {
        if (IsReadyForPlay) return;
        GameRules = gameRules;
        RulesProvider = new RulesProvider(gameRules);
        PassesLimitProvider = new PassesLimitProvider(Stats, GetPassesLimit());
        ColumnProvider = new ColumnProvider(this, gameRules, RulesProvider);
        SelectLevel(levelDataProvider);

        ICardsInitializer cardsInitializer = this switch
        {
            { IsNewGame: false } => new SaveCardsInitializer(),
            { GameMode: GameMode.Tutorial } => new SpiderTutorialCardsProvider(levelDataProvider),
            _ => new CardsInitializer(levelDataProvider),
        };
        cardsInitializer.InitCards(this);

        // The day's level is known only once its cards were read.
        LevelNumber = levelDataProvider.LevelNumber;
        SuitsMode = SpiderLevelsConstants.GetSuits(LevelNumber);
        IsReadyForPlay = true;
    }

    /// <summary>Invalidates the packed cards, so that they are packed again when next read.</summary>
    public void OnMovesChanged() => cardsDirty = true;

    static InvalidOperationException NotPrepared() => new("The deal has not been prepared.");

    int? GetPassesLimit() => ScoreMode == ETypeScore.Vegas && GameMode is not (GameMode.DailyChallenge or GameMode.LiveOps)
        ? DrawMode == DrawMode.Draw3 ? 2 : 0
        : null;

    void SelectLevel(ILevelDataProvider levelDataProvider)
    {
        if (LevelNumber != -1)
        {
            levelDataProvider.SetLevelNumber(LevelNumber);
            return;
        }
        levelDataProvider.SelectRandomLevel();
        if (GameMode is not (GameMode.Random or GameMode.HighScore)) levelDataProvider.SetLevelNumber(-1);
        LevelNumber = levelDataProvider.LevelNumber;
    }
}
