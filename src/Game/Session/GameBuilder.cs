/*
 * Gathers the settings of one deal in an immutable record and turns them into a CorvaneGame. Each
 * setter swaps the record for a changed copy and returns the builder, so calls can be chained in
 * any order until Create ends the chain. Once a save is given, the deal is read from it alone and
 * the other settings are ignored.
 */
using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>Builds a <see cref="CorvaneGame"/>, new or from a save, and then resets itself.</summary>
public sealed class GameBuilder
{
    Description next = new();

    public GameBuilder FromSave(GameSave save) => Set(next with { Save = save });

    public GameBuilder For(GameMode gameMode) => Set(next with { GameMode = gameMode });

    public GameBuilder With(DrawMode drawMode) => Set(next with { DrawMode = drawMode });

    public GameBuilder With(SuitsMode suitsMode) => Set(next with { SuitsMode = suitsMode });

    public GameBuilder With(ETypeScore scoreMode) => Set(next with { ScoreMode = scoreMode });

    /// <summary>
    /// The argument's type picks the overload, so a plain int is a level number.
    /// </summary>
    public GameBuilder With(int levelNumber) => Set(next with { LevelNumber = levelNumber });

    public GameBuilder WithGameStartPlacement(string placement) => Set(next with { Placement = placement });

    public GameBuilder WithSaveKey(string saveKey) => Set(next with { SaveKey = saveKey });

    public CorvaneGame Create()
    {
        var game = next.Save is { } save ? Continue(save) : Begin(next);
        // GamesManager reuses one builder, so a save or level left here would slip into its next
        // deal.
        Clear();
        return game;
    }

    public void Clear() => next = new Description();

    GameBuilder Set(Description next)
    {
        this.next = next;
        return this;
    }

    /// <summary>
    /// Placement and save key are required and throw when unset; everything else has a default. The
    /// tutorial, for instance, sets no suits or level and gets Suits1 and -1.
    /// </summary>
    static CorvaneGame Begin(Description next) => new()
    {
        GameMode = next.GameMode,
        DrawMode = next.DrawMode,
        SuitsMode = next.SuitsMode,
        ScoreMode = next.ScoreMode,
        LevelNumber = next.LevelNumber,
        GameStartPlacement = next.Placement ?? throw new ArgumentException("GameStartPlacement should be set for the game"),
        SaveKey = next.SaveKey ?? throw new ArgumentException("SaveKeySet should be set for the game"),
    };

    /// <summary>
    /// Random is taken to mean that no mode was stored. The mode found from the game type is also
    /// written back into the caller's save.
    /// </summary>
    static CorvaneGame Continue(GameSave save)
    {
        // Older saves store a game type but no mode.
        if (save.GameMode == GameMode.Random) save.GameMode = save.GameType.ToGameMode(newLoop: false);
        // Missing stats and lists become empty ones, so a sparse save still gives a complete deal.
        // Either start flag sets GameWasStarted, which makes GameAnalytics report a continue
        // instead of a new start.
        return new CorvaneGame
        {
            IsNewGame = false,
            GameMode = save.GameMode,
            DrawMode = save.DrawMode,
            SuitsMode = save.SuitsMode,
            ScoreMode = save.ScoreMode,
            LevelNumber = save.LevelNumber,
            Result = save.Result,
            Stats = save.Stats ?? new GameStats(),
            SaveKey = save.SaveKey,
            GameStartPlacement = save.GameStartPlacement,
            GameWasStarted = save.GameWasStarted || save.StartEventSent,
            Cards = save.Cards ?? [],
            Moves = save.Moves ?? [],
            AppliedScores = save.AppliedScores ?? [],
            CardsIndexesWithScore = save.CardsIndexesWithScore ?? [],
        };
    }

    sealed record Description
    {
        public GameSave? Save { get; init; }

        public GameMode GameMode { get; init; }

        public DrawMode DrawMode { get; init; }

        public SuitsMode SuitsMode { get; init; } = SuitsMode.Suits1;

        public ETypeScore ScoreMode { get; init; }

        /// <summary>
        /// Stays at -1 when no level is chosen, as for random deals and the stages of a run.
        /// </summary>
        public int LevelNumber { get; init; } = -1;

        public string? Placement { get; init; }

        public string? SaveKey { get; init; }
    }
}
