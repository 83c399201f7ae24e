using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Makes and unloads the controllers that a stack shows.</summary>
interface IControllersFactory
{
    IWindowController GetController(Type type);
    void UnloadController(IWindowController controller);
}

/// <summary>The open windows of one manager, bottom first: it decides which is hidden, which is shown and which has input.</summary>
sealed class NavigationStack(IControllersFactory factory, Log log)
{
    readonly List<Entry> list = [];
    /// <summary>Closed windows that stay shown until their transition ends.</summary>
    readonly List<Entry> leaving = [];
    Entry? top;
    bool isChanging;
    int generation;

    /// <summary>Called with each window that was closed.</summary>
    public Action<IWindowController>? WindowClosed { get; set; }

    public int Count => list.Count;

    /// <summary>The window on top, or null.</summary>
    public IWindowController? GetTop() => top?.Controller;

    public bool IsTopPopup() => top is { IsPopup: true };

    public bool IsOpened<T>() => list.Exists(e => e.Controller is T);

    /// <summary>Opens a window over the others.</summary>
    public T Push<T>(bool isPopup, IWindowTransition? transition) where T : class, IWindowController =>
        Push(Find<T>(), isPopup, transition);

    /// <summary>Opens a window with data; the window on top is left as it is.</summary>
    public T Push<T, TData>(TData data, bool isPopup, IWindowTransition? transition) where T : class, IWindowController
    {
        var controller = Find<T>();
        if (GetTop() == controller) return controller;
        if (controller is not IOpen<TData> taking)
            throw new InvalidOperationException("This window need to inherited from IOpen<T> class for open");
        taking.Open(data);
        return Push(controller, isPopup, transition);
    }

    /// <summary>Closes the top window and returns the one that takes its place; does nothing while windows change.</summary>
    public IWindowController? Pop(IWindowTransition? transition, bool withOpenPrevious)
    {
        if (isChanging || list.Count == 0) return null;
        if (list.Count == 1 || !withOpenPrevious)
        {
            var closing = top;
            top = null;
            if (closing == null) return null;
            list.Remove(closing);
            closing.Current.Unsubscribe();
            closing.Current.Hide(false, true, Unless(() => Closed(closing)));
            return null;
        }
        // After a close that showed nothing, the last entry is hidden already and only makes room.
        var old = top ?? list[^1];
        list.Remove(old);
        Leave(old, list[^1], transition);
        return top!.Current;
    }

    /// <summary>Closes several windows at once and returns the one that takes their place.</summary>
    public IWindowController? Pop(int count, IWindowTransition? transition)
    {
        if (list.Count < count)
        {
            log.Error($"[NavigationStack] Pop with count error : count in list : {list.Count}, count : {count}");
            return null;
        }
        if (list.Count < 2 || count < 1) return null;
        return BackTo(list[Math.Max(0, list.Count - 1 - count)], transition);
    }

    /// <summary>Closes everything above the topmost window of a class.</summary>
    public T? BackToSelectedWindow<T>(IWindowTransition? transition) where T : class, IWindowController
    {
        if (top == null) return null;
        if (typeof(T).IsAssignableFrom(top.Type))
        {
            log.Error("Attempt to return to the top window");
            return (T)top.Current;
        }
        if (list.FindLast(e => typeof(T).IsAssignableFrom(e.Type)) is { } target) return (T)BackTo(target, transition);
        log.Error("No window in navigation stack");
        return null;
    }

    /// <summary>Closes the topmost window of a class; returns whether there was one.</summary>
    public bool Close<T>(bool withOpenPrevious)
    {
        if (list.Count == 0) return false;
        if (typeof(T).IsAssignableFrom(list[^1].Type))
        {
            Pop(null, withOpenPrevious);
            return true;
        }
        if (list.FindLast(e => e.Controller is T) is not { } entry) return false;
        list.Remove(entry);
        entry.Current.Unsubscribe();
        entry.Current.Hide(false, true, Unless(() => Closed(entry)));
        return true;
    }

    /// <summary>Closes every window without animation.</summary>
    public void CloseAll()
    {
        generation++;
        top = null;
        isChanging = false;
        list.AddRange(leaving);
        leaving.Clear();
        while (list.Count > 0)
        {
            var last = list[^1];
            list.RemoveAll(e => e.Type == last.Type);
            Discard(last);
        }
    }

    /// <summary>Hides and destroys every window.</summary>
    public void Unload()
    {
        generation++;
        Entry[] entries = [.. list, .. leaving];
        leaving.Clear();
        list.Clear();
        top = null;
        isChanging = false;
        foreach (var controller in entries.Select(e => e.Controller).OfType<IWindowController>().Distinct())
        {
            controller.Unsubscribe();
            controller.Hide(false, false, null);
            controller.Unload();
            WindowClosed?.Invoke(controller);
        }
    }

    T Find<T>() where T : class, IWindowController =>
        list.Select(e => e.Controller).OfType<T>().FirstOrDefault() ?? (T)factory.GetController(typeof(T));

    T Push<T>(T controller, bool isPopup, IWindowTransition? transition) where T : IWindowController
    {
        var old = top;
        // A window can't be on the stack twice in a row: one "back" would leave it open and invisible.
        if (old?.Controller == (IWindowController)controller) return controller;
        var entry = new Entry(factory, controller, isPopup);
        list.Add(entry);
        top = entry;
        isChanging = true;
        old?.Current.Unsubscribe();
        if (old != null && transition != null)
        {
            controller.Show(false, null);
            // It may have been visible already, under a popup.
            controller.GetView().MoveToFront();
            transition.Transition(old.Current.GetView(), controller.GetView(), Unless(() =>
            {
                old.Current.Hide(IsVisible(old), false, null);
                if (!isPopup) Closed(old);
                Arrived(entry);
            }));
        }
        else if (isPopup || old == null)
        {
            old?.Current.Hide(true, false, null);
            ShowTop(playAnimation: transition == null);
        }
        else
        {
            old.Current.Hide(false, true, Unless(() =>
            {
                Closed(old);
                ShowTop();
            }));
        }
        return controller;
    }

    /// <summary>Closes everything above an entry: what lies between without animation.</summary>
    IWindowController BackTo(Entry target, IWindowTransition? transition)
    {
        var old = top ?? list[^1];
        var first = list.IndexOf(target) + 1;
        Entry[] above = [.. list.Skip(first)];
        list.RemoveRange(first, above.Length);
        foreach (var entry in above.Reverse())
            if (entry.Controller != old.Controller)
                Discard(entry);
        Leave(old, target, transition);
        return target.Current;
    }

    /// <summary>Hides one window and then shows the one that is on top from now on.</summary>
    void Leave(Entry old, Entry next, IWindowTransition? transition)
    {
        top = next;
        isChanging = true;
        if (old.Controller == next.Controller)
        {
            ShowTop();
            return;
        }
        old.Current.Unsubscribe();
        if (transition != null || old.IsPopup)
        {
            ShowBelow(next);
            next.Current.Show(false, null);
        }
        if (transition != null)
        {
            leaving.Add(old);
            transition.Transition(old.Current.GetView(), next.Current.GetView(), Unless(() =>
            {
                leaving.Remove(old);
                old.Current.Hide(IsVisible(old), false, null);
                Closed(old);
                Arrived(next);
            }));
            return;
        }
        old.Current.Hide(false, true, Unless(() =>
        {
            Closed(old);
            if (old.IsPopup) Arrived(next);
            else ShowTop();
        }));
    }

    void ShowTop(bool playAnimation = true)
    {
        if (top is not { } entry) return;
        ShowBelow(entry);
        entry.Current.GetView().MoveToFront();
        entry.Current.Show(playAnimation, Unless(() => Arrived(entry)));
    }

    /// <summary>Shows the windows under a popup that were covered before they ever appeared.</summary>
    void ShowBelow(Entry entry)
    {
        for (var i = list.IndexOf(entry); i > 0 && list[i].IsPopup; i--)
            if (!list[i - 1].Current.IsShown)
                list[i - 1].Current.Show(false, null);
    }

    /// <summary>Gives input to a window that has finished appearing, if it is still the top.</summary>
    void Arrived(Entry entry)
    {
        if (entry != top) return;
        isChanging = false;
        entry.Current.GetView().MoveToFront();
        entry.Current.Subscribe();
    }

    /// <summary>Whether a window that was left is seen all the same: under popups, or because it was opened again meanwhile.</summary>
    bool IsVisible(Entry left)
    {
        for (var i = top == null ? -1 : list.IndexOf(top); i >= 0; i--)
        {
            if (list[i].Controller == left.Controller) return true;
            if (!list[i].IsPopup) return false;
        }
        return false;
    }

    void Discard(Entry entry)
    {
        if (entry.Controller is not { } controller) return;
        controller.Unsubscribe();
        controller.Hide(false, false, null);
        Closed(entry);
    }

    void Closed(Entry entry)
    {
        if (entry.Controller is not { } controller) return;
        WindowClosed?.Invoke(controller);
        // While it went away, it may have been opened again.
        if (!controller.IsOneOff || IsVisible(entry)) return;
        foreach (var other in list)
            if (other.Controller == controller)
                other.Controller = null;
        entry.Controller = null;
        factory.UnloadController(controller);
    }

    /// <summary>Wraps a callback so that it is ignored if all windows were closed meanwhile.</summary>
    Action Unless(Action ending)
    {
        var begun = generation;
        return () =>
        {
            if (begun == generation) ending();
        };
    }

    /// <summary>One open window; its controller may have been unloaded and is then made again when needed.</summary>
    sealed class Entry(IControllersFactory factory, IWindowController controller, bool isPopup)
    {
        public IWindowController? Controller { get; set; } = controller;
        public bool IsPopup { get; } = isPopup;
        public Type Type { get; } = controller.GetType();
        public IWindowController Current => Controller ??= factory.GetController(Type);
    }
}
