/*
 * Checks in what order bound objects are looked up, that there is one project registry, and when
 * deferred calls run. The constructor gives the host a ProjectContext template and two scenes,
 * Menu with a registry of its own and Plain without one. Both registries write to the shared log
 * when they are filled, so it shows how often and in what order that happened.
 */
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Tests;

public sealed class RegistryTests : IDisposable
{
    sealed class Project(List<string> log) : ProjectContext
    {
        protected override void InitContainer()
        {
            log.Add("project");
            Bind("of the project");
            Bind<IComparable>("only there");
            // A type can be bound once in a registry, and string is already taken by the first
            // call.
            Assert.Throws<ArgumentException>(() => Bind("again"));
        }
    }

    sealed class Menu(List<string> log) : SceneContext
    {
        protected override void InitContainer()
        {
            // The scene has bound nothing yet, so the answer has to come from the project's
            // registry, which must be filled by then.
            log.Add("scene sees " + ProjectContext.GetInstance<IComparable>());
            Bind("of the scene");
        }
    }

    readonly List<string> log = [];
    readonly HeadlessHost host;

    public RegistryTests() => host = new HeadlessHost(start: stage =>
    {
        stage.Templates["ProjectContext"] = () => new SceneObject("Template").With(new Project(log));
        stage.Scenes.Add("Menu", scene => scene.Root.AddChild("Context", root => root.Add(new Menu(log))));
        stage.Scenes.Add("Plain", scene => scene.Root.AddChild("Nothing"));
    });

    public void Dispose() => host.Dispose();

    string? Found() => host.Do(() => ProjectContext.GetInstance<string>());

    [Fact]
    public void The_scene_is_asked_before_the_project()
    {
        host.Do(() => host.Stage.Scenes.Load("Menu"));
        host.Advance();
        Assert.Equal(["project", "scene sees only there"], log);
        Assert.Equal("of the scene", Found());
        Assert.Equal("only there", host.Do(() => ProjectContext.GetInstance<IComparable>()));
        Assert.Null(host.Do(() => ProjectContext.GetInstance<Random>()));

        // Menu stays loaded under Plain, so its registry still answers; after the Load below it is
        // gone and the project answers.
        host.Do(() => host.Stage.Scenes.LoadOnTop("Plain"));
        host.Advance();
        Assert.Equal("of the scene", Found());

        host.Do(() => host.Stage.Scenes.Load("Plain"));
        host.Advance();
        Assert.Equal("of the project", Found());
        Assert.Equal(2, log.Count);
    }

    [Fact]
    public void A_second_registry_removes_itself()
    {
        host.Do(() =>
        {
            var first = ProjectContext.Instance;
            var second = new SceneObject("Second");
            second.Add(new Project(log));
            Assert.True(second.IsGone);
            Assert.Same(first, ProjectContext.Instance);
        });
        // The single entry shows that the second registry was removed without running its
        // InitContainer.
        Assert.Equal(["project"], log);
    }

    [Fact]
    public void Calls_come_when_they_are_due_and_never_to_what_is_gone()
    {
        var calls = new List<string>();
        host.Do(() =>
        {
            var bound = new SceneObject("Bound").With(new PoolObject(PoolObjectType.None)).Get<PoolObject>()!;
            Assert.Null(Deferred.InvokeWithDelay(0, () => calls.Add("now")));
            Deferred.WaitFrames(-3, () => calls.Add("no frames"));
            Deferred.WaitFor(() => true, () => calls.Add("true already"));
            bound.InvokeAction(() => calls.Add("negative"), -1);
            bound.DelayFrames(() => calls.Add("0 ends"), 0);
            Assert.Equal(["now", "no frames", "true already", "negative", "0 ends"], calls);
            calls.Clear();

            Deferred.WaitFrames(2, () => calls.Add("second frame"));
            Deferred.InvokeWithDelay(0.5f, () => calls.Add("half a second"));
            Deferred.InvokeWithDelay(0.5f, () => calls.Add("never"), bound);
            bound.DelayFrames(() => calls.Add("first end"), 1);
            // InvokeAction takes 0 as the next frame and runs at once only below 0, unlike
            // InvokeWithDelay, which runs 0 at once.
            bound.InvokeAction(() => calls.Add("next frame"), 0);
        });
        host.Advance();
        Assert.Equal(["next frame", "first end"], calls);
        host.Advance();
        Assert.Equal("second frame", calls[^1]);
        // Loading another scene removes bound, so the call tied to it is dropped, while the one
        // without an owner survives. Two frames and 0.4 seconds are still too little for its half
        // second; 0.2 more are enough.
        host.Do(() => host.Stage.Scenes.Load("Plain"));
        host.Advance(0.4);
        Assert.Equal(3, calls.Count);
        host.Advance(0.2);
        Assert.Equal("half a second", calls[^1]);
        Assert.Equal(4, calls.Count);
    }
}

static class Templates
{
    /// <summary>The same object with one more component.</summary>
    public static SceneObject With(this SceneObject made, Component component)
    {
        // Add gives back the component, so the object is returned here to let a template be
        // written as one expression.
        made.Add(component);
        return made;
    }
}
