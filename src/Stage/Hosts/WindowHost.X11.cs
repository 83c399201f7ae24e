using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Corvane.Stages;

/// <summary>Answers what happens on an X server. By default Xlib ends the program after any error.</summary>
public sealed unsafe partial class WindowHost
{
    const string Xlib = "libX11.so.6";

    /// <summary>Called when the connection to the server is lost. When it returns, Xlib ends the program.</summary>
    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    delegate int CutOffHandler(nint display);

    static bool IsOnX11 => SDL_GetCurrentVideoDriver() == "x11";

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
        if (Thread.CurrentThread == thread && !closed)
        {
            Log.Here.Info("The connection to the X server is lost.");
            using (stage.Enter()) End();
        }
        Environment.Exit(Failure == null ? 0 : 1);
        return 0;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Happened(nint owner, nint happened)
    {
        const int destroyNotify = 17;
        var next = (XWindowEvent*)happened;
        if (next->Type != destroyNotify) return true;
        var host = (WindowHost)GCHandle.FromIntPtr(owner).Target!;
        if (next->Window == SDL_GetNumberProperty(SDL_GetWindowProperties(host.window), SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0)) host.Close();
        return true;
    }

    [LibraryImport(Xlib)]
    private static partial nint XSetErrorHandler(delegate* unmanaged[Cdecl]<nint, XError*, int> handler);

    [LibraryImport(Xlib)]
    private static partial nint XSetIOErrorHandler(CutOffHandler handler);

    readonly record struct XError(int Type, nint Display, nint Resource, nint Serial, byte Code, byte Request, byte MinorRequest);

    readonly record struct XWindowEvent(int Type, nint Serial, int IsSent, nint Display, nint Receiver, nint Window);
}
