using System.Numerics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Corvane.Stages;

/// <summary>
/// Keeps the window's size in points on a Windows display of another scale: by default it keeps its pixels, and may not fit there. And replaces the
/// window when OpenGL fails.
/// </summary>
public sealed unsafe partial class WindowHost
{
    /// <summary>The window's size in points while it is neither maximised, snapped, minimised nor full screen.</summary>
    Vector2 normalSize;

    /// <summary>The scale for which the window has that size.</summary>
    float normalScale;

    /// <summary>The pixels that it got on the latest display, which may have had no room for that size. A larger display has.</summary>
    Vector2 fittedPixels;

    /// <summary>
    /// Gives the window its size again when the scale has changed, and keeps it on the display. A maximised, snapped or minimised one gets it on its
    /// return.
    /// </summary>
    void FollowScale()
    {
        const SDL_WindowFlags notNormal = SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;
        if (!OperatingSystem.IsWindows() || (SDL_GetWindowFlags(window) & notNormal) != 0 || IsSnapped) return;
        // While no display is on, there is no scale.
        if (Density == 0) return;
        if (normalScale == Density)
        {
            if (pixelSize != fittedPixels) normalSize = pixelSize / normalScale;
            return;
        }
        normalScale = Density;
        var display = SDL_GetDisplayForWindow(window);
        var size = Fit(normalSize * normalScale, normalScale, display);
        var (width, height) = ((int)size.X, (int)size.Y);
        SDL_Rect room;
        int x, y, titleBar;
        SDL_GetDisplayUsableBounds(display, &room);
        SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowBordersSize(window, &titleBar, null, null, null);
        SDL_SetWindowPosition(window, Math.Max(room.x, Math.Min(x, room.x + room.w - width)), Math.Max(room.y + titleBar, Math.Min(y, room.y + room.h - height)));
        LimitSize(window, normalScale);
        SDL_SetWindowSize(window, width, height);
        ReadSize();
        fittedPixels = pixelSize;
    }

    /// <summary>Whether Windows has fitted the window to a part of the display. Before its version 1903, Windows 10 doesn't tell.</summary>
    bool IsSnapped
    {
        get
        {
            var handle = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0);
            return NativeLibrary.TryGetExport(NativeLibrary.Load("user32"), "IsWindowArranged", out var isArranged)
                && ((delegate* unmanaged<nint, int>)isArranged)(handle) != 0;
        }
    }

    /// <summary>Puts a window without OpenGL in the place of the old one, in which some drivers let Windows show nothing but OpenGL's pictures.</summary>
    void ReplaceWindow()
    {
        const SDL_WindowFlags plain = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        var size = Fit(normalSize * normalScale, normalScale, SDL_GetDisplayForWindow(window));
        var next = SDL_CreateWindow(SDL_GetWindowTitle(window), (int)size.X, (int)size.Y, plain);
        if (next == null) return;
        int x, y;
        SDL_GetWindowPosition(window, &x, &y);
        SDL_SetWindowPosition(next, x, y);
        LimitSize(next, normalScale);
        lostShape = SDL_GetWindowFlags(window);
        SDL_DestroyWindow(window);
        window = next;
        ReadSize();
    }
}
