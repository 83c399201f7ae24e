/*
 * Checks how a stage behaves under its host: how often it steps at rest, what still runs in the
 * background, which addresses and command lines are accepted, and how many pixels a picture keeps.
 * Where a scene is needed, it is built through Do or the start callback, and the host is then
 * moved on before the result is asserted. SecondsClock and Lives are probes: one counts seconds
 * from frame deltas, the other writes its callbacks into a list that the test owns.
 */
using Corvane.Stages;
using SkiaSharp;

namespace Corvane.Tests;

public class HostTests
{
    /// <summary>Gathers frame time and ticks when a second is full, as clocks and countdowns do; what exceeds it is dropped.</summary>
    sealed class SecondsClock : Component
    {
        /// <summary>
        /// Starts a tenth full, so the first tick comes after 0.9 of frame time.
        /// </summary>
        double gathered = 0.1;

        public int Seconds { get; private set; }

        protected override void OnUpdate()
        {
            gathered += Stage.Time.Delta;
            if (gathered >= 1)
            {
                gathered = 0;
                Seconds++;
            }
            // With 0.3 gathered it asks for a frame within 0.7. A frame that came later would
            // overfill the second, and the excess would be missing from the count.
            Stage.FrameWithin(1 - gathered);
        }
    }

    sealed class Lives(List<string> calls) : Component
    {
        protected override void OnUpdate() => calls.Add("update");
        protected override void OnFocusChanged(bool focused) => calls.Add(focused ? "focus" : "no focus");
        protected override void OnPauseChanged(bool paused) => calls.Add(paused ? "pause" : "back");
        protected override void OnQuit() => calls.Add("quit");
    }

    [Fact]
    public void A_stage_at_rest_steps_seldom_and_loses_no_time()
    {
        using var host = new HeadlessHost();
        var clock = host.Do(() => new SceneObject("Clock").Add(new SecondsClock()));
        var (waited, called) = (0.0, 0.0);
        host.Do(() =>
        {
            host.Stage.Routines.Run(Wait());
            Moves.Later(500.2, () => called = host.Stage.Time.Real);
        });
        host.Advance(0.1);
        // Taken after the first frames, so that the comparisons below cover the rest alone.
        var (frames, drawn) = (host.Stage.Time.Frame, host.FramesDrawn);

        host.Rest(600);

        Assert.InRange(clock.Seconds, 599, 600);
        Assert.Equal(7.3, waited, 0.001);
        Assert.InRange(called, 500.2, 500.22);
        // The clock needs about one frame a second; up to four a second and ten more are allowed.
        // The next check demands that none of them was drawn, as nothing in view changes.
        Assert.InRange(host.Stage.Time.Frame - frames, 600, 4 * 600 + 10);
        Assert.Equal(drawn, host.FramesDrawn);

        IEnumerator<Wait> Wait()
        {
            // The local function Wait hides the type of the same name in this expression, so the
            // type is reached through its namespace.
            yield return Stages.Wait.RealSeconds(7.3);
            waited = host.Stage.Time.Real;
        }
    }

    [Fact]
    public void In_the_background_nothing_runs_after_one_more_pass_of_the_queue()
    {
        var calls = new List<string>();
        // The block disposes of the host before the list is compared, so that "quit" is already in
        // it.
        using (var host = new HeadlessHost())
        {
            host.Do(() => new SceneObject("Object").Add(new Lives(calls)));
            host.Advance();
            // Queued before the window is minimised, so it is still waiting when the pause comes.
            host.Stage.Post(() => calls.Add("posted"));
            host.Minimise();
            host.Advance(60);
            // A window may say so again, as when it is closed from the taskbar.
            host.Minimise();
            host.Advance();
            host.Restore();
            host.Advance();
            Assert.Equal(60, host.Stage.Time.Real, 0.1);
            // Real time counts the 60 seconds spent in the background; game time must not.
            Assert.InRange(host.Stage.Time.Game, 0, 1);
        }
        // The second Minimise adds no second "pause", and the whole minute in the background
        // leaves a single update between "posted" and "back".
        Assert.Equal(["update", "pause", "posted", "update", "back", "update", "quit"], calls);
    }

    [Fact]
    public void Where_the_free_disk_space_is_unknown_there_is_enough()
    {
        // The upper bound leaves out long.MaxValue, the answer for unknown space, so this passes
        // only with a figure that was really found.
        Assert.InRange(new Device(Path.GetTempPath()).FreeDiskBytes, 0, long.MaxValue - 1);
        Assert.Equal(long.MaxValue, new Device("").FreeDiskBytes);
    }

    [Fact]
    public void The_program_opens_pages_and_nothing_else()
    {
        using var host = new HeadlessHost();
        Assert.True(host.Open("https://example.com/help?a=1"));
        Assert.False(host.Open("file:///etc/passwd"));
        Assert.False(host.Open("calculator"));
        // Single fails on none as well as on two, so the refused addresses must not have been
        // recorded either.
        Assert.Single(host.Shown);
    }

    [Fact]
    public void The_command_line_says_how_to_start()
    {
        // "Ads=A=1" is split at its first equals sign only, which gives the group "A=1" to the
        // test "Ads". The argument without an option in front becomes the link.
        var options = StartOptions.Parse(["--device", "phone", "--size", "390x844", "--lang", "de", "--ab", "Hints=B", "--ab", "Ads=A=1", "game://event/7"]);
        Assert.Equal(("phone", (390, 844), "de", "game://event/7"), (options.DeviceClass, options.Size, options.Language, options.Link));
        Assert.Equal(("B", "A=1"), (options.TestGroups["Hints"], options.TestGroups["Ads"]));
    }

    /// <summary>
    /// The rows cover a size without a height, a width of zero, an unknown device class, a test
    /// without a group, a missing value, empty values and an unknown option.
    /// </summary>
    [Theory]
    [InlineData("--size", "390")]
    [InlineData("--size", "0x800")]
    [InlineData("--device", "car")]
    [InlineData("--ab", "Hints")]
    [InlineData("--lang")]
    [InlineData("--data", "")]
    [InlineData("--remote", "")]
    [InlineData("--fast")]
    public void A_mistyped_command_line_is_refused(params string[] arguments) =>
        Assert.Throws<FormatException>(() => StartOptions.Parse(arguments));

    [Fact]
    public void What_was_painted_for_earlier_sizes_of_the_window_is_let_go()
    {
        var picture = Picture.FromSvg("""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"><path d="M0 0H8V8Z"/></svg>""");
        using var host = new HeadlessHost(start: _ =>
        {
            new SceneObject("Camera").Add(new Camera { Height = 10 });
            new SceneObject("Picture") { Size = new(10) }.Add(new Image(picture));
        });

        for (var side = 200; side >= 100; side -= 20)
        {
            host.Resize(side, side);
            host.Picture().Dispose();
        }

        // The picture is as high as the camera's view, so it covers the window and needs 100 by
        // 100 pixels at the last size. If all six sizes from 200 down to 100 were kept, the sum
        // would be 142,000.
        Assert.Equal(100 * 100, picture.KeptPixels);
    }

    [Fact]
    public void A_growing_picture_is_painted_at_its_own_size_on_a_canvas_that_got_its_camera_late()
    {
        var picture = Picture.FromSvg("""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"><path d="M0 0H8V8Z"/></svg>""");
        // Declared before the host and therefore disposed of after it, because the host holds this
        // surface's canvas.
        using var surface = SKSurface.Create(new SKImageInfo(100, 100));
        using var host = new HeadlessHost(100, 100) { Canvas = surface.Canvas };
        var camera = host.Do(() => new SceneObject("Camera").Add(new Camera { Height = 10 }));
        var sheet = host.Do(() => new SceneObject("Sheet").Add(new Canvas { ReferenceSize = new(100) }));
        var shown = host.Do(() => sheet.Object.AddChild("Picture", o => o.Size = new(20)).Add(new Image()));
        host.Advance();

        host.Do(() =>
        {
            sheet.Camera = camera;
            shown.Picture = picture;
            shown.Object.Scale = new(0.5f);
        });
        // Waits for the painted pixels themselves, so the test does not depend on how many frames
        // the painting takes.
        host.Await(() => picture.KeptPixels > 0);

        // One unit of the sheet is one pixel here, as the reference size equals the window's. The
        // size 20 at scale 0.5 covers 10 by 10 pixels, the least that will do; the most is twice
        // the area at full scale.
        Assert.InRange(picture.KeptPixels, 10 * 10, 2 * 20 * 20);
    }

    /// <summary>A raster without pixels would end the process when it is collected.</summary>
    [Theory]
    [InlineData(float.PositiveInfinity)]
    [InlineData(float.NaN)]
    public void A_picture_whose_size_is_no_number_is_not_painted(float scale)
    {
        var picture = Picture.FromSvg("""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"><path d="M0 0H8V8Z"/></svg>""");
        using var host = new HeadlessHost(100, 100, _ =>
        {
            new SceneObject("Camera").Add(new Camera { Height = 10 });
            // The size multiplied by such a scale is infinite or NaN, so no count of pixels can be
            // derived from it.
            new SceneObject("Picture") { Size = new(10), Scale = new(scale) }.Add(new Image(picture));
        });

        host.Picture().Dispose();

        Assert.Equal(0, picture.KeptPixels);
    }

    [Fact]
    public void A_picture_in_units_of_its_own_is_not_painted_for_scale_1()
    {
        var picture = Picture.FromSvg("""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"><path d="M0 0H8V8Z"/></svg>""");
        using var surface = SKSurface.Create(new SKImageInfo(100, 100));
        using var host = new HeadlessHost(100, 100) { Canvas = surface.Canvas };
        host.Do(() =>
        {
            new SceneObject("Camera").Add(new Camera { Height = 10 });
            new SceneObject("Picture") { Size = new(200), Scale = new(0.01f) }.Add(new Image(picture));
        });

        host.Await(() => picture.KeptPixels > 0);
        // The camera shows 10 units on 100 pixels, so 200 units at scale 0.01 are 2 units or 20
        // pixels. Painted for scale 1, the side would be 2000 pixels and the picture would keep
        // four million.
        Assert.Equal(20 * 20, picture.KeptPixels);
    }
}
