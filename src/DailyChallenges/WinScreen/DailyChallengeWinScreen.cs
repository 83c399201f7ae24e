/*
 * Shows how far a daily deal has filled its star, and hands the star's rectangle to a callback on
 * leaving, so that the calendar can carry on from it. Open has to come first, because showing and
 * hiding both read the settings it stores. Showing builds the widgets from their templates and
 * reveals them one after another while the star fills. In the meantime each late update derives
 * the shades, the star's size and its light from the scroll position alone. The widgets stay in
 * their list after hiding, until the next Open clears them.
 */
using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.DailyChallenges.DailyChallengeConstants;

namespace Corvane.DailyChallenges;

/// <summary>What the module's win screen is opened with.</summary>
/// <param name="Month">The day that was played.</param>
/// <param name="OnOpenDailyChallengeCalendar">Called as the screen closes, with its star's rectangle in fractions of the window.</param>
/// <param name="ProgressOnStart">How full the star is at first.</param>
/// <param name="ProgressOnEnd">How full it becomes.</param>
/// <param name="Widgets">The templates of what stands below the star.</param>
/// <param name="NeedParticles">Whether confetti falls.</param>
/// <param name="NeedWinAnimation">Whether all but the star fades before the screen closes.</param>
/// <param name="NeedFadeOnStart">Whether the screen comes out of white.</param>
public sealed record DailyChallengeWinScreenSettings(
    DateTime Month,
    Action<Box>? OnOpenDailyChallengeCalendar,
    float ProgressOnStart,
    float ProgressOnEnd,
    IReadOnlyList<Func<SceneObject, AbstractWidgetController>> Widgets,
    bool NeedParticles = true,
    bool NeedWinAnimation = true,
    bool NeedFadeOnStart = false);

/// <summary>The result of a daily deal, for a game that has no such screen of its own: a star that fills, the game's widgets, and the way to the calendar.</summary>
public sealed class DailyChallengeWinScreen : AbstractWindowViewController, IOpen<DailyChallengeWinScreenSettings>, IShowAnimation, IHideAnimation
{
    /// <summary>The way that the content scrolls until the shade at its edge is opaque.</summary>
    const float AlphaStep = 100;

    /// <summary>
    /// SmallestStar is a scale, so the star of 168 never gets smaller than about 67.
    /// </summary>
    const float SpaceBetweenWidgets = 24, StarSize = 168, SmallestStar = 0.4f, Padding = 16;

    /// <summary>
    /// A share of the window's height that OnResized turns into the space above the star: 0.18 of a
    /// height of 1000 gives 180.
    /// </summary>
    static readonly DeviceSpecificValue<float> EmptySpaceShare = new(0.06f, 0.24f, 0.18f);

    readonly DailyChallengeController module;
    readonly List<AbstractWidgetController> widgets = [];
    /// <summary>
    /// What PlayHide fades out. The star is left out, as it has to stay in sight until its
    /// rectangle is handed over; the rays go with the light, their parent.
    /// </summary>
    readonly Group[] hiddenElements;
    readonly Group light, rays, topShade, bottomShade;
    readonly ScrollView scroll;
    readonly SizeHint emptySpace;
    readonly SceneObject starPlace, star, widgetColumn;
    readonly Image progressBar;
    readonly Caption description;
    readonly Panel fade;
    readonly DailyChallengeParticles particles;
    /// <summary>
    /// Holds no callback, progress or widgets until Open replaces it.
    /// </summary>
    DailyChallengeWinScreenSettings settings = new(default, null, 0, 0, []);

    DailyChallengeWinScreen(SceneObject window, DailyChallengeController module)
    {
        this.module = module;
        var page = window.AddPage();
        window.AddChild("Night").AddNight().MoveToBack();
        // The light belongs to the window and not to the scrolled content, so OnLateUpdate has to
        // move it along with the star.
        light = window.AddSquare("Light", StarSize).Add(new Group());
        rays = light.Object.AddRays(reach: 5);
        particles = DailyChallengeParticles.Build(window);
        // Comes after the night, the light and the particles have been added, so that the page
        // lies in front of them. The fade is added last of all and covers the page too.
        page.GetAbove<CorvaneSafeArea>()!.Object.MoveToFront();

        var content = page.AddScroll();
        scroll = content.GetAbove<ScrollView>()!;
        emptySpace = content.AddChild("EmptySpace").Add(new SizeHint { PreferredHeight = 0 });
        starPlace = content.AddChild("StarPlace");
        // The place keeps its full height while the star inside it shrinks, so scrolling doesn't
        // shift the content below or disturb the measure in StarAboveEdge.
        starPlace.Add(new SizeHint { PreferredHeight = StarSize });
        star = starPlace.AddSquare("Star", StarSize);
        // The faint star is always whole; the coloured one on top of it is cut horizontally to the
        // progress.
        star.AddStar().Color = Color.White.Alpha(0.16f);
        progressBar = star.AddChild("Progress").Fill().AddStar().Themed(DailyThemeColorKey.day_progress_unlocked);
        progressBar.Fill = ImageFill.Horizontal;
        description = content.AddText(null, ProjectFontStyle.Title2Bold, DailyThemeColorKey.win_screen_title_text_color).Centred();
        widgetColumn = content.AddChild("Widgets");
        widgetColumn.Add(new Column { Align = new(0.5f, 1), Spacing = SpaceBetweenWidgets });
        topShade = AddShade(Edge.Top, DailyThemeColorKey.bg_gradient_top);
        bottomShade = AddShade(Edge.Bottom, DailyThemeColorKey.bg_gradient_bottom);

        var foot = page.AddChild("Foot");
        foot.Add(new Column { Align = new(0.5f), Padding = new(0, 28, 0, 12) });
        var button = foot.AddNightButton("common_continue", NextLevel).Get<SizeHint>()!;
        button.PreferredWidth = WinScreenTabletWidgetWidth - 2 * Padding;
        button.FlexibleWidth = 0;
        hiddenElements = [light, description.Object.Add(new Group()), widgetColumn.Add(new Group()), foot.Add(new Group())];
        fade = window.AddChild("Fade").Fill().Add(new Panel(WhiteClear) { TakesClicks = false });
    }

    public override string ScreenId => DailyChallengeAnalytics.WinScreenId;

    /// <summary>How far the star's place has scrolled out of the view.</summary>
    float StarAboveEdge => starPlace.BoundsIn(scroll.Object).Max.Y - scroll.Object.Bounds.Max.Y;

    public static DailyChallengeWinScreen Build(SceneObject window, DailyChallengeController module) => window.Add(new DailyChallengeWinScreen(window, module));

    public void Open(DailyChallengeWinScreenSettings data)
    {
        settings = data;
        // Walks a copy, since destroying a child changes the collection. The widgets must go here,
        // because ShowLogic only adds to the list.
        foreach (var old in widgetColumn.Children.ToArray()) old.DestroyNow();
        widgets.Clear();
    }

    public void PlayShow(Action showLogic, Action? onComplete)
    {
        // Set before the window appears, so that it doesn't show the fill of an earlier opening.
        progressBar.Amount = settings.ProgressOnStart;
        showLogic();
        // Showing counts as complete only when the star has finished filling, not when the window
        // is visible.
        Moves.Count(settings.ProgressOnStart, settings.ProgressOnEnd, WinScreenStarProgressFilling, amount => progressBar.Amount = amount)
            .Delay(0.1).RealTime().On(this).OnCompleted(() => onComplete?.Invoke());
    }

    public void PlayHide(Action hideLogic, Action? onComplete)
    {
        if (!settings.NeedWinAnimation)
        {
            Leave();
            return;
        }
        // Scrolls back to the top, where Position.Y is 1, if the star is partly out of view.
        // During the pause below, OnLateUpdate then restores its size before Leave measures it.
        if (StarAboveEdge > 0) scroll.Position = new(0, 1);
        foreach (var element in hiddenElements) element.FadeTo(0, WinScreenHideDuration);
        particles.FadeOut(0, WinScreenHideDuration);
        Moves.Later(WinScreenHidePauseDuration, Leave).RealTime().On(this);

        void Leave()
        {
            // Measured before hideLogic, while the window is still in place.
            var corners = star.GetViewportCorners();
            hideLogic();
            // The calendar opens on this same stack, which must have finished with this window.
            onComplete?.Invoke();
            settings.OnOpenDailyChallengeCalendar?.Invoke(corners);
        }
    }

    protected override void ShowLogic(Action? onComplete)
    {
        // Undoes the fading of an earlier PlayHide. The light is one of these elements too, so it
        // is set back to 0 afterwards to fade in by itself.
        foreach (var element in hiddenElements) element.Alpha = 1;
        light.Alpha = 0;
        light.FadeTo(1, 0.8);
        description.Says(WinDescription, module.Texts.GetDayText(settings.Month));
        fade.Color = settings.NeedFadeOnStart ? Color.White : WhiteClear;
        fade.FadeTo(0, WinScreenShowFadeDuration);
        base.ShowLogic(onComplete);
        // The sound belongs to the confetti: without particles the screen opens without it.
        if (settings.NeedParticles)
        {
            particles.Play();
            module.DailyChallengeSoundController.PlaySound(DailyChallengeSoundType.CupScreenAnimation);
        }
        module.SetStatusBarStyle(StatusBarStyle.Default, false);
        // The list must be complete before ShowWidgets walks it, as adding to a list during a
        // foreach makes the loop throw.
        foreach (var template in settings.Widgets) AddWidget(template);
        Run(ShowWidgets());
    }

    protected override void HideLogic(Action? onComplete)
    {
        // The counterpart of the call with false in ShowLogic; the two have to stay paired.
        module.SetStatusBarStyle(StatusBarStyle.Default, true);
        // Needed even after PlayHide's fade, because leaving without the animation skips that
        // fade.
        particles.CloseAllParticles();
        foreach (var widget in widgets) widget.Hide();
        base.HideLogic(onComplete);
    }

    protected override void OnSubscribe()
    {
        Manager.OnEscape = NextLevel;
        foreach (var widget in widgets) widget.Subscribe();
    }

    protected override void OnUnsubscribe()
    {
        foreach (var widget in widgets) widget.Unsubscribe();
    }

    protected override void OnOrientationChanged(LumoScreenOrientation orientation)
    {
        base.OnOrientationChanged(orientation);
        particles.CloseAllParticles();
    }

    protected override void OnResized() => emptySpace.PreferredHeight = Object.Height * EmptySpaceShare.Value;

    /// <summary>Shades the edges beyond which there is more, and lets the star shrink and its rays fade as it scrolls away.</summary>
    protected override void OnLateUpdate()
    {
        // With content of 1000 in a view of 800, 200 is hidden. At Position.Y 0.75, 50 of it lies
        // above and 150 below, so the top shade gets 0.5 and the bottom one is capped at 1.
        // Content that fits gives 0, which stops scrolling and clears both shades.
        var hidden = Math.Max(0, scroll.ContentSize.Y - scroll.ViewSize.Y);
        scroll.Vertical = hidden > 0;
        topShade.Alpha = Math.Clamp((1 - scroll.Position.Y) * hidden / AlphaStep, 0, 1);
        bottomShade.Alpha = Math.Clamp(scroll.Position.Y * hidden / AlphaStep, 0, 1);

        // The part of the star's place still in view: 42 above the edge gives 1 - 42 / 168 = 0.75.
        var seen = Math.Clamp(1 - StarAboveEdge / StarSize, 0, 1);
        star.Scale = new(Math.Max(SmallestStar, seen));
        // Lowers the star by half the height it has lost, so that its bottom edge stays put: at
        // scale 0.75 that is 21. It uses the limited scale, so it also fits when the star has
        // stopped shrinking.
        star.Y = -StarSize * (1 - star.Scale.Y) / 2;
        // Takes the unlimited value, so the rays vanish completely although the star stops at
        // SmallestStar.
        rays.Alpha = seen;
        // Must follow the changes to the star's place above, or the light would trail behind it.
        light.Object.WorldPosition = star.WorldPosition;
    }

    Group AddShade(Edge edge, DailyThemeColorKey key)
    {
        // A child of the scroll view and not of its content, so the shade stays at the edge while
        // the content moves.
        var shade = scroll.Object.AddChild($"Shade{edge}").Fill();
        shade.Inset(edge, 0, 40);
        var color = key.ToColor();
        shade.Add(new Panel { TakesClicks = false, Gradient = Gradient.Linear(color, color.Alpha(0), edge == Edge.Top ? 0 : 180) });
        return shade.Add(new Group { Alpha = 0 });
    }

    void AddWidget(Func<SceneObject, AbstractWidgetController> template)
    {
        // The template runs inside AddChild and must have added its controller by the time that
        // returns, since the lines below take the last entry as the new widget.
        var place = widgetColumn.AddChild("Widget", made => widgets.Add(template(made)));
        var isTablet = ScreenUtils.IsTablet;
        place.Add(new SizeHint { PreferredWidth = isTablet ? WinScreenTabletWidgetWidth - 2 * Padding : -1, FlexibleWidth = isTablet ? 0 : 1, Priority = 2 });
        widgets[^1].Init();
        // Hidden and transparent until its turn in ShowWidgets, which undoes both.
        widgets[^1].Hide();
        widgets[^1].Group.Alpha = 0;
    }

    IEnumerator<Wait> ShowWidgets()
    {
        yield return Wait.Seconds(WinScreenWidgetsShowDelay);
        foreach (var widget in widgets)
        {
            // The pause comes before each widget, so the first one waits for the delay and one
            // pause.
            yield return Wait.Seconds(WinScreenWidgetsShowPause);
            widget.Show();
            widget.Group.FadeTo(1, WinScreenShowFadeDuration);
            // Dropped by the offset and then moved up by the same amount, so the widget ends where
            // the layout put it.
            widget.ContentParent.Y -= WinScreenWidgetsShowOffset;
            widget.ContentParent.MoveBy(new(0, WinScreenWidgetsShowOffset), WinScreenWidgetsShowDuration);
        }
    }

    /// <summary>
    /// Starts no level itself: the button and Escape both come here to click and go back.
    /// </summary>
    void NextLevel()
    {
        module.DailyChallengeSoundController.PlayClick();
        Manager.Back();
    }
}
