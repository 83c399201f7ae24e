/*
 * Exercises component helpers on a headless stage: cached lookups, delayed calls, asset path
 * types, movement, camera fitting, downloads and timed camera views. Objects are created and
 * called inside host.Do, which runs no frame by itself; host.Advance then lets time pass, so each
 * test decides exactly when postponed work happens. A fresh host is made for each test and
 * disposed after it.
 */
using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

public sealed class ComponentHelperTests : IDisposable
{
    /// <summary>
    /// The 2340 by 1080 screen is part of the expected results: the camera sizes below follow from
    /// its ratio of about 2.17.
    /// </summary>
    readonly HeadlessHost host = new(2340, 1080);

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_cached_component_is_looked_up_again_once_it_is_destroyed() => host.Do(() =>
    {
        var owner = new SceneObject("Owner");
        var first = owner.Add(new Group());
        // This child is inactive, so the second lookup succeeds only if the search covers inactive
        // children too.
        var second = owner.AddChild("Off", o => o.Active = false).Add(new Group());
        var user = owner.Add(new GroupUser { CacheInChildren = true });

        Assert.Same(first, user.Cached);
        first.Destroy();
        Assert.Same(second, user.Cached);
    });

    [Fact]
    public void Delayed_calls_carry_their_arguments_and_without_a_delay_come_at_the_end_of_the_frame()
    {
        var heard = new List<string>();
        var owner = host.Do(() => new SceneObject("Owner").Add(new Group()));
        host.Do(() =>
        {
            // The calls are requested in the reverse of the order in which they are due: "def"
            // after a second, "c" after two frames, "ab" at the end of the current frame.
            owner.InvokeAction((a, b, c) => heard.Add(a + b + c), "d", "e", "f", delay: 1);
            owner.DelayFrames(heard.Add, "c", frames: 2);
            owner.InvokeAction((a, b) => heard.Add(a + b), "a", "b", delay: 0);
        });
        Assert.Empty(heard);
        host.Advance();
        Assert.Equal(["ab"], heard);
        host.Advance(1.1);
        Assert.Equal(["ab", "c", "def"], heard);
    }

    [Fact]
    public void Only_what_can_be_loaded_has_an_asset_path()
    {
        Assert.All([typeof(Picture), typeof(Clip), typeof(Panel)], type => Assert.Equal(type, new AssetPathAttribute(type).TargetType));
        Assert.Throws<ArgumentException>(() => new AssetPathAttribute(typeof(string)));
    }

    [Fact]
    public void A_moving_object_begins_raised_and_slides_into_its_place()
    {
        var moving = host.Do(() => new SceneObject("Title") { Y = 20 }.Add(new MovingObject()));
        host.Do(moving.Move);
        host.Advance(0.25);
        // A quarter of a second in, the object is still held 300 above its own place, 20 + 300 =
        // 320. Its starting Y is remembered as the goal and reached exactly.
        Assert.Equal(320, moving.Object.Y);
        host.Advance(1.2);
        Assert.Equal(20, moving.Object.Y);
    }

    [Fact]
    public void Cameras_are_fitted_once_to_a_longer_screen()
    {
        var cameras = host.Do(() => Enumerable.Range(0, 2).Select(_ => new SceneObject("Camera").Add(new Camera { Height = 10 })).ToList());
        host.Do(() => cameras[0].Object.Add(new CameraOrthoSizeFitter()));
        host.Advance();
        // The fitted camera keeps the width that height 10 gives at 16:9, about 17.78. Divided by
        // 2340 / 1080 that is a height of 8.205, which rounds to 8.21.
        Assert.Equal(8.21, cameras[0].Height, 2);

        var fitter = host.Do(() => cameras[1].Object.Add(new CameraSizeFitter { UseForAllCameras = true }));
        host.Do(fitter.Init);
        // The repeated call must change nothing; fitting 8.21 once more by the same ratio would
        // shrink it to about 6.73.
        host.Do(fitter.Init);
        Assert.True(fitter.SizeInUnits.EqualsXY(new(17.79f, 8.21f), 0.01f));
        Assert.False(cameras[0].IsActive);
    }

    [Theory]
    [InlineData(200, "2 bytes")]
    [InlineData(404, "HTTP/1.1 404")]
    public void A_download_reports_its_progress_and_then_one_result(int status, string result)
    {
        using var server = new LoopbackServer(_ => new([1, 2], status));
        // A system proxy could catch the request to the loopback server, so none is used. The
        // handler has to be in place before Download starts.
        using var handler = new SocketsHttpHandler { UseProxy = false };
        host.Stage.Get<WebAccess>().Handler = handler;
        var heard = new List<string>();
        host.Do(() => new SceneObject("Owner").Add(new Group())
            .Download(server.Url, 0, _ => heard.Add("progress"), heard.Add, response => heard.Add($"{response.Bytes!.Length} bytes")));

        // The response arrives in real time but is delivered in frames, so the loop keeps
        // advancing until something other than progress is heard. Reading heard[^1] requires a
        // progress report by the first Advance, since an empty list would throw.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            host.Advance();
            return heard[^1] != "progress";
        }, RealTime.Patience));
        // Gives a second result the chance to turn up; it would leave the first among the entries
        // that must all be "progress".
        host.Advance(0.1);

        Assert.StartsWith(result, heard[^1]);
        Assert.Equal(["progress"], heard[..^1].Distinct());
    }

    [Fact]
    public void A_camera_is_shown_in_its_rectangle_for_a_time()
    {
        var view = host.Do(() =>
        {
            var camera = new SceneObject("Camera") { Active = false }.Add(new Camera { IsAside = true });
            var image = new SceneObject("Image") { Size = new(40), Active = false };
            return new SceneObject("Owner").Add(new RawImageUtils { RawImage = image, TargetCamera = camera, TargetCameraRoot = camera.Object });
        });

        host.Do(() => view.RenderForSeconds(1, isRealtime: true));
        host.Advance(0.9);
        // At 0.9 of the one second both image and camera are on; at 1.1 both must be off again, as
        // they were at the start.
        Assert.True(view.RawImage.Get<CameraView>()!.IsActive && view.TargetCamera.IsActive);
        host.Advance(0.2);
        Assert.False(view.RawImage.Active || view.TargetCamera.IsActive);
    }

    /// <summary>
    /// Closes the generic base over Group, so that the cache can be tested without further
    /// behaviour.
    /// </summary>
    sealed class GroupUser : AutocachedBehaviour<Group>;
}
