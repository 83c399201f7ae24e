/*
 * Checks the life of scenes, objects, components and routines on a stage without a window. Changes
 * are made inside host.Do, and host.Advance then runs the frame in which starts, updates and
 * postponed endings happen. Witness components write their callbacks into a list that the test
 * owns, so that order and timing can be compared as plain text. Other tests throw errors on
 * purpose, or count the steps of a routine, to see what goes on and what ends.
 */
using System.Numerics;
using Corvane.Stages;

namespace Corvane.Tests;

public class WorldTests
{
    /// <summary>
    /// Several witnesses may share one list, so its order is the order of the calls across objects.
    /// </summary>
    sealed class Witness(List<string> calls, string name) : Component
    {
        public SceneObject? Sibling { get; init; }

        protected override void OnCreated() => calls.Add(name + (Sibling == null ? " created" : " created with " + Sibling.Name));
        protected override void OnEnabled() => calls.Add(name + " enabled");
        protected override void OnStarted() => calls.Add(name + " started");
        protected override void OnUpdate() => calls.Add(name + " update");
        protected override void OnDisabled() => calls.Add(name + " disabled");
        protected override void OnDestroyed() => calls.Add(name + " destroyed");
    }

    [Fact]
    public void Calls_come_in_the_order_of_a_life()
    {
        var calls = new List<string>();
        using var host = new HeadlessHost();
        var made = host.Do(() => host.Stage.Scenes.Active.Root.AddChild("Template", template =>
        {
            var child = template.AddChild("Button");
            // The button is made first because Sibling is set while the witness is constructed,
            // and OnCreated reads it.
            template.Add(new Witness(calls, "a") { Sibling = child });
            template.AddChild("Hidden", hidden =>
            {
                hidden.Active = false;
                hidden.Add(new Witness(calls, "b"));
            });
        }));
        // Both are created before "a" is enabled. "b" is created although its object is off, but
        // isn't enabled.
        Assert.Equal(["a created with Button", "b created", "a enabled"], calls);
        calls.Clear();
        host.Advance();
        Assert.Equal(["a started", "a update"], calls);
        calls.Clear();
        host.Do(() =>
        {
            made.Destroy();
            Assert.Null(made.Alive());
            Assert.Empty(host.Stage.Scenes.Active.Root.Children);
        });
        // Destroy takes the object out of the tree at once, while its callbacks wait for the next
        // frame.
        Assert.Empty(calls);
        host.Advance();
        // "b" was never enabled, so it is destroyed without being disabled first.
        Assert.Equal(["a disabled", "a destroyed", "b destroyed"], calls);
    }

    sealed class Wishing : Component, IWishesSize
    {
        public Wish GetWish(Axis axis) => throw new FormatException();
    }

    [Theory]
    [InlineData("a motion")]
    [InlineData("the end of a routine")]
    [InlineData("a size")]
    [InlineData("a listener")]
    [InlineData("a listener of the log")]
    public void An_error_ends_only_what_threw_it(string from)
    {
        using var host = new HeadlessHost();
        host.Expect(nameof(FormatException));
        var calls = new List<string>();
        host.Do(() =>
        {
            var stage = host.Stage;
            var thrower = new SceneObject("Thrower");
            stage.Scenes.Add("Scene", _ => { });
            if (from == "a motion") Moves.Count(0, 1, 1, _ => throw new FormatException()).OnEnded(() => calls.Add("ended"));
            if (from == "the end of a routine") thrower.Add(new Witness([], "")).Run(Steps());
            if (from == "a size") thrower.Add(new Row()).Object.AddChild("Wishing").Add(new Wishing());
            // Listeners are called in the order in which they were added. This one stands before
            // the witness's listener, so that its error could keep the other from being called.
            if (from == "a listener") stage.Scenes.SceneLoaded += (_, _) => throw new FormatException();
            if (from == "a listener of the log") stage.Log.Written += _ => throw new FormatException();
            stage.Scenes.SceneLoaded += (scene, _) => scene.Root.Add(new Witness(calls, "new"));
            // Switching the object off ends the routine in its first wait, which makes its finally
            // block throw.
            thrower.Active = false;
            thrower.Active = true;
            stage.Log.Info("A line");
            Assert.Null(stage.Scenes.LoadOnTop("Scene").Error);
        });
        host.Advance();
        // The update shows that the later listener was still called, that the new scene stayed and
        // that the frame got as far as its updates.
        Assert.Contains("new update", calls);
        Assert.Equal(from == "a motion", calls.Contains("ended"));

        // Disposing an iterator that waits at a yield runs its finally block, so the error comes
        // from the ending and not from a step.
        static IEnumerator<Wait> Steps()
        {
            try
            {
                yield return Wait.Seconds(1);
            }
            finally
            {
                throw new FormatException();
            }
        }
    }

    [Fact]
    public void A_scene_ends_whole_before_the_next_one_begins_and_half_a_scene_never_stays()
    {
        var calls = new List<string>();
        using var host = new HeadlessHost();
        host.Expect(nameof(FormatException));
        var broken = host.Do(() =>
        {
            var scenes = host.Stage.Scenes;
            scenes.Add("Next", scene => scene.Root.Add(new Witness(calls, "next")));
            // The argument is evaluated before the throw, so the scene already has a child when
            // its building fails.
            scenes.Add("Broken", scene => throw new FormatException(scene.Root.AddChild("Half").Name));
            var early = new SceneObject("Early");
            early.Add(new Witness(calls, "early"));
            new SceneObject("Late").Add(new Witness(calls, "late"));
            // Drops the creation of both witnesses, so that only what follows is compared.
            calls.Clear();
            early.Destroy();
            scenes.Load("Next");
            return scenes.LoadOnTop("Broken");
        });
        host.Advance();
        // The destroyed object ends first, then the rest of the old scene, and only then is
        // anything of the next one created.
        Assert.Equal("early disabled, early destroyed, late disabled, late destroyed, next created, next enabled, next started, next update", string.Join(", ", calls));
        Assert.IsType<FormatException>(broken.Error);
        Assert.Equal("Next", Assert.Single(host.Stage.Scenes.Loaded).Name);
    }

    [Fact]
    public void A_routine_ends_when_its_object_is_switched_off_but_may_begin_before_it_is_on()
    {
        using var host = new HeadlessHost();
        var steps = 0;
        var component = host.Do(() => new SceneObject("Window") { Active = false }.Add(new Witness([], "")));
        host.Do(() => component.Run(Steps()));
        // The routine must take one step per frame while its object is still off, after it is
        // switched on, and also after the component alone is disabled.
        foreach (var change in (Action[])[() => { }, () => component.Object.Active = true, () => component.Enabled = false])
        {
            var before = steps;
            host.Do(change);
            host.Advance();
            Assert.Equal(before + 1, steps);
        }
        host.Do(() => component.Object.Active = false);
        host.Advance();
        Assert.Equal(4, steps);

        // The count rises only when the routine is resumed, not on its first run up to the yield.
        IEnumerator<Wait> Steps()
        {
            for (; ; steps++) yield return Wait.NextFrame;
        }
    }

    [Fact]
    public void A_new_parent_keeps_the_place_in_the_world()
    {
        using var host = new HeadlessHost();
        host.Do(() =>
        {
            var parent = new SceneObject("Parent") { Position = new(10, 20), Angle = 90, Scale = new(2), Size = new(100, 50) };
            var child = new SceneObject("Child", parent) { Size = new(10, 10) };
            child.Anchor = new(1, 0.5f);
            // The anchor lies half the width from the parent's middle, at (50, 0). Scale 2 makes
            // it (100, 0), the turn by 90 degrees (0, 100), and the position (10, 20) moves it to
            // (10, 120).
            Assert.Equal(new(10, 120), Round(child.WorldPosition));
            child.SetParent(null);
            Assert.Equal(new(10, 120), Round(child.WorldPosition));
            // Without a parent, the child must carry the parent's angle and scale itself to look
            // the same.
            Assert.Equal((90, 2), (child.Angle, child.Scale.X));
            child.SetParent(parent, keepWorld: false);
            Assert.Equal(new(100, 50), parent.Size);
        });

        // Turning with floats leaves tiny remainders that an exact comparison would not forgive.
        static Vector2 Round(Vector2 v) => new(MathF.Round(v.X, 3), MathF.Round(v.Y, 3));
    }
}
