using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>Writes the time that is left of a tournament into its object's caption, each second, for as long as that is seen.</summary>
/// <param name="key">A text with a place for the time, or null for the time alone.</param>
public sealed class TournamentCountdown(string? key = null) : Component
{
    (TournamentEvent Tournament, FormatterUtils Formatter)? counted;
    Routine? ticking;

    /// <summary>Raised after 0 has been written.</summary>
    public event Action? Finished;

    public void StartTimer(TournamentEvent tournament, FormatterUtils formatter)
    {
        counted = (tournament, formatter);
        Resume();
    }

    public void StopTimer()
    {
        counted = null;
        ticking?.Stop();
    }

    protected override void OnEnabled() => Resume();

    void Resume()
    {
        ticking?.Stop();
        if (IsActive && counted is var (tournament, formatter)) ticking = Run(Tick(tournament, formatter));
    }

    IEnumerator<Wait> Tick(TournamentEvent tournament, FormatterUtils formatter)
    {
        int left;
        do
        {
            left = tournament.SecondsLeft;
            Write(formatter.FormatTime(TimeSpan.FromSeconds(left)));
            yield return left > 0 ? Wait.RealSeconds(1) : Wait.NextFrame;
        }
        while (left > 0);
        Finished?.Invoke();
    }

    void Write(string time)
    {
        if (Get<Caption>() is not { } caption) return;
        if (key == null) caption.Text = time;
        else caption.Says(key, time);
    }
}
