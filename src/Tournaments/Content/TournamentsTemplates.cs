/*
 * From turns the names in a content bundle into builders that are compiled into the app: windows,
 * tutorial pages and the page of a medal. Names are only looked up, so an unknown one makes the
 * whole result null instead of leaving a gap. The controller is captured by the window builders
 * that need it.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>The built-in templates that a content bundle has chosen by their names. A bundle brings no code.</summary>
public sealed record TournamentsTemplates(UiSceneSettings Windows, SlidedPages TutorialPages, Func<SceneObject, TournamentsAwardPageView> AwardPage)
{
    const string BannerName = "Banner";

    /// <summary>Returns the templates that a bundle names; null if it names an unknown one, or lacks a window or a page.</summary>
    public static TournamentsTemplates? From(TournamentsBundleData bundle, TournamentsController controller)
    {
        // An empty list of pages fails here, while an empty list of windows fails at the
        // comparison of names below.
        if (bundle is not { UiScreenSettings: { } names, TutorialPages: [_, ..] pageNames }) return null;
        // Resolved before the windows, because the builder of the Award window captures it.
        if (AwardPageNamed(bundle.AwardPageTemplate) is not { } awardPage) return null;

        var windows = new UiSceneSettings();
        // Each action registers its window only when it is called, so nothing is added before the
        // names have been checked.
        var known = new Dictionary<string, Action>
        {
            [BannerName] = () => windows.Add(TournamentsBannerView.Build),
            ["Calibration"] = () => windows.Add(TournamentsCalibrationScreenView.Build),
            ["Leaderboards"] = () => windows.Add(TournamentsLeaderboardsScreenView.Build),
            ["Tutorial"] = () => windows.Add(window => TournamentsTutorialPopUpVc.Build(window, controller)),
            ["CalibrationFinished"] = () => windows.Add(TournamentsCalibrationFinishedPopUpVc.Build),
            ["Award"] = () => windows.Add(window => TournamentsFinishedWithAward.Build(window, controller, awardPage)),
            ["Awards"] = () => windows.Add(window => TournamentsFinishedWithAwards.Build(window, controller)),
            ["NextTime"] = () => windows.Add(window => TournamentsNextTimePopUpVc.Build(window, controller)),
            ["Message"] = () => windows.Add(LumoPopupView.Build),
            ["Loading"] = () => windows.Add(LoadingScreen.Build),
        };
        // Only the banner may be left out.
        if (!known.Keys.ToHashSet<string?>().SetEquals(names.Append(BannerName))) return null;
        // The comparison above has ruled out null and unknown names, so the lookup can't fail. A
        // bundle without the banner's name passes too, but then no banner is registered.
        foreach (var name in names.OfType<string>()) known[name]();

        // Ids count from 0 after unknown names are dropped. They still match the bundle's
        // positions in a returned result, as a dropped name leads to null: three names with one
        // unknown give two pages, and 2 is not 3.
        var pages = pageNames.Select(TutorialPageNamed).OfType<Action<SceneObject>>().Select((build, id) => new SlidedPages.TutorialPage(id, build)).ToArray();
        return pages.Length == pageNames.Length ? new(windows, new(pages), awardPage) : null;
    }

    static Func<SceneObject, TournamentsAwardPageView>? AwardPageNamed(string? name) => name == "Medal" ? TournamentsAwardPageView.Build : null;

    /// <summary>
    /// Names match by exact case, and null falls through to the last arm.
    /// </summary>
    static Action<SceneObject>? TutorialPageNamed(string? name) => name switch
    {
        "Play" => page => page.AddIllustrated("pictures/fan", "tournaments_tutorial_play_title", "tournaments_tutorial_play_text"),
        "Climb" => page => page.AddIllustrated(TournamentsPictures.Podium, "tournaments_tutorial_climb_title", "tournaments_tutorial_climb_text"),
        "Win" => page => page.AddIllustrated(TournamentsPictures.Medal, "tournaments_tutorial_win_title", "tournaments_tutorial_win_text"),
        _ => null,
    };
}
