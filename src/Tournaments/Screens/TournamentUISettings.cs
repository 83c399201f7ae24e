using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>What a screen or popup is opened with: its tournament, and the id of the screen that the player comes from.</summary>
public record TournamentUISettings(TournamentEvent Tournament, string Placement);

/// <summary>What the popup for one medal is opened with; the id is that of the medal's picture.</summary>
public sealed record TournamentAwardPopUpSettings(TournamentEvent Tournament, string Placement, string MedalId) : TournamentUISettings(Tournament, Placement);

/// <summary>What a popup with pages is opened with.</summary>
public record TournamentWithStepsSettings(TournamentEvent Tournament, string Placement, SlidedPages Pages) : PagesSettings(Pages);

/// <summary>What the popup for several medals is opened with: the id of a picture for each page.</summary>
public sealed record TournamentAwardsPopUpSettings(TournamentEvent Tournament, string Placement, SlidedPages Pages, IReadOnlyList<string> Medals)
    : TournamentWithStepsSettings(Tournament, Placement, Pages);
