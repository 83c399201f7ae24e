/*
 * Builds the awards screen, fills its tabs and closes it again. Build lays out the window and
 * attaches the controller, then OnInit creates one page per tab type and wires the selector and
 * the pager to it. Tab types, tabs, selector segments and pages all share one index, so their
 * order must stay the same. A click on the selector and a swipe both end in SwitchToTab, which
 * keeps lastTab in step. Closing starts in OnDone and ends in CloseScene, at once on a tablet but
 * only after the slide-out on a phone.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Awards;

/// <summary>The trophy cabinet: its tabs side by side under a selector. A panel over the menu on a tablet, a page of its own on a phone.</summary>
public sealed class AwardsScreenVc(AwardsManager awards, IAwardsAdapterSounds sounds, bool isTablet) : AbstractWindowViewController
{
    const double ChangeSelectionDuration = 0.3;
    const float SlideOutSeconds = 0.4f;

    readonly List<AwardsTabType> types = awards.Cabinet.GetAllTabs();
    readonly List<AwardsTab> tabs = [];
    /// <summary>
    /// Index of the tab that SwitchToTab reached last. It starts at 0, so SwitchToTab never fills
    /// the first tab on opening; ShowLogic does that through FillFirstTab.
    /// </summary>
    int lastTab;

    public override string ScreenId => "awards_screen";

    public required SegmentedControls Selector { get; init; }

    /// <summary>Moves the strip of tabs.</summary>
    public required Pager Pages { get; init; }

    public static AwardsScreenVc Build(SceneObject window, AwardsManager awards, IAwardsAdapterSounds sounds, bool isTablet)
    {
        // Looks the controller up only when invoked, because the buttons need this callback before
        // the last line of Build adds the controller to the window.
        Action done = () => window.Get<AwardsScreenVc>()!.OnDone();
        var panel = isTablet ? AddPanel(window, done) : AddPage(window);
        var top = panel.AddChild("Top");
        top.Add(new Column { StretchesWidth = true, Padding = new(16, 12, 16, 0) });
        top.AddTitleBar("awards_title", done: done);
        var middle = top.AddChild("Selector");
        middle.Add(new Row { Align = new(0.5f) });
        var selector = middle.AddSegments();
        // One or two tabs (152 or 304) get the minimum of 344; three get 456.
        selector.Get<SizeHint>()!.PreferredWidth = Math.Max(344, 152 * awards.Cabinet.GetAllTabs().Count);

        var view = panel.AddChild("Tabs");
        view.Add(new SizeHint { FlexibleHeight = 1 });
        view.Add(new ScrollView { Horizontal = true, Vertical = false, Enabled = awards.Settings.EnabledSwipes, Content = view.AddChild("Strip") });
        return window.Add(new AwardsScreenVc(awards, sounds, isTablet) { Selector = selector, Pages = view.Add(new Pager()) });
    }

    protected override void OnInit()
    {
        // The anchors make each tab as wide as the view, whatever size the window takes.
        var strip = Pages.Get<ScrollView>()!.Content.Fill();
        strip.Pivot = new(0, 1);
        // With three tabs the strip is three views wide and the second tab spans its anchors from
        // 1/3 to 2/3. The minimum of 1 keeps the strip one view wide when there are no tabs.
        strip.AnchorMax = new(Math.Max(1, types.Count), 1);
        foreach (var type in types)
        {
            strip.AddChild(type.ToString(), page =>
            {
                // tabs.Count is still this page's own index here, since the tab joins the list
                // only after its anchors are set.
                page.AnchorMin = new((float)tabs.Count / types.Count, 0);
                page.AnchorMax = new((tabs.Count + 1f) / types.Count, 1);
                tabs.Add(AwardsTab.Build(page, type, awards));
            });
        }
        Selector.SetControlsPanelState(types.Count > 1);
        Selector.Init(new([.. types.ConvertAll(type => (awards.Texts.GetLocalizedTab(type), awards.Cabinet.GetUnwatchedCountByTab(type)))], OnTabClick));
        Pages.PageChanged += SwitchToTab;
        // Fills the right-hand neighbour before a drag can bring it into view. The index is
        // capped, so on the last of three tabs, page 2, it is tab 2 again.
        Pages.DragBegan += (_, page) => tabs[Math.Min(page + 1, tabs.Count - 1)].OnShow();
    }

    protected override void OnSubscribe()
    {
        awards.Scene.AwardsScreenOpenedNotify(ScreenId);
        awards.Cabinet.UnwatchedCountChanged += ShowBadges;
        awards.Scene.ExitRequested += OnDone;
        Manager.OnEscape = OnDone;
    }

    protected override void OnUnsubscribe()
    {
        awards.Cabinet.UnwatchedCountChanged -= ShowBadges;
        awards.Scene.ExitRequested -= OnDone;
    }

    protected override void ShowLogic(Action? onComplete)
    {
        AwardsAnalytics.AnalyticsAwardsOpen();
        base.ShowLogic(onComplete);
        // Without tabs the opening is still reported, but the lines below would index empty lists.
        if (tabs.Count == 0) return;
        Selector.SelectControl(0, animated: false);
        awards.Cabinet.SetTabWatched(types[0]);
        // Refreshed after the first tab is marked as watched, so that its badge shows the count
        // that remains.
        ShowBadges();
        Run(FillFirstTab());
    }

    protected override void AfterHide()
    {
        // On a phone OnDone only starts the slide-out, and the scene must stay loaded until that
        // has ended. On a tablet OnDone has closed the scene itself.
        if (!isTablet) CloseScene();
    }

    protected override void OnDestroyed()
    {
        // Covers a window that is destroyed while still subscribed; removing a handler a second
        // time does nothing.
        OnUnsubscribe();
        base.OnDestroyed();
    }

    /// <summary>Adds a sheet in the middle of a dimmed screen, on which a click closes it.</summary>
    static SceneObject AddPanel(SceneObject window, Action done)
    {
        var back = window.Fill().AddChild("Beside").Fill();
        back.Add(new Panel()).Themed(UiElementsThemeColorKey.modal_blackout_full);
        back.Add(new Button { Colors = new() { Over = Color.White, Pressed = Color.White } }).Does(done);
        var room = window.AddChild("Room").Fill();
        room.Add(new Column { Align = new(0.5f), Padding = new(24, 32, 24, 32) });
        var panel = room.AddChild("Panel");
        panel.Add(new Panel(Color.White, 20)).Themed(AwardsThemeColorsKey.tint_lumo_white);
        panel.Add(new Column { StretchesWidth = true, Padding = new(0, 12, 0, 4) });
        panel.Add(new SizeHint { PreferredWidth = 792, PreferredHeight = 880, FlexibleWidth = 0, FlexibleHeight = 0 });
        window.Add(new LumoPopupAnimation { Back = back.Add(new Group()), Content = panel.Add(new Group()) });
        return panel;
    }

    static SceneObject AddPage(SceneObject window)
    {
        window.Fill().Add(new Panel()).Themed(AwardsThemeColorsKey.tint_lumo_white);
        var page = window.AddChild("Page").Fill();
        page.Add(new CorvaneSafeArea());
        page.Add(new Column { StretchesWidth = true });
        return page;
    }

    static AwardsAnalyticsAction ActionOf(AwardsTabType type) => type switch
    {
        AwardsTabType.Challenges => AwardsAnalyticsAction.dc,
        AwardsTabType.Events => AwardsAnalyticsAction.events,
        _ => AwardsAnalyticsAction.achievements,
    };

    /// <summary>Spreads the work over the first frames of the screen's arrival, in which little of it is seen.</summary>
    IEnumerator<Wait> FillFirstTab()
    {
        yield return Wait.NextFrame;
        tabs[0].Prepare();
        yield return Wait.NextFrame;
        tabs[0].OnShow();
    }

    void ShowBadges()
    {
        for (var index = 0; index < types.Count; index++) Selector.SetControlsItemCount(index, awards.Cabinet.GetUnwatchedCountByTab(types[index]));
    }

    void OnTabClick(int index)
    {
        sounds.SoundRequest(AwardsSoundPlacements.click);
        if (index == lastTab) return;
        // Runs before the scroll so that lastTab already equals index; if the pager then reports
        // that page, the loop in SwitchToTab has nothing left to do and reports nothing twice.
        SwitchToTab(index);
        Pages.GoTo(index, ChangeSelectionDuration).Ease(Ease.InOutQuart);
    }

    /// <summary>Fills and reports every tab on the way; only the last one counts as seen.</summary>
    void SwitchToTab(int index)
    {
        Selector.SelectControl(index, animated: true);
        while (lastTab != index)
        {
            // Moves one tab at a time towards index: from 0 to 2 it reports and shows tabs 1 and
            // 2, from 2 to 0 tabs 1 and 0.
            lastTab += Math.Sign(index - lastTab);
            AwardsAnalytics.AnalyticsAwardsAction(ActionOf(types[lastTab]));
            tabs[lastTab].OnShow();
        }
        // A tab that is sliding out takes no drag.
        foreach (var tab in tabs) tab.List.View.Enabled = tab == tabs[index];
        awards.Cabinet.SetTabWatched(types[index]);
    }

    void OnDone()
    {
        sounds.SoundRequest(AwardsSoundPlacements.click);
        AwardsAnalytics.AnalyticsAwardsAction(AwardsAnalyticsAction.back);
        // Comes before either way of closing, so the adapter hears that closing starts before
        // CloseAwardsScene tells it that the scene is closed.
        awards.Scene.CloseAwardsScreenNotify(new CloseAwardsSceneReasonBack());
        if (isTablet) CloseScene();
        else Manager.Back(new WindowSwipeTransitionBack(SwipeAnimationType.DownUp, SlideOutSeconds));
    }

    void CloseScene()
    {
        // Taken into a local because the failure callback can run after the unloading, when this
        // component may be gone.
        var log = Stage.Log;
        awards.Scene.CloseAwardsScene(null, failure => log.Error($"[Awards] {failure}"), new CloseAwardsSceneReasonBack());
    }
}
