/*
 * Keeps a list of live components per repeated callback, so that a frame need not visit classes
 * that don't override it. A component's Refresh adds it here when it becomes active and removes it
 * when it stops being so. StartNew makes the pending first calls, and the passes skip whatever has
 * not started, so a new component gets its update in the same frame only if StartNew ran before.
 * Callbacks may add or remove components in the middle of a pass.
 */
using System.Reflection;
using System.Runtime.InteropServices;

namespace Corvane.Stages;

/// <summary>Which of the repeated calls a component class overrides; the others are never made.</summary>
[Flags]
internal enum ComponentCalls
{
    None = 0,
    Update = 1,
    LateUpdate = 2,
    Resized = 4,
    /// <summary>
    /// Makes a looked-up value non-zero: a class that overrides nothing gets 8, one with just
    /// OnUpdate 9, and Add can tell both from None.
    /// </summary>
    Known = 8,
}

/// <summary>The live components of a stage, listed by the callbacks that they override.</summary>
internal sealed class CallLists(Stage stage)
{
    readonly Dictionary<Type, ComponentCalls> byType = [];
    readonly CallList updates = new();
    readonly CallList lateUpdates = new();
    readonly CallList resized = new();
    List<Component> toStart = [];
    List<Component> starting = [];

    public void Add(Component component)
    {
        if (component.Calls == ComponentCalls.None) component.Calls = CallsOf(component.GetType());
        if (component.Calls.HasFlag(ComponentCalls.Update)) updates.Add(component, 0);
        // LateOrder is read here, so a later change to it counts only once the component is
        // enabled again.
        if (component.Calls.HasFlag(ComponentCalls.LateUpdate)) lateUpdates.Add(component, component.LateOrder);
        if (component.Calls.HasFlag(ComponentCalls.Resized)) resized.Add(component, 0);
        // One that is switched off and on before its start is listed twice; Start ignores the
        // second call, and also one that is no longer live.
        if (!component.IsStarted) toStart.Add(component);
    }

    public void Remove(Component component)
    {
        if (component.Calls.HasFlag(ComponentCalls.Update)) updates.Remove(component);
        if (component.Calls.HasFlag(ComponentCalls.LateUpdate)) lateUpdates.Remove(component);
        if (component.Calls.HasFlag(ComponentCalls.Resized)) resized.Remove(component);
    }

    /// <summary>Makes the started calls that are due, and those that they cause.</summary>
    public void StartNew()
    {
        while (toStart.Count > 0)
        {
            (toStart, starting) = (starting, toStart);
            // OnStarted may enable further components; after the swap they land in the other list,
            // not in the one being walked.
            foreach (var component in starting) component.Start();
            starting.Clear();
        }
    }

    public void Update() => updates.Run(stage, static c => c.Update());

    public void LateUpdate() => lateUpdates.Run(stage, static c => c.LateUpdate());

    /// <summary>Tells components whose object has another size than they last saw.</summary>
    public void TellResized() => resized.Run(stage, static c => c.SeeSize());

    ComponentCalls CallsOf(Type type)
    {
        if (byType.TryGetValue(type, out var calls)) return calls;
        calls = ComponentCalls.Known;
        if (Overrides("OnUpdate")) calls |= ComponentCalls.Update;
        if (Overrides("OnLateUpdate")) calls |= ComponentCalls.LateUpdate;
        if (Overrides("OnResized")) calls |= ComponentCalls.Resized;
        return byType[type] = calls;

        // The callbacks are found by name, so renaming one in Component must be matched here.
        bool Overrides(string name) =>
            type.GetMethod(name, BindingFlags.Instance | BindingFlags.NonPublic, Type.EmptyTypes)!.DeclaringType != typeof(Component);
    }

    /// <summary>A list that may change during iteration: items added meanwhile wait for the next one.</summary>
    sealed class CallList
    {
        readonly List<(Component? Component, int Order)> items = [];
        readonly List<(Component? Component, int Order)> added = [];
        bool running, holes;

        public void Add(Component component, int order)
        {
            if (running)
            {
                added.Add((component, order));
                return;
            }
            // Equal orders keep the order of adding: with 0, 0, 5 listed, a new 0 goes to index 2.
            var at = items.Count;
            while (at > 0 && items[at - 1].Order > order) at--;
            items.Insert(at, (component, order));
        }

        public void Remove(Component component)
        {
            // One added and removed within the same pass must not be inserted by Tidy.
            added.RemoveAll(i => ReferenceEquals(i.Component, component));
            var at = items.FindIndex(i => ReferenceEquals(i.Component, component));
            if (at < 0) return;
            // The hole keeps its order, by which new items find their place.
            items[at] = (null, items[at].Order);
            holes = true;
        }

        public void Run(Stage stage, Action<Component> call)
        {
            running = true;
            // The span shows holes made during the pass, so a component removed before its turn is
            // skipped.
            foreach (var (component, _) in CollectionsMarshal.AsSpan(items))
            {
                if (component is not { IsStarted: true }) continue;
                try
                {
                    call(component);
                }
                catch (Exception error)
                {
                    stage.Log.Error(error, component);
                }
            }
            // Must precede Tidy, whose Add calls would otherwise append to the list it is walking.
            running = false;
            Tidy();
        }

        void Tidy()
        {
            if (holes) items.RemoveAll(static i => i.Component == null);
            holes = false;
            foreach (var (component, order) in added) Add(component!, order);
            added.Clear();
        }
    }
}
