using System.Globalization;
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>Shows the stored statistics of one draw mode at a time, and lets the player delete them.</summary>
public sealed class StatisticsVc(MenuServices menu, ISettingsHost host, StatsController stats) : OptionScreen(menu, host)
{
    static readonly DrawMode[] Tabs = [DrawMode.Draw1, DrawMode.Draw3];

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

    readonly List<Caption> values = [];
    DrawMode shown = DrawMode.Draw1;

    public override string ScreenId => "statistics_screen";

    SegmentedControls Segments => Object.GetBelow<SegmentedControls>(withInactive: true)!;

    Button ResetButton => Object.GetAllBelow<Button>(withInactive: true)[^1];

    /// <summary>"draw1" or "draw3", as analytics and the keys of texts name the tab.</summary>
    string TabId => shown.ToString().ToLowerInvariant();

    public static StatisticsVc Build(SceneObject window, MenuServices menu, ISettingsHost host, StatsController stats)
    {
        var screen = window.Add(new StatisticsVc(menu, host, stats));
        var content = screen.AddFrame("stats_title");
        content.AddSegments();
        var rows = content.AddRows();
        screen.values.AddRange(Lines.Select(line => AddLine(rows, line.Key)));
        content.AddSoftButton("common_reset", window.Click(screen.AskForReset, "reset"));
        return screen;
    }

    protected override void OnInit() => Menu.Events.SendScreenDisplay(TabId, ScreenId);

    protected override void ApplyLocalization(string languageCode)
    {
        base.ApplyLocalization(languageCode);
        var texts = LocalizationController.Instance!;
        Segments.Init(new([.. Tabs.Select(tab => (texts.GetText(DrawModeScreenVc.GetNameKey(tab)), 0))], ChooseTab));
        Refresh();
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

    void ChooseTab(int index)
    {
        Menu.Audio.PlaySound(SoundType.ButtonClick);
        shown = Tabs[index];
        Refresh();
        Menu.Events.SendScreenDisplay(TabId, ScreenId);
    }

    void Refresh()
    {
        Segments.SelectControl(Array.IndexOf(Tabs, shown), animated: true);
        ResetButton.Says(shown == DrawMode.Draw1 ? "stats_reset_draw_1_stats" : "stats_reset_draw_3_stats");
        var model = stats.GetStats(shown);
        foreach (var (line, value) in Lines.Zip(values))
            value.Text = string.Create(CultureInfo.InvariantCulture, $"{line.Read(model)}");
    }

    void AskForReset() => Manager
        .Open<DialogResetStatisticsVc, DialogRequest>(new(Placement, Delete), isPopup: true)
        .SetTitleText(draw1: shown == DrawMode.Draw1);

    void Delete()
    {
        stats.DeleteStats(shown);
        Refresh();
    }
}
