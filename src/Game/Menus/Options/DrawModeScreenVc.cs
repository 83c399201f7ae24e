/*
 * Stores a draw mode as soon as its row is clicked, moves the check mark and reports the choice.
 * Build adds a row for each enum value and wires it to Choose, while OnEnabled takes the mark from
 * the provider again. The tooltip appears for the first real change after Open, which resets the
 * flag that limits it.
 */
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>Lets the player choose between drawing one card and three. The choice is stored at once, and a tooltip says when it applies.</summary>
public sealed class DrawModeScreenVc(MenuServices menu, ISettingsHost host, IDrawModeProvider drawMode, Tooltip tooltip)
    : OptionScreen(menu, host), IReportedScreen
{
    const string Draw3DescriptionKey = "settings_drawmode_draw3_description";
    const string Draw3DescriptionDraw3Highscore1Key = "settings_drawmode_draw3_description_ab_draw3highscore_1";

    readonly ChoiceRows<DrawMode> choices = new();
    bool wasTooltipShown;

    public override string ScreenId => "draw_mode_screen";

    /// <summary>
    /// A value other than Draw3 gets the draw1 key. StatisticsVc names its tabs with this method
    /// too, so a changed key shows there as well.
    /// </summary>
    public static string GetNameKey(DrawMode mode) => mode == DrawMode.Draw3 ? "settings_drawmode_draw3" : "settings_drawmode_draw1";

    public static DrawModeScreenVc Build(SceneObject window, MenuServices menu, ISettingsHost host, IDrawModeProvider drawMode, CorvaneAbTestsController groups)
    {
        var tooltip = Tooltip.Build(window, "dialog_mode_text");
        var screen = window.Add(new DrawModeScreenVc(menu, host, drawMode, tooltip));
        var content = screen.AddFrame("settings_drawmode");
        var rows = content.AddRows();
        foreach (var mode in Enum.GetValues<DrawMode>())
            screen.choices.Add(rows, mode, GetNameKey(mode), window.Click(() => screen.Choose(mode)));
        content.AddRemark(groups.NewLoop ? Draw3DescriptionDraw3Highscore1Key : Draw3DescriptionKey).HasMarks = groups.NewLoop;
        // The tooltip is built before the frame, so it has to be moved in front of what was added
        // after it.
        tooltip.Object.MoveToFront();
        return screen;
    }

    public override void Open(string placement)
    {
        base.Open(placement);
        wasTooltipShown = false;
    }

    protected override void OnEnabled() => choices.Mark(drawMode.SelectedDrawMode);

    /// <summary>
    /// Takes the place of the base handler, which goes back at once: while the tooltip is shown,
    /// Escape only hides it.
    /// </summary>
    protected override void OnSubscribe() => Manager.OnEscape = () =>
    {
        if (tooltip.Shown) tooltip.Hide(instant: false);
        else Back();
    };

    protected override void OnUnsubscribe() => tooltip.Hide(instant: true);

    void Choose(DrawMode mode)
    {
        tooltip.Hide(instant: false);
        // Compares with the old mode, so this must stand before SetDrawMode.
        if (!wasTooltipShown && mode != drawMode.SelectedDrawMode)
        {
            wasTooltipShown = true;
            var mark = choices.GetMark(mode);
            // The mark of the new choice is still inactive, as Mark runs further down, so it is
            // arranged before its position is read.
            mark.Arrange();
            tooltip.SetPosition(mark.WorldPosition);
            tooltip.Show(instant: false);
        }
        drawMode.SetDrawMode(mode);
        choices.Mark(mode);
        Report(mode == DrawMode.Draw3 ? "draw3_on" : "draw3_off");
    }
}
