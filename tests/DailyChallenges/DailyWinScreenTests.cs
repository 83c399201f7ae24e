/*
 * Opens the module's win screen inside the whole game and follows it until its star is passed to
 * the calendar. The nested Widget stands in for real widgets and records when the screen
 * subscribes it. The test waits for the widgets to come in, checks the final picture, then taps
 * the button and compares the star's place before and after.
 */
using Corvane.DailyChallenges;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>The module's own win screen, which Spider does not open.</summary>
public sealed class DailyWinScreenTests
{
    [Theory]
    [InlineData(1, false)]
    [InlineData(5, true)]
    public void Its_widgets_come_in_and_its_button_hands_the_star_to_the_calendar(int count, bool withAnimation)
    {
        using var player = new DailyPlayer();
        var (host, module) = (player.Host, player.Module);
        var settings = new DailyChallengeWinScreenSettings(
            DailyPlayer.March(5), corners => module.OpenCalendar(corners, ShowCalendarPlacement.win_screen), 0.25f, 1,
            [.. Enumerable.Repeat(Widget.Build, count)], NeedWinAnimation: withAnimation);
        // The progress is reported directly, because the player's Solve also resets the calendar
        // and would leave no star waiting.
        host.Do(() => module.Progress.UpdateProgressForDay(DailyPlayer.March(5), 1));
        host.Do(() => module.WindowsManager.Open<DailyChallengeWinScreen, DailyChallengeWinScreenSettings>(settings));
        var screen = host.WaitFor<DailyChallengeWinScreen>().Object;
        // The widgets are collected with the inactive ones, as they may not have been shown yet.
        var widgets = screen.GetAllBelow<Widget>(withInactive: true);
        host.Until(() => widgets.Count(widget => widget.Group.Alpha == 1 && widget.HasInput) == count);

        Assert.Contains("You solved the deal for 5 March.", DailyPlayer.TextsOf(screen));
        Assert.Equal(1, host.Find("Star/Progress").Get<Image>()!.Amount);
        // One widget of height 120 fits. Five need at least 600, so the screen scrolls and its
        // lower shade is visible.
        Assert.Equal(count > 1, screen.GetBelow<ScrollView>()!.Vertical);
        Assert.Equal(count > 1, host.Find("ShadeBottom").Get<Group>()!.Alpha > 0);

        // The place is taken before the tap, while the win screen still stands.
        var star = host.PlaceOf(host.Find("StarPlace/Star"));
        host.Tap("common_continue");
        // With the animation the calendar opens some time after the tap, without it at once.
        Assert.Equal(withAnimation, module.CalendarWindow == null);
        host.Until(() => module.CalendarWindow != null);
        Assert.Equal(star, host.PlaceOf(host.Find("FlyingStar")));
    }

    sealed class Widget(Group group) : AbstractWidgetController
    {
        public override event Action? OnShow;

        public override event Action? OnHide;

        public override Group Group => group;

        public override SceneObject ContentParent => Object.Children[0];

        public bool HasInput { get; private set; }

        public static AbstractWidgetController Build(SceneObject widget)
        {
            widget.Add(new SizeHint { PreferredHeight = 120 });
            // The content has to be the first child, since ContentParent returns the child at
            // index 0.
            widget.AddChild("Content").Fill().Add(new Panel());
            return widget.Add(new Widget(widget.Add(new Group())));
        }

        public override void Init() { }

        public override void Subscribe() => HasInput = true;

        public override void Unsubscribe() => HasInput = false;

        /// <summary>
        /// The event is raised within the call, so the widget reports itself shown without an
        /// animation of its own.
        /// </summary>
        public override void Show() => OnShow?.Invoke();

        public override void Hide() => OnHide?.Invoke();
    }
}
