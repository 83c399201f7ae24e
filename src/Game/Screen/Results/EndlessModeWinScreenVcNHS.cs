using Corvane.Game.Engine;
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>The results of a run with the records of the day, the week, the month and all time.</summary>
public sealed class EndlessModeWinScreenVcNHS(ResultsServices services, ResultsLayout layout)
    : EndlessModeWinScreenVcBase(services, layout, RunOutcome.OfLongestPeriod(services.HighScore))
{
    public static EndlessModeWinScreenVcNHS Build(SceneObject window, ResultsServices services)
    {
        var layout = ResultsLayout.Build(window, services.TableColors, services.Device.IsTablet());
        var screen = window.Add(new EndlessModeWinScreenVcNHS(services, layout) { IsOneOff = true });
        screen.AddNewGameButton();
        screen.AddMainMenuButton();
        return screen;
    }

    public override void PlayAnimations(bool instant) => PlayOpening(instant, Outcome.IsRecord);

    protected override void OnInit()
    {
        Services.HighScore.ValidateHighscores();
        base.OnInit();
        AddRecords();
        Services.Audio.PlaySound(Outcome.Sound);
    }

    /// <summary>Lists the record of each period as it stands now, and by how much the run has raised it.</summary>
    void AddRecords()
    {
        var rows = Layout.AddRows();
        var run = Services.HighScore;
        foreach (var period in Enum.GetValues<HighScorePeriod>())
        {
            var record = run.GetCachedHighScoreForPeriod(period);
            var gain = run.IsHighScoreBeatenAnalytics(period) ? run.TotalScore - record : 0;
            rows.Add(CorvaneLocalKeys.TargetHighscoreKeys[period].Target, Services.Format(record + gain), gain > 0 ? "+" + Services.Format(gain) : null);
        }
    }
}
