/*
 * Runs random actions on a scene from outside and from the callbacks of its own components, over
 * 50 seeds. Loading the scene refills the object list through Fill, and the Acting components
 * there call back into Act, which may trigger further callbacks. After each seed the test checks
 * the tree, and at the end that the motions have ended as often as they were started.
 */
using Corvane.Stages;

namespace Corvane.Tests;

/// <summary>A program that does anything at any time, most of all from within its own callbacks.</summary>
public sealed class RandomProgramTests : IDisposable
{
    readonly HeadlessHost host = new();
    readonly List<SceneObject> objects = [];
    readonly List<Motion> motions = [];
    Random random = new();
    int depth, ended;

    sealed class Acting(Action<Component> act) : Component
    {
        protected override void OnCreated() => act(this);
        protected override void OnEnabled() => act(this);
        protected override void OnStarted() => act(this);
        protected override void OnUpdate() => act(this);
        protected override void OnDisabled() => act(this);
        protected override void OnDestroyed() => act(this);
        protected override void OnResized() => act(this);
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void Whatever_callbacks_do_the_tree_stays_whole_and_every_motion_ends_once()
    {
        host.Stage.Scenes.Add("Scene", Fill);
        for (var seed = 0; seed < 50; seed++)
        {
            // The choices follow from the seed, but host and motions live on from one seed to the
            // next, so a failure may need the earlier seeds to show again.
            random = new(seed);
            host.Stage.Scenes.Load("Scene");
            for (var frame = 0; frame < 50; frame++)
            {
                host.Do(() => Act(null));
                host.Advance();
            }
            foreach (var one in objects.Where(o => !o.IsGone))
            {
                // An object is active only if its own flag and its parent's state both say so.
                Assert.Equal(one.Active && one.Parent!.IsActive, one.IsActive);
                Assert.Contains(one, one.Parent!.Children);
            }
        }
        // Makes Act return at once, so that the motions left over, 0.05 seconds long, can run out
        // without new ones starting.
        depth = int.MaxValue;
        host.Advance(2);
        Assert.DoesNotContain(motions, m => m.IsActive);
        Assert.Equal(motions.Count, ended);
    }

    void Fill(Scene scene)
    {
        objects.Clear();
        for (var i = 0; i < 20; i++) objects.Add(scene.Root.AddChild("Object", o => o.Add(new Acting(Act))));
    }

    void Act(Component? self)
    {
        // Lets one call in four through and stops at three nested calls, since the actions below
        // call back into Act and could otherwise recurse without end.
        if (depth > 2 || objects.Count == 0 || random.Next(4) > 0) return;
        depth++;
        // The list also keeps destroyed objects until the scene loads again, so actions hit those
        // too.
        var one = self != null && random.Next(2) == 0 ? self.Object : objects[random.Next(objects.Count)];
        var other = objects[random.Next(objects.Count)];
        switch (random.Next(16))
        {
            case 0: one.Destroy(); break;
            case 1: one.DestroyNow(); break;
            case 2 or 3 or 4: one.Active = !one.Active; break;
            case 5 or 6 when objects.Count < 100: objects.Add(one.AddChild("Child", o => o.Add(new Acting(Act)))); break;
            case 7: one.Add(new Acting(Act)); break;
            case 8: one.Get<Acting>()?.Destroy(); break;
            // Skips a move below its own descendant, which would close the tree into a loop. Where
            // a guard fails, the call does nothing.
            case 9 when !one.Holds(other): one.SetParent(other); break;
            case 10: one.Size += new System.Numerics.Vector2(1); break;
            // Counts the end however it comes: run out, completed or killed.
            case 11: motions.Add(one.MoveBy(new(1), 0.05).OnStepped(() => Act(self)).OnEnded(() => ended++)); break;
            case 12: host.Stage.Motions.Complete(one); break;
            case 13: host.Stage.Motions.Kill(one); break;
            case 14: one.Get<Acting>()?.Run(Steps(one)); break;
            case 15 when random.Next(10) == 0: host.Stage.Scenes.Load("Scene"); break;
        }
        depth--;
    }

    IEnumerator<Wait> Steps(SceneObject one)
    {
        try
        {
            yield return Wait.NextFrame;
            Act(one.Get<Acting>());
            yield return Wait.EndOfFrame;
        }
        finally
        {
            // Also runs when the steps are disposed at one of their waits, so acting goes on in
            // the middle of a teardown.
            Act(null);
        }
    }
}
