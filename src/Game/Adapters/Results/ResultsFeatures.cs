using Corvane.Stages;

namespace Corvane.Game.Adapters;

/// <summary>What the calendar, the events and the tournaments exchange with the results of a deal. It outlives the scenes.</summary>
public sealed class ResultsFeatures
{
    /// <summary>The tournaments' part of the results; null while tournaments are off.</summary>
    public IResultsTournament? Tournament { get; set; }

    /// <summary>Returns the colours of the event that is running, or null when none is.</summary>
    public Func<ResultsColors?>? GetEventColors { get; set; }

    /// <summary>Where the star of a won daily deal stood, in fractions of the window. The calendar lets it fly from there and clears this.</summary>
    public Box? StarCorners { get; set; }
}
