using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Corvane.Stages;

/// <summary>Brings the window to the front of an X server, and answers what happens there. By default Xlib ends the program after any error.</summary>
public sealed unsafe partial class WindowHost
{
    const string Xlib = "libX11.so.6";

    /// <summary>Called when the connection to the server is lost. When it returns, Xlib ends the program.</summary>
    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    delegate int CutOffHandler(nint display);

    bool isDestroyed;

    static bool IsOnX11 => SDL_GetCurrentVideoDriver() == "x11";

    nint WindowId => (nint)SDL_GetNumberProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);

    static void OutliveErrors()
    {
        if (IsOnX11) XSetErrorHandler(&Refused);
    }

    /// <summary>Has the program end as usual when the X server ends, or another program destroys the window.</summary>
    void EndWithWindow()
    {
        if (!IsOnX11) return;
        SDL_SetX11EventHook(&Happened, GCHandle.ToIntPtr(self));
        CutOffHandler handler = CutOff;
        // It is never freed, since the server may end at any time.
        GCHandle.Alloc(handler);
        XSetIOErrorHandler(handler);
    }

    /// <summary>Goes on after an error. Most are no fault: SDL asks about the window manager's frame, which may be gone by then.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Refused(nint display, XError* error)
    {
        const int badWindow = 3, badDrawable = 9;
        var level = error->Code is badWindow or badDrawable ? LogLevel.Info : LogLevel.Warning;
        Log.Here.Write(new(level, $"The X server answers request {error->Request} for {error->Resource:x} with error {error->Code}."));
        return 0;
    }

    int CutOff(nint display)
    {
        // SDL also writes to the server from other threads, to wake the main one. That hears of the loss too, and saves and ends the program.
        if (Thread.CurrentThread != thread) Thread.Sleep(Timeout.Infinite);
        if (!closed)
        {
            Log.Here.Info("The connection to the X server is lost.");
            // Otherwise what is posted while saving would wake this thread, and so come here again and end the program.
            asleep = 0;
            using (stage.Enter()) End();
        }
        Environment.Exit(Failure == null ? 0 : 1);
        return 0;
    }

    /// <summary>
    /// Has the window manager show the window before all others, as a taskbar does for the player. SDL would name the time of the last click in the
    /// window, which is too old for some managers.
    /// </summary>
    void Activate()
    {
        const int clientMessage = 33, wholeNumbers = 32, forPlayer = 2, toManager = 0x180000;
        var display = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);
        var message = new XMessage(clientMessage, 0, 0, 0, WindowId, XInternAtom(display, "_NET_ACTIVE_WINDOW", 0), wholeNumbers, forPlayer);
        XMapRaised(display, WindowId);
        XSendEvent(display, XDefaultRootWindow(display), 0, toManager, &message);
        XFlush(display);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Happened(nint owner, nint happened)
    {
        const int destroyNotify = 17;
        var next = (XWindowEvent*)happened;
        if (next->Type != destroyNotify) return true;
        var host = (WindowHost)GCHandle.FromIntPtr(owner).Target!;
        if (next->Window != host.WindowId) return true;
        host.isDestroyed = true;
        host.Close();
        return true;
    }

    [LibraryImport(Xlib)]
    private static partial nint XSetErrorHandler(delegate* unmanaged[Cdecl]<nint, XError*, int> handler);

    [LibraryImport(Xlib)]
    private static partial nint XSetIOErrorHandler(CutOffHandler handler);

    [LibraryImport(Xlib, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, int onlyIfExists);

    [LibraryImport(Xlib)]
    private static partial int XMapRaised(nint display, nint window);

    [LibraryImport(Xlib)]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport(Xlib)]
    private static partial int XSendEvent(nint display, nint receiver, int propagate, nint mask, XMessage* message);

    [LibraryImport(Xlib)]
    private static partial int XFlush(nint display);

    readonly record struct XError(int Type, nint Display, nint Resource, nint Serial, byte Code, byte Request, byte MinorRequest);

    readonly record struct XWindowEvent(int Type, nint Serial, int IsSent, nint Display, nint Receiver, nint Window);

    readonly record struct XMessage(
        int Type, nint Serial, int IsSent, nint Display, nint Window, nint Kind, int Format,
        nint Source, nint Time = 0, nint ActiveWindow = 0, nint Unused = 0, nint Unused2 = 0);
}
