using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.Game.Session;

/// <summary>
/// Tells the calendar, the events and the tournaments how deals go. It outlives the scenes; listeners pick their deals by
/// <see cref="CorvaneGame.GameMode"/>.
/// </summary>
public sealed class DealReports
{
    /// <summary>Raised once when a deal, new or continued, is laid on the table.</summary>
    public event Action<CorvaneGame>? Opened;

    /// <summary>Raised when a deal is won, before it is celebrated.</summary>
    public event Action<CorvaneGame>? Won;

    /// <summary>Raised when the player has no moves left in a deal, or restarts it.</summary>
    public event Action<CorvaneGame>? Lost;

    /// <summary>Raised when the player drops a daily or event deal for good, to choose the next one in the menu.</summary>
    public event Action<CorvaneGame>? Abandoned;

    internal void ReportOpened(CorvaneGame game) => Opened.Raise(game);

    internal void ReportWon(CorvaneGame game) => Won.Raise(game);

    internal void ReportLost(CorvaneGame game) => Lost.Raise(game);

    internal void ReportAbandoned(CorvaneGame game) => Abandoned.Raise(game);
}
