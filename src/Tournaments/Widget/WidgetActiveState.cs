/*
 * Builds three rows and shows two or one of them with the first. The number of leaderboards
 * decides: two places from two leaderboards, or one place and the total score.
 */
using System.Globalization;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>The widget's content after the calibration: the player's place on two leaderboards, or the place and the score on a single one.</summary>
public sealed class WidgetActiveState : Component
{
    public required WidgetPositionRow First { get; init; }
    public required WidgetPositionRow Second { get; init; }
    public required SceneObject ScoreRow { get; init; }
    public required Caption Score { get; init; }

    public static WidgetActiveState Build(SceneObject part)
    {
        part.Add(new Column { StretchesWidth = true });
        var first = WidgetPositionRow.Build(part.AddChild("First"));
        var second = WidgetPositionRow.Build(part.AddChild("Second"));
        var scoreRow = part.AddChild("Score");
        scoreRow.AddNamedLine().Says("tournaments_widget_score");
        var score = scoreRow.AddFeltText(null, ProjectFontStyle.Title3Bold);
        return part.Add(new WidgetActiveState { First = first, Second = second, ScoreRow = scoreRow, Score = score });
    }

    public void UpdateState(TournamentEvent tournament)
    {
        // No leaderboards at all count as a single one.
        var isSingle = tournament.Leaderboards.Count < 2;
        First.Show(isSingle ? "tournaments_widget_position" : "tournaments_widget_total_score", tournament, 0);
        // Runs for a single leaderboard too, before the row is hidden, so GetPlayerRank has to
        // accept index 1 there.
        Second.Show("tournaments_widget_best_score", tournament, 1);
        // The local total, written without regard to the player's language: 12500 reads "12500".
        Score.Text = tournament.LocalTotalScore.ToString(CultureInfo.InvariantCulture);
        Second.Object.Active = !isSingle;
        ScoreRow.Active = isSingle;
    }
}
