/*
 * Tests the event module's small widgets one at a time on a bare sheet, without a game or a
 * server. Make builds a widget under the sheet's root and advances the host once, so it has
 * started before a test touches it. Calls to widgets then go through Host.Do, and Host.Advance
 * moves time on for countdowns and animations. xUnit creates a new instance of the class for each
 * case, so no sheet is shared, and Dispose closes it.
 */
using Corvane.Core;
using Corvane.LiveOps;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

public sealed class EventWidgetTests : IDisposable
{
    readonly Sheet sheet = new();

    HeadlessHost Host => sheet.Host;

    public void Dispose() => sheet.Dispose();

    /// <summary>
    /// With -1 the end is reported inside StartTimer. With 0 it comes on a later update, and with 2
    /// during the three seconds that follow. In all cases it is reported exactly once.
    /// </summary>
    [Theory]
    [InlineData(2, 0)]
    [InlineData(0, 0)]
    [InlineData(-1, 1)]
    public void A_countdown_ends_once_when_its_time_has_passed(int seconds, int endsAtOnce)
    {
        var timer = Make(o => LumoTimer.Build(o, left => $"{left.Seconds}", Color.White, 0, withClock: true));
        var ends = 0;

        Host.Do(() => timer.StartTimer(Host.Stage.Time.Now.AddSeconds(seconds), () => ends++));

        Assert.Equal(endsAtOnce, ends);
        Host.Advance(3);
        Assert.Equal(1, ends);
        Assert.False(timer.TimerLayout.Active);
    }

    /// <summary>
    /// 0.98 is held at 0.975 so that a gap stays visible, while 0.99995 is close enough to 1 to
    /// count as complete.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 0.5f)]
    [InlineData(0.98f, 0.975f)]
    [InlineData(0.99995f, 1)]
    public void A_ring_closes_only_when_the_progress_is_complete(float progress, float shown)
    {
        var ring = Make(o => RadialProgressBar.Build(o, 40, 4));

        Host.Do(() => ring.SetProgress(progress));

        Assert.Equal(shown, ring.LoadingBar.Amount);
    }

    [Fact]
    public void Page_dots_are_made_once_for_each_event_and_not_for_a_single_page()
    {
        var dots = Make(LumoPaginator.Build);

        Assert.Equal("..o", Show(3, hash: 0, active: 2));
        // The hash is still 0, so the three dots from the first call stay although the count is
        // now 5; only the active one moves. The calls share one paginator, so their order matters.
        Assert.Equal(".o.", Show(5, hash: 0, active: 1));
        Assert.Equal("", Show(1, hash: 1, active: 0));

        string Show(int count, int hash, int active) => Host.Do(() =>
        {
            dots.Initialize(count, hash);
            dots.SetActiveDot(active);
            return string.Concat(dots.Object.GetAllBelow<Panel>().Select(dot => dot.Color == dots.ActiveColor ? 'o' : '.'));
        });
    }

    /// <summary>
    /// Values outside the range are pulled to its ends: 7 of 5 becomes 5 and -2 becomes 0. A target
    /// of 0 gives an empty bar, not a division by zero. The unclosed "{7" cannot be formatted, so
    /// the text falls back to "1/4", and the line is a quarter of 100.
    /// </summary>
    [Theory]
    [InlineData("{0} of {1}", 7, 5, "5 of 5", 100)]
    [InlineData("{0} of {1}", -2, 5, "0 of 5", 0)]
    [InlineData("{0} of {1}", 1, 0, "0 of 0", 0)]
    [InlineData("{0} of {7", 1, 4, "1/4", 25)]
    public void A_progress_bar_stays_within_its_target_and_survives_a_wrong_format(string format, int current, int target, string text, float width)
    {
        // Only the fallback text contains a slash, so this picks the case with the wrong format,
        // whose logged message has to be announced beforehand.
        if (text.Contains('/')) Host.Expect("wrong localization format of liveops_postcard_progress");
        var bar = Make(o =>
        {
            // With a parent 100 wide, the line's width can be read as a percentage.
            o.Width = 100;
            o.Add(new ModuleTexts(new OneText(format)));
            o.Add(new Caption());
            return o.Add(new LiveopsBannerProgressBar(o.Add(EventText.Progress()), o.AddChild("Line")));
        });

        Host.Do(() => bar.UpdateValue(current, target));

        Assert.Equal(text, bar.Get<Caption>()!.Text);
        Assert.Equal(width, Host.Find("Line").Width);
    }

    [Fact]
    public void The_modules_own_banner_animation_ends_each_call_before_the_next()
    {
        var banner = Make(o => o.Add(new Group())).Object;
        var animation = LiveOpsBannerAnimation.Create(banner);
        var ended = "";

        Host.Do(() => animation.Hide(animated: true, () => ended += $"hide {banner.Active}, "));
        // No time passes between the two calls, so the hiding is cut short: its callback runs with
        // the banner already inactive, before the showing begins at half size.
        Host.Do(() => animation.Show(animated: true, () => ended += "show"));
        Assert.Equal("hide False, ", ended);
        Assert.Equal(0.5f, banner.Scale.X);
        Host.Advance(0.35);

        Assert.Equal("hide False, show", ended);
        Assert.Equal((true, 1, 1), (banner.Active, banner.Scale.X, banner.Get<Group>()!.Alpha));
    }

    [Fact]
    public void A_finished_postcard_blinks_while_it_is_in_view_and_is_dimmed_beside_it()
    {
        var card = Make(o => PostcardStageView.Build(o, picture: null, Color.Black, blinks: true));
        var sparkle = Host.Find("Sparkle").Get<Image>()!;
        Host.Do(() => card.Initialize([], isPlaying: false, new(), _ => { }));

        Show(inView: true);
        // The sparkle's opacity is below half at this point of its blinking. Out of view it has to
        // return to 1, not stop at whatever value it had.
        Assert.True(sparkle.Color.A < 0.5f);

        Show(inView: false);
        Assert.Equal((1, 0.2f, 0), (sparkle.Color.A, card.CardGroup.Alpha, card.CounterGroup.Alpha));
        Assert.False(card.CardGroup.TakesClicks);

        void Show(bool inView)
        {
            Host.Do(() => card.SetUpAlpha(inView));
            Host.Do(() => card.SetupAlphaToCounter(inView, withAnimation: true));
            // Long enough for the counter's animated fade to reach its end value.
            Host.Advance(0.4);
        }
    }

    [Fact]
    public void A_rectangle_takes_the_first_setting_for_its_device_and_orientation()
    {
        var sized = Make(o => o.Add(new LiveOpsDeviceDependedRectTransform(
            new(TypeOfMobileDevice.Phone, Width: 10),
            new(TypeOfMobileDevice.Tablet, LumoScreenOrientation.Portrait, Width: 20, AnchoredY: 5),
            new(TypeOfMobileDevice.All, Width: 30)))).Object;
        // Neither the phone entry nor the portrait tablet entry fits the initial window, so the
        // last one applies, with a Y of 0 because it sets none. At 600 by 800 the second and third
        // both fit, and the earlier one wins.
        Assert.Equal((30, 0), (sized.Width, sized.Y));

        Host.Resize(600, 800);
        Host.Advance();

        Assert.Equal((20, 5), (sized.Width, sized.Y));
    }

    /// <summary>
    /// Without a bundle there is no gradient at all. Names are compared with their case, so "Known"
    /// does not find the colour "known" and its panel stays white.
    /// </summary>
    [Fact]
    public void An_event_colours_only_what_it_has_colours_for()
    {
        var bundle = new LiveOpsBundleData { EventTopColor = "#FF0000", EventBottomColor = "#0000FF", CustomColors = [new("known", "#00FF00")] };

        Assert.Equal(Gradient.Linear("#0000FF", "#FF0000"), With(_ => new LiveOpsGradient(bundle) { IsReverse = true }).Gradient);
        Assert.Equal(Gradient.Linear("#FF0000", "#0000FF"), With(_ => new LiveOpsThemedGradient(bundle, "", "Label")).Gradient);
        Assert.Null(With(_ => new LiveOpsGradient(null)).Gradient);
        Assert.Equal("#00FF00", With(panel => new LiveOpsColoredObjects(bundle, ("known", panel))).Color.ToString());
        Assert.Equal(Color.White, With(panel => new LiveOpsColoredObjects(bundle, ("Known", panel))).Color);

        // The panel is added before the colouring component is made, because the component may
        // need it on its own object or as an argument.
        Panel With(Func<Panel, Component> colours) => Make(o => o.Add(colours(o.Add(new Panel())))).Get<Panel>()!;
    }

    T Make<T>(Func<SceneObject, T> build) where T : Component
    {
        var made = (T)Host.Do(() => new UiTemplate(typeof(T), build).MakeUnder(sheet.Root));
        Host.Advance();
        return made;
    }

    /// <summary>
    /// Gives the same text for any key, so a test can put a format in place without knowing which
    /// key the widget asks for.
    /// </summary>
    sealed class OneText(string text) : ITexts
    {
        public event Action? OnLanguageChange { add { } remove { } }

        public string GetValueByKey(string key) => text;
    }
}
