/*
 * Turns the window names listed in an event's bundle into builders, each fed with settings loaded
 * from the event's asset pack. GetWindows collects the builders in one set and hands it out only
 * when it is complete, so a caller gets a full set or null. GetBanner serves a banner by itself
 * from a template name, while FindBanner looks one up in a set that already exists.
 */
using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>The built-in templates of an event's windows and banner, by the names that its packs use.</summary>
public sealed class LiveOpsScreens(LiveOpsController controller) : ILiveOpsScreens
{
    /// <summary>Returns the windows that an event names, or null when a name is unknown, its settings can't be read, or a window is lacking.</summary>
    public UiSceneSettingsBase? GetWindows(LiveOpsBundleData bundle, AssetBundle pack)
    {
        var windows = new UiSceneSettings();
        foreach (var name in bundle.UiScreenSettings)
        {
            // The guards load the settings here, not inside the builders. An asset that the pack
            // lacks therefore drops its name through to the null arm, just like an unknown name,
            // and the builders capture settings that are known to be present.
            var added = name switch
            {
                "MapScreen" when pack.Load<MapVisualSettings>() is { } look =>
                    windows.Add(window => LiveOpsMapScreenVc.Build(window, controller, look)),
                "PostcardScreen" when pack.Load<PostcardScreenSettings>() is { } layout && pack.Load<PostcardLevelViewSettings>() is { } tiles =>
                    windows.Add(window => PostcardScreenVc.Build(window, controller, bundle, layout, tiles)),
                "TutorialPopup" when pack.Load<LiveOpsTutorialPages>() is { } pages =>
                    windows.Add(window => LiveOpsEventTutorialPopUpVc.Build(window, controller, pages)),
                "RewardPopup" => windows.Add(window => EventRewardPopUpVc.Build(window, controller, bundle)),
                "MedalFinishedPopup" => AddFinishedPopup(LiveOpsFinishMapWinLayout.Build),
                "PostcardsFinishedPopup" => AddFinishedPopup(LiveOpsFinishPostcardsWinLayout.Build),
                "AwardsFinishedPopup" => AddFinishedPopup(LiveOpsFinishMultiLayoutWinLayout.Build),
                "Banner" when pack.Load<BannerLook>() is { } look => windows.Add(banner => LiveOpsBannerView.Build(banner, controller.Localization, look)),
                _ => null,
            };
            if (added == null) return null;
        }
        // A list of names that all resolve can still leave out a window, so the four kinds that an
        // event needs are looked up once more. The banner is not among them, so a set without one
        // still passes.
        Type[] needed = [typeof(LiveOpsEventScreenBase), typeof(LiveOpsEventTutorialPopUpVc), typeof(EventRewardPopUpVc), typeof(EventFinishedPopUpVc)];
        return needed.All(type => windows.GetViewController(type, isTablet: true) != null) ? windows : null;

        UiSceneSettings AddFinishedPopup(Func<SceneObject, LiveOpsFinishLayout> winLayout) =>
            windows.Add(window => EventFinishedPopUpVc.Build(window, controller, bundle, winLayout));
    }

    public UiTemplate? GetBanner(string templateName, AssetBundle pack) => templateName == "Banner" && pack.Load<BannerLook>() is { } look
        ? new(typeof(LiveOpsBannerView), banner => LiveOpsBannerView.Build(banner, controller.Localization, look))
        : null;

    public UiTemplate? FindBanner(UiSceneSettingsBase windows) => windows.GetPrefab<LiveOpsBannerView>(ScreenUtils.IsTablet);

    public void OpenEventScreen(IWindowsManager windows, EventScreenSettings settings) => windows.Open<LiveOpsEventScreenBase, EventScreenSettings>(settings);
}
