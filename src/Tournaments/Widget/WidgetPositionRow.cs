/*
 * Builds one row of the widget and fills it from a leaderboard, which is chosen by its index.
 * While the tournament waits for an update, the offline sign replaces both the place and the
 * badge.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>The player's place on one leaderboard, with a badge for how far it has risen or fallen.</summary>
public sealed class WidgetPositionRow : Component
{
    public required Caption Label { get; init; }
    public required Panel Indicator { get; init; }
    public required Image Arrow { get; init; }
    public required Caption Delta { get; init; }
    public required Caption Position { get; init; }

    /// <summary>Stands in for the place until the server has confirmed the last game.</summary>
    public required SceneObject NoInternet { get; init; }

    public static WidgetPositionRow Build(SceneObject row)
    {
        var label = row.AddNamedLine();
        var indicator = row.AddChild("Change");
        indicator.Add(new Row { Align = new(0.5f), Padding = new(4, 0, 9, 0) });
        // Twice the panel's corner value of 11, which makes the badge a pill; change both
        // together.
        indicator.Add(new SizeHint { MinHeight = 22 });
        return row.Add(new WidgetPositionRow
        {
            Label = label,
            Indicator = indicator.Add(new Panel(Color.White, 11) { TakesClicks = false }),
            Arrow = indicator.AddIcon("chevron-up", 18, CommonThemeColor.Label4),
            Delta = indicator.AddFeltText(null, ProjectFontStyle.FootnoteBold),
            Position = row.AddFeltText(null, ProjectFontStyle.Title3Bold),
            NoInternet = row.AddOfflineSign(),
        });
    }

    public void Show(string labelKey, TournamentEvent tournament, int leaderboard)
    {
        var rank = tournament.GetPlayerRank(leaderboard);
        // A negative rank means that there is no place yet, so no change is asked for and the
        // badge stays hidden.
        var delta = rank < 0 ? 0 : tournament.GetRankDelta(leaderboard);
        Label.Says(labelKey);
        // Ranks count from zero: rank 4 is shown as 5.
        Position.Text = rank < 0 ? "–" : Object.Number(rank + 1);
        Position.Object.Active = !tournament.WaitingForUpdate;
        NoInternet.Active = tournament.WaitingForUpdate;

        Indicator.Object.Active = delta != 0 && !tournament.WaitingForUpdate;
        // Zero falls to the descending look here, which is not seen because the badge is then
        // hidden.
        ThemeManager.GetColorStatic(delta > 0 ? TournamentsThemeColorsKey.tn_widget_asc : TournamentsThemeColorsKey.tn_widget_desc, out var color);
        Indicator.Color = color;
        Arrow.Picture = delta > 0 ? "pictures/icons/chevron-up" : "pictures/icons/chevron-down";
        // The arrow and the colour carry the sign: a change of -3 is a downward chevron and 3.
        Delta.Text = Object.Number(Math.Abs(delta));
    }
}
