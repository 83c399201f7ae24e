/*
 * Drives a WindowsManager on a headless stage and checks which window is shown, which has input
 * and in what order events come. The constructor builds the stage, registers the window templates
 * and logs openings and closings in calls. Tests change windows inside host.Do, then call
 * host.Advance so that transitions can run, because a window gets its input when its transition
 * has ended. The nested classes are the windows and views, and one of them throws at the step
 * named in fault. A long random run checks the input rule over mixed operations.
 */
using System.Numerics;
using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

public sealed class WindowsTests : IDisposable
{
    readonly HeadlessHost host;
    readonly WindowsManager windows;
    readonly List<string> calls = [];

    /// <summary>
    /// The template of Broken compares this with each step when the step runs, so a test may set it
    /// after the constructor. Empty matches no step.
    /// </summary>
    string fault = "";

    public WindowsTests()
    {
        // A lambda can't assign a readonly field, so the manager passes through this local. The
        // stage callback must have run by the time the host's constructor returns.
        WindowsManager? made = null;
        host = new HeadlessHost(768, 1024, stage =>
        {
            stage.Templates[nameof(ProjectContext)] = () => stage.Scenes.Active.Root.AddChild("Services", o => o.Add(new Services()));
            var camera = new SceneObject("Camera").Add(new Camera());
            stage.Scenes.Active.Root.AddChild("Windows", o =>
            {
                o.Add(new Canvas { Camera = camera });
                made = o.Add(new WindowsManager());
            });
        });
        windows = made!;
        // Third is the one-off window and turns multi-touch off. The two Shape templates share a
        // type and differ in orientation, which is how Turning gets a view for each.
        host.Do(() => windows.Initialize(new UiSceneSettings()
            .Add(o => Make(o, new First()))
            .Add(o => Make(o, new Second()))
            .Add(o => Make(o, new Third { IsOneOff = true, MultiTouch = LumoUiMultiTouch.Disabled }))
            .Add(o =>
            {
                o.Add(new LumoPopupAnimation { Back = o.AddChild("Back").Add(new Group()), Content = o.AddChild("Sheet").Add(new Group()) });
                return Make(o, new Animated());
            })
            .Add(o => o.Add(new Broken(at => { if (at == fault) throw new InvalidOperationException("out of order"); })))
            .Add(LumoPopupView.Build)
            .Add(o => o.Add(new Shape { Name = "tall" }), orientation: LumoScreenOrientation.Portrait)
            .Add(o => o.Add(new Shape { Name = "wide" }), orientation: LumoScreenOrientation.Landscape), new DeviceTypeProvider(), null));
        // Both handlers write to one list, so tests can compare the order of closings and
        // openings. They are attached after Initialize.
        windows.WindowClosed += w => calls.Add(w.ScreenId + " closed");
        windows.OpenWindow += w => calls.Add(w.ScreenId + " opened");
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void Only_the_top_window_has_input_and_a_popup_leaves_the_one_below_visible()
    {
        host.Do(() =>
        {
            var first = windows.Open<First>();
            var second = windows.Open<Second>(isPopup: true);
            // A popup takes the input but leaves the window below shown, so shown and subscribed
            // must be checked apart.
            Assert.Equal((true, false, true, true), (first.IsShown, first.IsSubscribed, second.IsShown, second.IsSubscribed));
            // Opening the window that is already on top returns the same instance, yet reports
            // "second opened" once more, as the list at the end shows.
            Assert.Same(second, windows.Open<Second>(isPopup: true));
            Assert.Same(first, windows.Back());
            Assert.Equal((true, true, false), (first.IsShown, first.IsSubscribed, second.IsShown));
            // Without isPopup the window below is hidden and reported as closed. Back then shows
            // it again and reports it as opened.
            windows.Open<Third>();
            Assert.False(first.IsShown);
            windows.Back();
            Assert.Equal((true, true), (first.IsShown, first.IsSubscribed));
        });
        Assert.Equal(["first opened", "second opened", "second opened", "second closed", "first opened",
            "first closed", "third opened", "third closed", "first opened"], calls);
    }

    [Fact]
    public void A_window_opens_by_its_type_and_another_class_is_refused() => host.Do(() =>
    {
        var first = windows.Open(typeof(First));
        Assert.IsType<Second>(windows.Open(typeof(Second), isPopup: true));
        // Shape is a view and not a window controller. The refusal must come before any change:
        // First stays shown and calls gains no entry.
        Assert.Throws<ArgumentException>(() => windows.Open(typeof(Shape)));
        Assert.True(first.IsShown);
        Assert.Equal(["first opened", "second opened"], calls);
    });

    [Fact]
    public void A_window_gets_its_input_when_its_transition_has_ended_and_back_waits_for_it()
    {
        var (first, second) = host.Do(() => (windows.Open<First>(),
            windows.Open<Second>(transition: new WindowSwipeTransitionForward(SwipeAnimationType.FromRightToLeft, 0.4f))));
        // The swipe from the right starts one screen width away, at 768. Second is already shown
        // there but has no input yet.
        Assert.Equal((768, true, false), (second.Object.X, second.IsShown, second.IsSubscribed));
        // Back during a transition returns null and leaves the windows alone, so the transition
        // can finish.
        Assert.Null(host.Do(() => windows.Back()));
        // Half a second outlasts the 0.4 of the swipe, so its end has been handled when the checks
        // run.
        host.Advance(0.5);
        Assert.Equal((0, true, false), (second.Object.X, second.IsSubscribed, first.IsShown));
        host.Do(() => windows.Back(new WindowSwipeTransitionBack(SwipeAnimationType.FromLeftToRight, 0.4f)));
        host.Advance(0.5);
        // The hidden window is put back at 0, so that its next opening doesn't start from where
        // the swipe left it.
        Assert.Equal((true, false, 0), (first.IsSubscribed, second.IsShown, second.Object.X));
    }

    [Fact]
    public void Every_way_to_a_window_and_back_leaves_both_in_their_places()
    {
        (IWindowTransition, IWindowTransition)[] ways =
        [
            .. Enum.GetValues<LumoTransitionDirection>().Select(d => (
                new LumoTransition(LumoTransitionType.Forward, d, isFading: true),
                new LumoTransition(LumoTransitionType.Back, d, isFading: true))),
            .. Enum.GetValues<ModalOpenType>().Select(t => (
                new ModalWindowTransition(LumoTransitionType.Forward, t),
                new ModalWindowTransition(LumoTransitionType.Back, t))),
        ];
        // First stays open for the whole loop, so a shift, scale or shade left behind by one way
        // would show up in its checks or spoil the next.
        var first = host.Do(() => windows.Open<First>());
        foreach (var (there, back) in ways)
        {
            var second = host.Do(() => windows.Open<Second>(isPopup: true, there));
            // 0.15 falls in the middle of the way in, where the content must be off its place;
            // with the 0.3 that follows the way is over.
            host.Advance(0.15);
            var content = second.Object.Find("Content")!;
            Assert.NotEqual(Vector2.Zero, content.Position);
            host.Advance(0.3);
            Assert.Equal((Vector2.Zero, true), (content.Position, second.IsSubscribed));
            // After a modal opening exactly one of the two backgrounds may be active.
            if (there is ModalWindowTransition) Assert.Single([first.Object, second.Object], sheet => sheet.Find("Background")!.Active);
            host.Do(() => windows.Back(back));
            host.Advance(0.4);
            Assert.Equal((Vector2.Zero, false, true), (content.Position, second.IsShown, first.IsSubscribed));
            var below = first.Object.Find("Content")!;
            // Whatever the transition did to the window below, it must end at full scale, in its
            // place and with no shade over it.
            Assert.Equal((Vector2.One, Vector2.Zero, 0), (below.Scale, below.Position, first.Object.Find("Dark")!.Get<Group>()!.Alpha));
        }
    }

    [Fact]
    public void A_template_is_replaced_for_one_device_only()
    {
        var copy = new UiSceneSettings();
        copy.CopyFrom(windows.Templates);
        // The aggregate works on a copy, so the replacement must not reach the templates that the
        // manager itself uses.
        var both = new UiSceneSettingsAggregate(new UiSceneSettings(), copy);
        var other = new UiTemplate(typeof(First), o => Make(o, new First()));

        // No template here is registered as a prefab, so there is nothing to replace and the
        // result is false.
        Assert.False(both.ReplacePrefab<Window>(other, isTablet: true));
        Assert.True(both.ReplaceViewController<Window>(other, isTablet: true));

        Assert.Same(other, both.GetViewController(typeof(First), isTablet: true));
        Assert.NotSame(other, both.GetViewController(typeof(First), isTablet: false));
        Assert.NotSame(other, windows.Templates.GetViewController(typeof(First), isTablet: true));
        // The five are First, Second, Third, Animated and Broken; the three views are the popup
        // and both shapes. Replacing First for tablets doesn't add to the count.
        Assert.Equal((5, 3, 0), (both.GetAllVc(true).Count(), both.GetAllView(true).Count(), both.GetAllPrefabs(true).Count()));
    }

    [Fact]
    public void A_popup_that_plays_its_own_animations_reports_at_their_ends_and_is_left_ready()
    {
        var content = host.Do(() => new SceneObject("Popup").Add(new Group()));
        host.Do(() => content.Object.Add(new PopupShowAnimation { Content = content }).PlayShow(() => calls.Add("show"), () => calls.Add("shown")));
        host.Advance(0.09);
        // At 0.09 the popup still waits in its starting state, unseen and at 0.7 of its size.
        Assert.Equal((0, 0.7f), (content.Alpha, content.Object.Scale.X));
        host.Advance(0.25);
        // At 0.34 in all the first callback has come but not the second; the 0.1 after this brings
        // it.
        Assert.Equal(["show"], calls);
        host.Advance(0.1);

        // The alpha is read when the callback runs. "hide at 0" thus shows that the popup had
        // faded out by then, and that its return to 1 came later.
        host.Do(() => content.Object.Add(new PopupHideAnimation { Content = content }).PlayHide(() => calls.Add($"hide at {content.Alpha}"), () => calls.Add("hidden")));
        host.Advance(0.3);
        Assert.Equal(["show", "shown", "hide at 0", "hidden"], calls);
        Assert.Equal((1, 1), (content.Alpha, content.Object.Scale.X));
    }

    [Fact]
    public void A_turned_window_shows_its_other_view_in_the_same_place_with_the_input_that_it_had()
    {
        var turning = host.Do(() =>
        {
            var opened = windows.Open<Turning>();
            // The popup leaves Turning shown but without input, and the turn must preserve both.
            windows.Open<First>(isPopup: true);
            return opened;
        });
        var tall = turning.GetView();
        host.Resize(1024, 768);
        host.Advance();
        var wide = turning.GetView();
        Assert.Equal(("wide", true, false), (wide.Get<Shape>()!.Name, wide.IsActive, tall.IsActive));
        Assert.False(turning.IsSubscribed);
        // The new view has to go in below the popup; put on top, it would be the last active child
        // instead of First.
        Assert.Equal(nameof(First), windows.Object.Children.Last(w => w.IsActive).Name);
        host.Do(() => windows.Back());
        host.Resize(768, 1024);
        host.Advance();
        // Turning back brings the same view object as before, so a view is kept while the other
        // one is shown.
        Assert.Same(tall, turning.GetView());
        Assert.Equal((true, true, false), (turning.IsSubscribed, tall.Get<Group>()!.TakesClicks, wide.IsActive));
    }

    [Fact]
    public void The_back_key_belongs_to_the_window_with_input()
    {
        host.Do(() =>
        {
            windows.Open<First>();
            windows.OnEscape = () => calls.Add("escape");
            // Opening the window that already has the input keeps its handler, while opening
            // Second clears it.
            windows.Open<First, string>("again");
            Assert.NotNull(windows.OnEscape);
            windows.Open<Second>();
            Assert.Null(windows.OnEscape);
        });
    }

    /// <summary>
    /// A fault in the first three places keeps Broken from opening, so First stays on top with its
    /// input. From ShowLogic on Broken still becomes the top window, and it has input in spite of
    /// the throw.
    /// </summary>
    [Theory]
    [InlineData("template", "First")]
    [InlineData("OnInit", "First")]
    [InlineData("Open", "First")]
    [InlineData("ShowLogic", "Broken")]
    [InlineData("AfterShow", "Broken")]
    [InlineData("OnSubscribe", "Broken")]
    [InlineData("OnUnsubscribe", "Broken")]
    [InlineData("HideLogic", "Broken")]
    [InlineData("AfterHide", "Broken")]
    public void Escape_leads_away_from_a_window_that_fails_and_from_the_one_below_it(string place, string shown)
    {
        host.Expect("out of order");
        fault = place;
        var left = 0;
        var first = host.Do(() => windows.Open<First>());
        windows.OnEscape = () => left++;
        // With OnUnsubscribe, HideLogic or AfterHide the opening passes, and the fault strikes in
        // the Back below.
        Try(() => windows.Open<Broken, string>(""));
        Assert.Equal((shown, true), (windows.GetTop()!.GetType().Name, windows.GetTop()!.IsSubscribed));
        // If Broken never opened, the handler set on First must still be there, and calling it
        // raises left to 1. Otherwise left stays 0.
        if (shown == "Broken") Try(() => windows.Back());
        else Try(() => windows.OnEscape!());
        Assert.Equal((first, true, true, shown == "First" ? 1 : 0), (windows.GetTop(), first.IsShown, first.IsSubscribed, left));
        // No remnant of Broken may stay active beside First, not even after its template threw.
        Assert.Equal([first.Object], windows.Object.Children.Where(window => window.Active));

        void Try(Action change)
        {
            // Guard lets the test go on after the throw, and half a second lets a transition end
            // before the checks.
            host.Do(() => host.Stage.Guard(change, "Test"));
            host.Advance(0.5);
        }
    }

    [Fact]
    public void A_popup_closes_though_the_window_below_it_fails()
    {
        host.Expect("out of order");
        fault = "AfterShow";
        host.Do(() =>
        {
            var broken = windows.Open<Broken>();
            var popup = windows.Open<Second>(isPopup: true);
            // Back must return Broken and give it input although its AfterShow throws.
            Assert.Same(broken, windows.Back());
            Assert.Equal((true, false), (broken.IsSubscribed, popup.IsShown));
        });
    }

    [Fact]
    public void A_window_may_listen_to_one_finger_only()
    {
        var heard = new List<string>();
        host.Do(() =>
        {
            // The card lies beside the windows and not in one, so it shows what the touch setting
            // of the open window does to the rest.
            windows.Object.AddChild("Card", card => card.Fill().Add(new Diary(heard)).Object.Add(new Plate()));
            windows.Open<Third>();
        });
        // Third allows one finger, so the press of finger 1 at x 100 isn't heard. Once it is
        // closed, both are.
        Assert.Equal(["Card: pressed by 0 at 0"], Touch());
        host.Do(windows.CloseAll);
        Assert.Equal(["Card: pressed by 0 at 0", "Card: pressed by 1 at 100"], Touch());

        string[] Touch()
        {
            heard.Clear();
            for (var finger = 0; finger < 2; finger++) host.Press(new(100 * finger, 100), finger);
            host.Advance();
            // Copied before the fingers are lifted, so that releases don't get into the result.
            string[] pressed = [.. heard];
            for (var finger = 0; finger < 2; finger++) host.Release(new(100 * finger, 100), finger);
            host.Advance(0.1);
            return pressed;
        }
    }

    [Fact]
    public void Whatever_is_opened_and_closed_the_top_window_alone_has_input()
    {
        // Random steps will at times go back from the last window or with none open; these
        // messages are expected then.
        host.Expect("No window in navigation stack");
        host.Expect("Attempt to return to the top window");
        // The fixed seed makes a failing step repeatable. One more or one fewer call to random
        // changes all steps after it.
        var random = new Random(78);
        for (var i = 0; i < 60000; i++)
        {
            // One step in three gets a swipe, in one of four directions. The same object is used
            // for opening and for going back.
            IWindowTransition? swipe = random.Next(3) == 0 ? new WindowSwipeTransitionForward((SwipeAnimationType)random.Next(4), 0.1f) : null;
            var popup = random.Next(2) == 0;
            host.Do(() =>
            {
                // The weights favour opening, with 9 of the 15 numbers, over the 6 that close or
                // go back, so that a stack can build up.
                switch (random.Next(15))
                {
                    case 0: windows.CloseAll(); break;
                    case 1: windows.Close<Second>(popup); break;
                    case 2: windows.CloseTopmost(popup); break;
                    case 3: windows.BackToSelectWindow<First>(swipe); break;
                    case 4 or 5 or 6: windows.Back(swipe); break;
                    case 7 or 8: windows.Open<First>(popup, swipe); break;
                    case 9 or 10: windows.Open<Second>(popup, swipe); break;
                    case 11 or 12: windows.Open<Animated>(popup, swipe); break;
                    case 13: windows.Open<LumoPopupController, LumoPopupData>(new("", "", "message", new("", null)), popup, swipe); break;
                    default: windows.Open<Third>(popup, swipe); break;
                }
            });
            if (random.Next(4) == 0) host.Resize(random.Next(2) == 0 ? 500 : 1400, 900);
            // 0, 0.05 or 0.1 passes, so the next step often comes while a 0.1 swipe is still
            // running.
            host.Advance(random.Next(3) * 0.05);
            // About a third of the steps are checked, and after a full second, because the rule
            // holds for settled windows and not for those in transition.
            if (random.Next(3) > 0) continue;
            host.Advance(1);
            var top = windows.GetTop();
            // A child without a Group doesn't match the pattern and so doesn't count as having
            // input.
            var withInput = windows.Object.Children.Where(w => w.Get<Group>() is { SwallowsClicks: false }).ToList();
            // Comparing whole lists catches a second window with input as well as a top window
            // without it.
            Assert.Equal(top == null ? [] : [top.GetView()], withInput);
            if (top != null) Assert.Equal(top.GetView(), windows.Object.Children.Last(w => w.IsActive));
            Assert.True(top is null or { IsShown: true }, $"step {i}: the top window is not shown");
        }
    }

    /// <summary>
    /// Builds the parts that the transitions move and that the tests find by name. The dark group
    /// serves as both shades of the modal behaviour. The controller is added last, when its parts
    /// are in place.
    /// </summary>
    static T Make<T>(SceneObject window, T controller) where T : Window
    {
        window.Fill();
        var background = window.AddChild("Background").Fill();
        var content = window.AddChild("Content").Fill();
        var dark = window.AddChild("Dark").Add(new Group { Alpha = 0 });
        window.Add(new TransitionWindowBehaviour { Content = content, Blackout = window.AddChild("Blackout").Add(new Group()) });
        window.Add(new ModalWindowBehaviour { Content = content, Background = background, ContentBlackout = dark, FullBlackout = dark });
        return window.Add(controller);
    }

    sealed class Services : ProjectContext
    {
        protected override void InitContainer() { }
    }

    /// <summary>
    /// The empty Open lets these windows be opened with a string as data. ScreenId gives "first"
    /// for First, the form that calls is compared with.
    /// </summary>
    abstract class Window : AbstractWindowViewController, IOpen<string>
    {
        public override string ScreenId => GetType().Name.ToLowerInvariant();
        public void Open(string data) { }
    }

    /// <summary>
    /// Has no template of its own; what it shows is one of the two Shape templates, chosen by the
    /// orientation of the screen.
    /// </summary>
    sealed class Turning : AbstractWindowController<Shape>
    {
        public override string ScreenId => "turning";
        protected override void OnSubscribe() { }
    }

    sealed class Shape : AbstractWindowView
    {
        public required string Name { get; init; }
        protected override void OnUnsubscribe() { }
    }

    /// <summary>Reports each of its steps, any of which may throw.</summary>
    sealed class Broken : AbstractWindowViewController, IOpen<string>
    {
        readonly Action<string> step;

        /// <summary>
        /// The step runs in the constructor, so a "template" fault throws while the window is still
        /// being made and no object of it exists.
        /// </summary>
        public Broken(Action<string> step)
        {
            this.step = step;
            step("template");
        }

        public override string ScreenId => "broken";

        public void Open(string data) => step(nameof(Open));

        protected override void OnInit() => step(nameof(OnInit));

        /// <summary>
        /// The step comes before the base call: when it throws, the base logic doesn't run and
        /// onComplete isn't passed on. HideLogic does the same.
        /// </summary>
        protected override void ShowLogic(Action? onComplete)
        {
            step(nameof(ShowLogic));
            base.ShowLogic(onComplete);
        }

        protected override void HideLogic(Action? onComplete)
        {
            step(nameof(HideLogic));
            base.HideLogic(onComplete);
        }

        protected override void AfterShow() => step(nameof(AfterShow));

        protected override void AfterHide() => step(nameof(AfterHide));

        protected override void OnSubscribe() => step(nameof(OnSubscribe));

        protected override void OnUnsubscribe() => step(nameof(OnUnsubscribe));
    }

    /// <summary>
    /// These add nothing to Window; the types themselves matter, since windows are opened and
    /// closed by type.
    /// </summary>
    sealed class First : Window;
    sealed class Second : Window;
    sealed class Third : Window;
    sealed class Animated : Window;
}
