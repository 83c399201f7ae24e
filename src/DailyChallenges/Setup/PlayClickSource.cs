namespace Corvane.DailyChallenges;

/// <summary>Where a daily deal was started from. Analytics receives the names of these values.</summary>
public enum PlayClickSource { action_sheet, banner, calendar, win_screen, lose_screen }
