using Corvane.Core;
using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>Offers once in a run that a lost stage is dealt again.</summary>
public sealed class HighscoreSecondChanceProvider(IDataProvider dataProvider, IScoringGroups groups, HighScoreProvider highScore)
{
    const string UsedKey = "highscore_second_chance", LevelKey = "highscore_level";

    bool showed;

    /// <summary>Raised when the player turns the offer down, which ends the run.</summary>
    public event Action? Rejected;

    public bool SecondChanceEnabled => groups.SecondChance;

    public bool CanShowSecondChance
        => SecondChanceEnabled && !SecondChanceUsed && !showed && highScore.Game?.GameMode == GameMode.HighScore;

    public bool SecondChanceUsed { get; private set; } = dataProvider.GetValue(UsedKey, false);

    /// <summary>The level that was dealt last in a run. The next deal must not repeat it, also after a restart of the program.</summary>
    public int SelectedLevelId
    {
        get => dataProvider.GetValue(LevelKey, 0);
        set => dataProvider.SetValue(LevelKey, value);
    }

    public void OnSecondChanceShowed()
    {
        showed = true;
        if (highScore.Game is { } game) game.SecondChanceShowed = true;
    }

    public void UseSecondChance()
    {
        SetUsed(true);
        highScore.Game?.SecondChanceUsed = true;
        highScore.OnSecondChance();
    }

    public void SecondChanceRejected()
    {
        highScore.SaveHighScores();
        Rejected?.Invoke();
    }

    public void Reset()
    {
        SetUsed(false);
        showed = false;
    }

    void SetUsed(bool used)
    {
        SecondChanceUsed = used;
        dataProvider.SetValue(UsedKey, used);
    }
}
