/*
 * Switches between the statistics of Draw1 and Draw3. The field shown holds the mode in view:
 * ChooseTab sets it, and Refresh brings the selected tab, the reset label and the figures in line
 * with it. The reset dialog is given Delete as its action, which clears the shown mode only.
 */
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>Shows the stored statistics of one draw mode at a time, and lets the player delete them.</summary>
public sealed class StatisticsVc(MenuServices menu, ISettingsHost host, StatsController stats) : OptionScreen(menu, host)
{
    /// <summary>
    /// ChooseTab gets a position in this array, so the tab control must be filled in the same
    /// order, as ApplyLocalization does.
    /// </summary>
    static readonly DrawMode[] Tabs = [DrawMode.Draw1, DrawMode.Draw3];

    DrawMode shown = DrawMode.Draw1;

    public override string ScreenId => "statistics_screen";

    StatisticsContent Content => Object.GetBelow<StatisticsContent>(withInactive: true)!;

    /// <summary>"draw1" or "draw3", as analytics names the tab.</summary>
    string TabId => shown.ToString().ToLowerInvariant();

    public static StatisticsVc Build(SceneObject window, MenuServices menu, ISettingsHost host, StatsController stats)
    {
        var screen = window.Add(new StatisticsVc(menu, host, stats));
        StatisticsContent.Build(screen.AddFrame("stats_title")).Reset.Does(window.Click(screen.AskForReset, "reset"));
        return screen;
    }

    protected override void OnInit() => ReportTab();

    /// <summary>
    /// The tabs take finished texts instead of keys, so they are built again for the language;
    /// Refresh then selects the shown tab anew.
    /// </summary>
    protected override void ApplyLocalization(string languageCode)
    {
        base.ApplyLocalization(languageCode);
        Content.Tabs.Init(new([.. Tabs.Select(tab => (Menu.Texts.GetText(DrawModeScreenVc.GetNameKey(tab)), 0))], ChooseTab));
        Refresh();
    }

    void ChooseTab(int index)
    {
        shown = Tabs[index];
        Refresh();
        ReportTab();
    }

    /// <summary>
    /// Runs from OnInit as well as after a change of tab, so the first tab is reported too, with
    /// the click sound.
    /// </summary>
    void ReportTab()
    {
        Menu.Audio.PlaySound(SoundType.ButtonClick);
        Menu.Events.SendScreenDisplay(TabId, ScreenId);
    }

    void Refresh()
    {
        Content.Tabs.SelectControl(Array.IndexOf(Tabs, shown), animated: true);
        Content.Reset.Says(shown == DrawMode.Draw1 ? "stats_reset_draw_1_stats" : "stats_reset_draw_3_stats");
        Content.Show(stats.GetStats(shown));
    }

    void AskForReset() => Manager
        .Open<DialogResetStatisticsVc, DialogRequest>(new(Placement, Delete), isPopup: true)
        .SetTitleText(draw1: shown == DrawMode.Draw1);

    /// <summary>
    /// Refresh reads the statistics again, so the deleted figures leave the screen at once.
    /// </summary>
    void Delete()
    {
        stats.DeleteStats(shown);
        Refresh();
    }
}
