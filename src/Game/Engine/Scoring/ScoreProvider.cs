using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Game.Engine;

/// <summary>Keeps the score of one deal after another. No deal's own score falls below zero.</summary>
public class ScoreProvider : IScoreProvider
{
    public event Action<int>? OnTotalScoreChanged;

    public int TotalScore { get; protected set; }

    public CorvaneGame? Game { get; private set; }

    /// <summary>Switches to another deal.</summary>
    public void SetGame(CorvaneGame game)
    {
        if (Game != null) Game.OnGameStateChanged -= OnGameStateChanged;
        Game = game;
        game.OnGameStateChanged += OnGameStateChanged;
        LoadScore();
    }

    public void ChangeScore(int delta, bool undoable)
    {
        if (delta == 0 || Game is not { } game) return;
        delta = Limit(delta, game.Stats.Score);
        game.Stats.Score += delta;
        InvokeOnTotalScoreChanged(TotalScore + delta);
        if (undoable) game.AppliedScores.Add(delta);
        SaveScore();
    }

    public int UndoMove()
    {
        var last = Game?.AppliedScores.GetLastAndRemove() ?? 0;
        ChangeScore(-last, undoable: false);
        return last;
    }

    /// <summary>Sets the total alone: the deal's own score stays as it is.</summary>
    public void InvokeOnTotalScoreChanged(int value)
    {
        TotalScore = value;
        OnTotalScoreChanged.Raise(value);
    }

    /// <summary>For developers: sets the total and stores it, so that results and records show it too.</summary>
    public void SetTotalScoreDebug(int value)
    {
        InvokeOnTotalScoreChanged(value);
        SaveScore();
    }

    protected virtual int Limit(int delta, int score) => Math.Max(delta, -score);

    protected virtual void LoadScore() => InvokeOnTotalScoreChanged(Game?.Stats.Score ?? 0);

    protected virtual void SaveScore()
    {
    }

    protected virtual void OnGameStateChanged(GameState state)
    {
    }
}
