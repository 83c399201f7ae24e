using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Corvane.Stages;

/// <summary>
/// Brings the window to the front of a Wayland compositor, and ends the program with it. Also asks it whether fingers or a wheel scroll, which SDL
/// doesn't tell; the answers come while SDL pumps its own events.
/// </summary>
public sealed unsafe partial class WindowHost
{
    const string WaylandClient = "libwayland-client.so.0";

    /// <summary>After this, a frame counts as one that never ends. A busy disk can take seconds for one file.</summary>
    static readonly TimeSpan LongestFrame = TimeSpan.FromSeconds(10);

    /// <summary>The seats by the compositor's numbers.</summary>
    readonly Dictionary<uint, nint> seats = [];

    /// <summary>The pointers of the seats that have one.</summary>
    readonly Dictionary<nint, nint> pointers = [];

    nint registry;
    bool fingersScroll;

    /// <summary>The window's flags before it was minimised: SDL then forgets that it was maximised.</summary>
    SDL_WindowFlags flagsBeforeMinimised;

    /// <summary>The flags of a window that was shown anew, until it has its shape again.</summary>
    SDL_WindowFlags lostShape;

    /// <summary>When a window that was shown anew has had the time to get its focus and shape.</summary>
    TimeSpan settledAt;

    static bool IsOnWayland => SDL_GetCurrentVideoDriver() == "wayland";

    static nint WaylandDisplay => SDL_GetPointerProperty(SDL_GetGlobalProperties(), SDL_PROP_GLOBAL_VIDEO_WAYLAND_WL_DISPLAY_POINTER, 0);

    /// <summary>Hides the window and shows it again: it can't ask a compositor to bring it to the front, but a new window comes there.</summary>
    void ShowAnew()
    {
        var flags = SDL_GetWindowFlags(window);
        // After a double click on a launcher, the window may not have its focus and shape yet.
        if ((flags & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0 || clock.Elapsed < settledAt) return;
        SDL_HideWindow(window);
        // GNOME fades the old window out. One that comes earlier sometimes stays invisible.
        SDL_SyncWindow(window);
        SDL_Delay(300);
        // Neither full screen nor maximised or minimised, see RegainShape.
        SDL_SetWindowFullscreen(window, false);
        SDL_RestoreWindow(window);
        SDL_ShowWindow(window);
        ReadSize();
        settledAt = clock.Elapsed + TimeSpan.FromSeconds(1);
        lostShape = flags;
        if ((flags & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) lostShape |= flagsBeforeMinimised;
    }

    /// <summary>Maximises a window that was shown anew, or fills the screen, as before. GNOME would give it the wrong size before it has a picture.</summary>
    void RegainShape()
    {
        if ((lostShape & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0) SDL_MaximizeWindow(window);
        if ((lostShape & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0) SDL_SetWindowFullscreen(window, true);
        lostShape = 0;
    }

    /// <summary>
    /// Waits for the compositor's end, and then ends the program. SDL tells the main thread, but may never return to it: libdecor, which draws the title
    /// bar under GNOME, goes round in a circle when the connection is lost before all events are handled.
    /// </summary>
    void EndWithCompositor()
    {
        // Without a wish for events, only the end of the connection is reported.
        var connection = new PolledFile(wl_display_get_fd(WaylandDisplay), 0, 0);
        while (poll(&connection, 1, -1) < 0) { }
        // SDL also handles events when it makes the window's surface, so that a frame may never end. All but the last second is saved by then.
        // The lock is kept, so that no frame follows.
        if (running.TryEnter(LongestFrame))
        {
            if (closed) return;
            Log.Here.Info("The connection to the compositor is lost.");
            // While the window opens, there is no stage yet, and nothing to save.
            if (stage != null) using (stage.Enter()) End();
        }
        Environment.Exit(Failure == null ? 0 : 1);
    }

    void ListenToSeats()
    {
        const uint getRegistry = 1;
        if (!IsOnWayland) return;
        registry = Create(WaylandDisplay, getRegistry, InterfaceOf("wl_registry"), 1, 0);
    }

    void LeaveSeats()
    {
        if (registry == 0) return;
        foreach (var proxy in (nint[])[.. pointers.Values, .. seats.Values, registry]) wl_proxy_destroy(proxy);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Answered(nint owner, nint sender, uint code, byte** message, nint* arguments)
    {
        const uint finger = 1, continuous = 2, pointer = 1;
        var host = (WindowHost)GCHandle.FromIntPtr(owner).Target!;
        var name = MemoryMarshal.CreateReadOnlySpanFromNullTerminated(*message);
        var value = (uint)arguments[0];
        if (name.SequenceEqual("axis_source"u8)) host.fingersScroll = value is finger or continuous;
        else if (name.SequenceEqual("capabilities"u8)) host.ChangeSeat(sender, hasPointer: (value & pointer) != 0);
        else if (name.SequenceEqual("global_remove"u8)) host.RemoveSeat(value);
        else if (name.SequenceEqual("global"u8) && Marshal.PtrToStringUTF8(arguments[1]) == "wl_seat") host.AddSeat(value, (uint)arguments[2]);
        return 0;
    }

    void AddSeat(uint number, uint version)
    {
        const uint bind = 0, firstWithSource = 5;
        if (version < firstWithSource) return;
        var type = InterfaceOf("wl_seat");
        // The latest that both sides know: before version 8, the single steps of a fine wheel aren't reported.
        version = Math.Min(version, type->Version);
        seats[number] = Create(registry, bind, type, version, (nint)number, type->Name, (nint)version, 0);
    }

    void ChangeSeat(nint seat, bool hasPointer)
    {
        const uint getPointer = 0, release = 1;
        if (pointers.Remove(seat, out var pointer)) Release(pointer, release);
        if (hasPointer) pointers[seat] = Create(seat, getPointer, InterfaceOf("wl_pointer"), wl_proxy_get_version(seat), 0);
    }

    void RemoveSeat(uint number)
    {
        const uint release = 3;
        if (!seats.Remove(number, out var seat)) return;
        ChangeSeat(seat, hasPointer: false);
        Release(seat, release);
    }

    /// <summary>Requests a new object and listens to it. Its id, the 0 among the arguments, is filled in.</summary>
    nint Create(nint parent, uint request, WaylandInterface* type, uint version, params Span<nint> arguments)
    {
        fixed (nint* first = arguments)
        {
            var created = wl_proxy_marshal_array_constructor_versioned(parent, request, first, type, version);
            wl_proxy_add_dispatcher(created, &Answered, GCHandle.ToIntPtr(self), 0);
            return created;
        }
    }

    static void Release(nint proxy, uint request)
    {
        wl_proxy_marshal_array(proxy, request, null);
        wl_proxy_destroy(proxy);
    }

    static WaylandInterface* InterfaceOf(string name) => (WaylandInterface*)NativeLibrary.GetExport(NativeLibrary.Load(WaylandClient), name + "_interface");

    [LibraryImport(WaylandClient)]
    private static partial int wl_display_get_error(nint display);

    [LibraryImport(WaylandClient)]
    private static partial int wl_display_get_fd(nint display);

    [LibraryImport("libc")]
    private static partial int poll(PolledFile* files, nuint count, int milliseconds);

    [LibraryImport(WaylandClient)]
    private static partial nint wl_proxy_marshal_array_constructor_versioned(nint proxy, uint request, nint* arguments, WaylandInterface* type, uint version);

    [LibraryImport(WaylandClient)]
    private static partial void wl_proxy_marshal_array(nint proxy, uint request, nint* arguments);

    [LibraryImport(WaylandClient)]
    private static partial int wl_proxy_add_dispatcher(nint proxy, delegate* unmanaged[Cdecl]<nint, nint, uint, byte**, nint*, int> dispatcher, nint owner, nint data);

    [LibraryImport(WaylandClient)]
    private static partial uint wl_proxy_get_version(nint proxy);

    [LibraryImport(WaylandClient)]
    private static partial void wl_proxy_destroy(nint proxy);

    readonly record struct PolledFile(int Descriptor, short Wanted, short Reported);

    readonly record struct WaylandInterface(nint Name, uint Version);
}
