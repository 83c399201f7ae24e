using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Adapters;

/// <summary>What the modules add to the main screen. A banner, the awards button or the daily tab is shown only if its module has set it here.</summary>
public sealed class MainScreenFeatures
{
    readonly SortedList<BannerPlace, Func<BannerSlot, IBanner>> banners = [];

    /// <summary>Raised each time the main screen has appeared, so that a module can open a popup that is due.</summary>
    public event Action? Shown;

    /// <summary>The tabs that the main screen and the daily calendar share.</summary>
    public static IReadOnlyList<TabBarButtonType> TabBarButtonTypes { get; } = [TabBarButtonType.Main, TabBarButtonType.DailyChallenge];

    /// <summary>The main screen; null outside the menu scene.</summary>
    public IMainScreen? Screen { get; set; }

    /// <summary>Opens the awards. Clicks are blocked from then on, until <see cref="IMainScreen.SetTouchBlockerActive"/> lifts the block.</summary>
    public Action? OpenAwards { get; set; }

    /// <summary>Opens the daily calendar; called while the white overlay covers the screen.</summary>
    public Action? OpenCalendar { get; set; }

    /// <summary>Whether an event is running. If so, its banner comes first and calls <see cref="AllowTournamentBanner"/> when it has arrived.</summary>
    public Func<bool>? HasCurrentEvent { get; set; }

    /// <summary>Lets the tournament banner appear.</summary>
    public Action? AllowTournamentBanner { get; set; }

    /// <summary>The templates of the banners, from left to right.</summary>
    public IReadOnlyDictionary<BannerPlace, Func<BannerSlot, IBanner>> Banners => banners.AsReadOnly();

    /// <summary>Adds the bar for <see cref="TabBarButtonTypes"/> below a page.</summary>
    public static TabBarController AddTabBar(SceneObject page) => page.AddTabBar(
        new(TabBarButtonType.Main, "cards", "cards-full", "main_screen_tab_game"),
        new(TabBarButtonType.DailyChallenge, "calendar", "calendar-full", "main_screen_tab_challenges"));

    /// <summary>Adds a banner. Its template runs each time a main screen is built.</summary>
    public void AddBanner(BannerPlace place, Func<BannerSlot, IBanner> build) => banners[place] = build;

    public void RaiseShown() => Shown.Raise();
}
