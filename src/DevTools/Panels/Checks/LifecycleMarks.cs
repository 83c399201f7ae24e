using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Marks an object for the debugger: its calls are places for breakpoints.</summary>
public sealed class ObjectLifecycleTrack : Component
{
    protected override void OnCreated() { }

    protected override void OnStarted() { }

    protected override void OnEnabled() { }

    protected override void OnDisabled() { }

    protected override void OnDestroyed() { }
}

/// <summary>The same as <see cref="ObjectLifecycleTrack"/> for an object's start and each of its frames.</summary>
public sealed class LifecycleInit : Component
{
    protected override void OnStarted() { }

    protected override void OnUpdate() { }
}
