namespace Corvane.Tournaments;

/// <summary>What a tournament's content bundle holds: the names of the <see cref="TournamentsTemplates"/> that it is shown with.</summary>
/// <param name="UiScreenSettings">Its windows and its banner.</param>
/// <param name="TutorialPages">The pages of its tutorial, in order.</param>
/// <param name="AwardPageTemplate">The page that shows one medal.</param>
public sealed record TournamentsBundleData(string?[]? UiScreenSettings, string?[]? TutorialPages, string? AwardPageTemplate);
