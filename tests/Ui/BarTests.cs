/*
 * Checks the segmented control, the tab bar, the countdown and the progress ring on a sheet
 * without a real screen. Controls are built inside Host.Do, Host.Advance moves time and animations
 * on, and Host.Tap finds its target by name or path. What the callbacks report goes into heard in
 * order, so one comparison checks values, sequence and number of calls.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

public sealed class BarTests : IDisposable
{
    readonly Sheet sheet = new(768, 1024);
    /// <summary>
    /// Holds objects because the tests put indexes, tab types and plain text into it.
    /// </summary>
    readonly List<object> heard = [];

    HeadlessHost Host => sheet.Host;

    public void Dispose() => sheet.Dispose();

    SceneObject Page() => Host.Do(() =>
    {
        LocalizationController.Open("en");
        return sheet.Root.AddChild("Window").AddPage();
    });

    [Fact]
    public void The_selection_goes_where_it_is_told_and_only_its_neighbours_lose_their_separators()
    {
        var page = Page();
        var segments = Host.Do(() =>
        {
            var made = page.AddSegments();
            made.Init(new([("Days", 0), ("Months", 0), ("Years", 7)], i => heard.Add(i)));
            made.SelectControl(0, animated: false);
            return made;
        });
        Host.Advance();
        // Three segments have two separators, and the values are their alphas. With the first
        // segment selected, only the separator beside it is invisible.
        Assert.Equal([0, 1], Separators());
        Host.Tap("Years");
        // A tap only reports the index. The selection stays where it is until the owner calls
        // SelectControl, so the separators are unchanged below.
        Assert.Equal([2], heard);
        Assert.Equal([0, 1], Separators());
        Host.Do(() => segments.SelectControl(2, animated: true));
        Host.Advance(0.5);
        Assert.Equal([1, 0], Separators());
        Assert.Equal(Host.Find("Years").BoundsIn().Center.X, segments.Selection.BoundsIn().Center.X, 0.01f);

        // With one of three segments off, the two left share the width, so the selection must grow
        // to half. A count of 0 hides the counter that showed 7.
        Host.Do(() => segments.SetControlsItemState(1, false));
        Host.Do(() => segments.SetControlsItemCount(2, 0));
        Host.Advance();
        Assert.Equal(segments.Items.Width / 2, segments.Selection.Width, 0.01f);
        Assert.False(Host.Find("Years").Find("Counter")!.Active);

        float[] Separators() => [.. segments.Separators.Children.Where(s => s.Active).Select(s => s.Get<Group>()!.Alpha)];
    }

    [Fact]
    public void A_tab_bar_tells_of_every_click_but_sounds_only_for_another_tab()
    {
        var page = Page();
        var bar = Host.Do(() =>
        {
            var made = page.AddTabBar(
                new(TabBarButtonType.Main, "cards", "cards-full", "main_screen_tab_game"),
                new(TabBarButtonType.DailyChallenge, "calendar", "calendar-full", "main_screen_tab_challenges"));
            made.SetButtons([TabBarButtonType.Main, TabBarButtonType.DailyChallenge], TabBarButtonType.Main);
            made.Subscribe(type => heard.Add(type), () => heard.Add("click"));
            return made;
        });
        Host.Advance();
        // Main is already selected, so this tap reports its type without a click sound. For the
        // other tab the click comes before the type.
        Host.Tap("Tabs/Main");
        Host.Tap("Tabs/DailyChallenge");
        Assert.Equal([TabBarButtonType.Main, "click", TabBarButtonType.DailyChallenge], heard);
        // Unlike the segments, the bar moves its selection by itself when tapped.
        Assert.Equal([false, true], bar.Object.GetAllBelow<TabBarButton>().Select(b => b.State));
        Assert.Equal(["FirstEmpty", "Main", "Empty", "DailyChallenge", "LastEmpty"], bar.Object.Children.Select(c => c.Name));
        Host.Do(bar.Unsubscribe);
        Host.Tap("Tabs/Main");
        Assert.Equal(3, heard.Count);
    }

    [Fact]
    public void A_countdown_fills_its_ring_and_goes_on_where_it_was_when_it_is_seen_again()
    {
        var page = Page();
        var countdown = Host.Do(() =>
        {
            var ring = page.AddProgressRing();
            var made = ring.Object.Add(new ProgressBarAnimation { Target = ring });
            made.OnCurrentSeconds += second => heard.Add(second);
            made.Play(total: 4, start: 1);
            return made;
        });
        Host.Advance(1.5);
        // The ring starts at 1 of 4, a quarter, and 1.5 seconds add 0.375, which gives 0.625.
        Assert.Equal(1.5f / 4 + 0.25f, countdown.Target.Progress.Amount, 0.01f);
        Host.Do(() => page.Active = false);
        // Hidden time must not count. The countdown goes on from 2.5, and 2.1 more seconds pass
        // the total of 4, where it stops with the amount held at exactly 1.
        Host.Advance(5);
        Host.Do(() => page.Active = true);
        Assert.Equal((true, "2"), (countdown.IsPlay, countdown.Target.Value.Text));
        Host.Advance(2.1);
        Assert.Equal((false, 1), (countdown.IsPlay, countdown.Target.Progress.Amount));
        // The starting second is not reported, and each later one comes just once.
        Assert.Equal([2, 3, 4], heard);
    }

    /// <summary>
    /// Growing from 100 to 170 is a factor of 1.7, so a font size of 30 becomes 51 when adjusting
    /// is on and stays 30 when it is off. The thickness is 15 either way.
    /// </summary>
    [Theory]
    [InlineData(true, 51)]
    [InlineData(false, 30)]
    public void A_ring_grows_with_its_minimum_width_and_its_text_if_it_shall(bool isFontSizeAdjusting, float fontSize)
    {
        var ring = Host.Do(() => sheet.Root.AddProgressRing(100));
        ring.IsFontSizeAdjusting = isFontSizeAdjusting;
        Host.Do(() => ring.Layout.MinWidth = 170);
        // Setting the minimum width is followed by this call, which brings height, ring and text
        // into line with it; the flag must be set before.
        Host.Do(ring.UpdateSize);

        Assert.Equal((170, new(170)), (ring.Layout.MinHeight, ring.Progress.Object.Size));
        Assert.Equal(15, ring.Back.Thickness, 0.01);
        Assert.Equal(fontSize, ring.Value.Size, 0.01);
    }
}
