using System.Numerics;
using Corvane.Stages;

namespace Corvane.Tests;

public class WorldTests
{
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
            template.Add(new Witness(calls, "a") { Sibling = child });
            template.AddChild("Hidden", hidden =>
            {
                hidden.Active = false;
                hidden.Add(new Witness(calls, "b"));
            });
        }));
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
        Assert.Empty(calls);
        host.Advance();
        Assert.Equal(["a disabled", "a destroyed", "b destroyed"], calls);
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
            Assert.Equal(new(10, 120), Round(child.WorldPosition));
            child.SetParent(null);
            Assert.Equal(new(10, 120), Round(child.WorldPosition));
            Assert.Equal((90, 2), (child.Angle, child.Scale.X));
            child.SetParent(parent, keepWorld: false);
            Assert.Equal(new(100, 50), parent.Size);
        });

        static Vector2 Round(Vector2 v) => new(MathF.Round(v.X, 3), MathF.Round(v.Y, 3));
    }
}
