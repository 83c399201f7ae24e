/*
 * Lays out the statistics page and writes the figures of a StatsModel into it. The Lines table
 * drives both steps: Build makes a caption for each entry, and Show pairs entries and captions by
 * position. StatisticsVc supplies the model and gives the tabs and the reset button their effects.
 */
using System.Globalization;
using Corvane.Core;
using Corvane.Game.Session;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>The tabs, the lines and the reset button of the statistics screen.</summary>
sealed class StatisticsContent(SegmentedControls tabs, Caption[] values, Button reset) : Component
{
    /// <summary>
    /// The order here is the order on screen, and a new entry gets its row and its value without
    /// other changes. Wins are a share of the games: 1 of 8 is 12.5 and shows as 12%, since
    /// MathF.Round takes halves to the even number. Without games the text is "0", which avoids
    /// dividing zero by zero.
    /// </summary>
    static readonly (string Key, Func<StatsModel, object> Read)[] Lines =
    [
        ("stats_total_games", model => model.TotalGames),
        ("stats_wins", model => model.TotalGames == 0 ? "0" : $"{(int)MathF.Round((float)model.Wins / model.TotalGames * 100)}%"),
        ("stats_best_time", model => model.BestTime.ConvertToMMSS()),
        ("stats_fewest_moves", model => model.FewestMoves),
        ("stats_wins_without_undo", model => model.WinsWithoutUndo),
        ("stats_best_standard_score", model => model.BestStandardScore),
        ("stats_best_vegas_score", model => model.BestVegasScore),
        ("stats_current_streak", model => model.CurrentStreak),
        ("stats_longest_streak", model => model.LongestStreak),
    ];

    public SegmentedControls Tabs => tabs;

    public Button Reset => reset;

    public static StatisticsContent Build(SceneObject content)
    {
        var tabs = content.AddSegments();
        var rows = content.AddRows();
        return content.Add(new StatisticsContent(tabs, [.. Lines.Select(line => AddLine(rows, line.Key))], content.AddSoftButton("common_reset")));
    }

    public void Show(StatsModel model)
    {
        // The invariant culture keeps the form of the numbers the same whatever the system's
        // language.
        foreach (var (line, value) in Lines.Zip(values))
            value.Text = string.Create(CultureInfo.InvariantCulture, $"{line.Read(model)}");
    }

    static Caption AddLine(SceneObject rows, string key)
    {
        var line = rows.AddChild(key);
        line.Add(new SizeHint { MinHeight = 44 });
        line.Add(new Row { Align = new(0, 0.5f), Spacing = 10, Padding = new(16, 0, 16, 0) });
        line.AddText(key, ProjectFontStyle.CalloutDefault).Object.Add(new SizeHint { PreferredWidth = 0, FlexibleWidth = 1 });
        var value = line.AddText(null, ProjectFontStyle.CalloutBold);
        value.TabularFigures = true;
        return value;
    }
}
