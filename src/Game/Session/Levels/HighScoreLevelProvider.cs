using System.Globalization;
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Shell;

namespace Corvane.Game.Session;

/// <summary>How hard each level is, as the file of win rates has it.</summary>
public sealed class LevelsSequenceData
{
    /// <summary>One entry for each level, in the order of the ids.</summary>
    public List<LevelData> Levels = [];
}

/// <summary>The share of players who win a level, in tens: 100 is the easiest.</summary>
public sealed class LevelData
{
    public int LevelId;
    public int Category;

    /// <summary>The same where three cards are opened at a time.</summary>
    public int CategoryDraw3 = -1;
}

/// <summary>Chooses the levels of a run: as hard as the stage asks for, and never the same one twice running.</summary>
public sealed class HighScoreLevelProvider(
    ConfigWrapper config, HighScoreProvider highScore, HighscoreSecondChanceProvider secondChance, IDrawModeProvider drawMode,
    ISuitsModeProvider suitsMode, EventManagerCorvane events)
{
    /// <summary>Later stages are as hard as this one.</summary>
    const int LastStage = 10;

    const int LastKlondikeLevel = 9999;

    /// <summary>What analytics reports in place of a win rate that the remote config lacks.</summary>
    const string MissingWinRate = "non-valid value";

    readonly Lazy<LevelsSequenceData> winRates = new(() =>
        ResourcesLoader.LoadAsset<LevelsSequenceData>(ResourcesLoader.ConfigsFolderName + "winrate_spider") ?? new LevelsSequenceData());

    int Stage => Math.Min(highScore.CurrentStage, LastStage);

    public int ChooseLevel(Random random)
    {
        var suits = suitsMode.SuitsMode;
        return Choose(SpiderLevelsConstants.GetLevels(suits), GetWinRates(ConfigKeys.GetSpiderWinRateKey(suits, Stage), GetDefault(suits, Stage)), random);
    }

    /// <summary>Chooses among all Klondike deals, which are harder where three cards open at a time.</summary>
    public int ChooseKlondikeLevel(Random random)
    {
        var mode = drawMode.SelectedDrawMode;
        return Choose((1, LastKlondikeLevel), GetWinRates(ConfigKeys.GetWinStagePrefix(mode) + Stage, GetDefault(mode, Stage)), random);
    }

    int Choose((int First, int Last) levels, List<int> categories, Random random)
    {
        var (first, last) = levels;
        var block = winRates.Value.Levels.Where(level => level.LevelId >= first && level.LevelId <= last).ToLookup(GetCategory, level => level.LevelId);
        var candidates = categories.SelectMany(category => block[category]).ToList();
        if (candidates.Count == 0) candidates.AddRange(Enumerable.Range(first, last - first + 1));
        var previous = secondChance.SelectedLevelId;
        if (candidates.Exists(id => id != previous)) candidates.RemoveAll(id => id == previous);
        return secondChance.SelectedLevelId = candidates[random.Next(candidates.Count)];
    }

    int GetCategory(LevelData level) => drawMode.SelectedDrawMode == DrawMode.Draw1 ? level.Category : level.CategoryDraw3;

    /// <summary>Returns the win-rate categories that the stage draws from, as the remote config sets them.</summary>
    List<int> GetWinRates(string key, string defaultText)
    {
        var text = config.GetText(key, MissingWinRate);
        if (Parse(text) is { } remote) return remote;
        events.SendGameDataError(ErrorSource.GameConfig, ErrorType.ParseError, key, "invalid winRate: " + text);
        return Parse(defaultText)!;
    }

    static List<int>? Parse(string text)
    {
        var categories = new List<int>();
        foreach (var piece in text.Split(';', ','))
        {
            if (!int.TryParse(piece, CultureInfo.InvariantCulture, out var category) || category is < 0 or > 100 || category % 10 != 0)
                return null;
            categories.Add(category);
        }
        return categories;
    }

    static string GetDefault(DrawMode mode, int stage) => (mode, stage) switch
    {
        (DrawMode.Draw1, _) => GetDefault(SuitsMode.Suits1, stage),
        (_, 1) => "60;70",
        (_, 2) => "50;60",
        (_, 3) => "40;50",
        _ => "20;30",
    };

    static string GetDefault(SuitsMode suits, int stage) => (suits, stage) switch
    {
        (SuitsMode.Suits4, _) => "10;20;30;40;50;60;70;80;90;100",
        (SuitsMode.Suits2, <= 4) => "40;50",
        (SuitsMode.Suits1, 1) => "80;90",
        (SuitsMode.Suits1, 2) => "70;80",
        (SuitsMode.Suits1, 3) => "50;60",
        _ => "30;40",
    };
}
