/*
 * Lists the scoring modes with a check mark, then a switch for the cumulative Vegas total and a
 * row that resets it. Build wires the rows to Choose, FlipCumulative and AskForReset. Choose and
 * FlipCumulative write to a provider and then call Refresh, which reads marks and rows back from
 * the providers, so the screen holds no copy of the settings.
 */
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>Lets the player choose how deals are scored, and whether the Vegas total is carried from deal to deal.</summary>
public sealed class ScoringModeVc(MenuServices menu, ISettingsHost host, ScoringModeProvider scoring, VegasCumulativeScoreProvider vegas)
    : OptionScreen(menu, host), IReportedScreen
{
    static readonly ETypeScore[] Modes = [ETypeScore.Standard, ETypeScore.Vegas, ETypeScore.Prank];

    readonly ChoiceRows<ETypeScore> choices = new();
    /// <summary>
    /// Assigned at the end of Build, because it needs the two rows made there; Refresh skips it
    /// while it is null.
    /// </summary>
    Action? showCumulative;
    bool wasNoticeShown;

    public override string ScreenId => "scoring_mode_screen";

    /// <summary>
    /// Vegas gives "settings_scoring_vegas"; a mode that is missing from Modes gives
    /// "settings_scoring_standard".
    /// </summary>
    public static string GetNameKey(ETypeScore mode) => "settings_scoring_" + Listed(mode).ToString().ToLowerInvariant();

    public static ScoringModeVc Build(
        SceneObject window, MenuServices menu, ISettingsHost host, ScoringModeProvider scoring, VegasCumulativeScoreProvider vegas)
    {
        var screen = window.Add(new ScoringModeVc(menu, host, scoring, vegas));
        var rows = screen.AddFrame("settings_scoring").AddRows();
        foreach (var mode in Modes)
            screen.choices.Add(rows, mode, GetNameKey(mode), window.Click(() => screen.Choose(mode)));
        var cumulative = rows.AddRow("settings_scoring_cumulative", window.Click(screen.FlipCumulative));
        var income = rows.AddRow("settings_scoring_income", window.Click(screen.AskForReset));
        income.Value.Says("common_reset");
        screen.showCumulative = () =>
        {
            // The key names what the next click does, not the present state. The reset row is only
            // in view while the total is carried.
            cumulative.Value.Says(vegas.IsEnabled ? "disable" : "enable");
            income.Object.Active = vegas.IsEnabled;
        };
        return screen;
    }

    public override void Open(string placement)
    {
        base.Open(placement);
        wasNoticeShown = false;
    }

    protected override void OnEnabled() => Refresh();

    /// <summary>Every mode without a row of its own counts as the standard one.</summary>
    static ETypeScore Listed(ETypeScore mode) => Modes.Contains(mode) ? mode : ETypeScore.Standard;

    void Refresh()
    {
        choices.Mark(Listed(scoring.SelectedScoringMode));
        showCumulative?.Invoke();
    }

    void Choose(ETypeScore mode)
    {
        // Both reports go out on every click, even on the mode already chosen: Vegas sends
        // vegas_on and prank_off, Standard sends the two off actions.
        Report(mode == ETypeScore.Vegas ? "vegas_on" : "vegas_off");
        Report(mode == ETypeScore.Prank ? "prank_on" : "prank_off");
        // Needs the old mode for the comparison, so it comes before SelectScoringMode.
        if (!wasNoticeShown && mode != scoring.SelectedScoringMode)
        {
            wasNoticeShown = true;
            Manager.Open<DialogChangeModeVC, DialogRequest>(new(Placement), isPopup: true);
        }
        scoring.SelectScoringMode(mode);
        Refresh();
    }

    void FlipCumulative()
    {
        vegas.IsEnabled = !vegas.IsEnabled;
        Refresh();
    }

    void AskForReset() => Manager.Open<DialogResetScoreVc, DialogRequest>(new(Placement, ResetTotal), isPopup: true);

    /// <summary>
    /// Handed to the dialog as its action. The total is cleared before the host starts over, so
    /// that what starts next finds it cleared.
    /// </summary>
    void ResetTotal()
    {
        vegas.Reset();
        Menu.SetCurrentPlacement(this);
        Host.StartOver("vegas_reset_new");
    }
}
