/*
 * Checks the timing of banner motions: when views are swapped and when the callbacks of a state
 * change come. The scene is built and changed inside HeadlessHost.Do, and time moves only by
 * Advance, so a test can stop in the middle of a motion.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

public class BannerTests
{
    [Fact]
    public void A_banner_changes_its_view_while_it_is_invisible()
    {
        using var host = new HeadlessHost();
        var steps = new List<string>();
        host.Do(() =>
        {
            var fade = new SceneObject("Banner").Add(new Group());
            var from = fade.Object.AddChild("Loading");
            var to = fade.Object.AddChild("Ready", o => o.Active = false);
            new DefaultBannerAnimation(fade.Object).ChangeView(from, to, Note, Note);

            // Serves as both callbacks and reads the state at the moment of the call: first at
            // alpha 0 with the views already swapped, then at full alpha.
            void Note() => steps.Add($"{fade.Alpha} {from.Active} {to.Active}");
        });

        host.Advance(1.7);

        Assert.Equal(["0 False True", "1 False True"], steps);
    }

    [Fact]
    public void A_banner_that_changes_its_mind_ends_the_motion_before_and_reports_each_once()
    {
        using var host = new HeadlessHost();
        var done = new List<string>();
        var banner = host.Do(() =>
        {
            var made = new SceneObject("Sheet").AddChild("Banner").Add(new Banner { RootBannerObject = new SceneObject("Root") { Active = false } });
            made.RootBannerObject!.Add(new Group());
            made.Initialize(null);
            made.Show();
            // Replaced at once by the next call, this change must never report, neither now nor
            // later.
            made.SetBannerState(BannerState.Loading, true, () => done.Add("never"));
            made.SetBannerState(BannerState.Active, true, () => done.Add("shown"));
            return made;
        });
        var root = banner.RootBannerObject!;
        host.Advance(0.3);
        Assert.Empty(done);
        Assert.InRange(root.Scale.X, 1.01f, 1.29f);
        // The move to Active is still running, as the scale shows. Hiding must end it and report
        // "shown" at once, before its own motion starts.
        host.Do(() => banner.SetBannerState(BannerState.Hidden, true, () => done.Add("hidden")));
        Assert.Equal(["shown"], done);
        host.Advance(1);
        Assert.Equal(["shown", "hidden"], done);
        Assert.False(root.Active);
        // Asking for the state it already has must not call back.
        host.Do(() => banner.SetBannerState(BannerState.Hidden, true, () => done.Add("again")));
        Assert.Equal(2, done.Count);
        host.Do(() => Assert.Throws<ArgumentOutOfRangeException>(() => banner.SetBannerState(BannerState.None, false, null)));
    }

    /// <summary>
    /// Empty overrides leave only the behaviour of BaseBanner to be tested.
    /// </summary>
    sealed class Banner : BaseBanner<Image>
    {
        protected override void OnInitialize() { }
        protected override void OnBecomeVisible() { }
        protected override void OnSubscribe() { }
        protected override void OnUnsubscribe() { }
        protected override void OnFocused() { }
        protected override void UpdateBannerState() { }
    }
}
