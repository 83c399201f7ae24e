using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Corvane.Stages;

/// <summary>The render target of a window.</summary>
abstract unsafe class Output : IDisposable
{
    /// <summary>Uses OpenGL on a graphics card; uses the CPU where there is none, or OpenGL is only emulated.</summary>
    public static Output Of(SDL_Window* window) => (Output?)CardOutput.TryMake(window) ?? new MemoryOutput(window);

    /// <summary>The renderer's name, for the log.</summary>
    public abstract string Name { get; }

    /// <summary>Whether presenting a frame waits for vsync.</summary>
    public abstract bool WaitsForDisplay { get; }

    /// <summary>Returns the canvas for the next frame, of the window's size in pixels, or null if this way to draw has failed.</summary>
    public abstract SKCanvas? Begin(int width, int height);

    /// <summary>Presents the frame in the window; returns false if this way to draw has failed.</summary>
    public abstract bool Show();

    public abstract void Dispose();
}

/// <summary>Draws with OpenGL.</summary>
sealed unsafe class CardOutput : Output
{
    static readonly string[] softwareDrivers = ["llvmpipe", "softpipe", "SwiftShader", "Software", "GDI Generic", "Basic Render"];

    readonly SDL_Window* window;
    readonly SDL_GLContextState* context;
    readonly GRContext skia;
    readonly delegate* unmanaged<int> getResetStatus;
    readonly bool losesTextures;
    TimeSpan sleptSoFar;
    bool hadFocus;
    GRBackendRenderTarget? target;
    SKSurface? surface;

    CardOutput(SDL_Window* window, SDL_GLContextState* context, GRContext skia, string name)
    {
        this.window = window;
        this.context = context;
        this.skia = skia;
        Name = name;
        // On X11, looking up a function that the driver lacks returns another one.
        if (SDL_GL_ExtensionSupported("GL_ARB_robustness")) getResetStatus = (delegate* unmanaged<int>)SDL_GL_GetProcAddress("glGetGraphicsResetStatusARB");
        losesTextures = SDL_GL_ExtensionSupported("GL_NV_robustness_video_memory_purge");
        // On Wayland, SDL's own wait for the next frame never ends once the compositor is gone.
        WaitsForDisplay = SDL_GetCurrentVideoDriver() != "wayland" && SDL_GL_SetSwapInterval(1);
    }

    public override string Name { get; }
    public override bool WaitsForDisplay { get; }

    public static CardOutput? TryMake(SDL_Window* window)
    {
        if ((SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_OPENGL) == 0) return null;
        var context = CreateContext(window);
        if (context == null) return null;
        var name = DriverName();
        if (!Array.Exists(softwareDrivers, name.Contains))
        {
            // On X11 Skia would otherwise look up EGL functions, get invalid stubs, and crash calling them.
            using var functions = GRGlInterface.Create(f => f.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(f));
            if (functions != null && GRContext.CreateGl(functions) is { } skia) return new CardOutput(window, context, skia, name);
        }
        SDL_GL_DestroyContext(context);
        return null;
    }

    public override SKCanvas? Begin(int width, int height)
    {
        if (skia.IsAbandoned || (getResetStatus != null && getResetStatus() != 0)) return null;
        if (losesTextures && HasBeenAway()) skia.PurgeResources();
        if (surface == null || target!.Width != width || target.Height != height)
        {
            const uint rgba8 = 0x8058;
            Release();
            target = new(width, height, 0, 8, new GRGlFramebufferInfo(0, rgba8));
            surface = SKSurface.Create(skia, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        }
        return surface?.Canvas;
    }

    public override bool Show()
    {
        surface!.Flush();
        skia.Submit();
        return SDL_GL_SwapWindow(window);
    }

    public override void Dispose()
    {
        Release();
        skia.Dispose();
        SDL_GL_DestroyContext(context);
    }

    void Release()
    {
        surface?.Dispose();
        target?.Dispose();
    }

    /// <summary>Whether the machine has slept, or the window has come back, since the last frame. NVIDIA's driver for Linux may lose its textures then.</summary>
    bool HasBeenAway()
    {
        // During a sleep, only one of these clocks goes on.
        var slept = DateTime.UtcNow - DateTime.UnixEpoch - Stopwatch.GetElapsedTime(0);
        var hasFocus = (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0;
        var isBack = slept - sleptSoFar > TimeSpan.FromSeconds(1) || (hasFocus && !hadFocus);
        sleptSoFar = slept;
        hadFocus = hasFocus;
        return isBack;
    }

    /// <summary>Creates a context that reports its loss in a reset of the graphics driver, if the driver can do that. Otherwise the picture may freeze.</summary>
    static SDL_GLContextState* CreateContext(SDL_Window* window)
    {
        // SDL ignores the second attribute on X11 and Windows unless a flag is set too, and always on Wayland, where the callback stands for it.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, (int)SDL_GLContextFlag.SDL_GL_CONTEXT_ROBUST_ACCESS_FLAG);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_RESET_NOTIFICATION, (int)SDL_GLContextResetNotification.SDL_GL_CONTEXT_RESET_LOSE_CONTEXT);
        SDL_EGL_SetAttributeCallbacks(null, null, &EglAttributes, 0);
        var context = SDL_GL_CreateContext(window);
        SDL_GL_ResetAttributes();
        return context != null ? context : SDL_GL_CreateContext(window);
    }

    /// <summary>Returns a list that SDL frees.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int* EglAttributes(nint owner, nint display, nint config)
    {
        const int resetNotificationStrategy = 0x31BD, loseContextOnReset = 0x31BF, none = 0x3038;
        var list = (int*)SDL_malloc(3 * sizeof(int));
        list[0] = resetNotificationStrategy;
        list[1] = loseContextOnReset;
        list[2] = none;
        return list;
    }

    static string DriverName()
    {
        const int renderer = 0x1F01;
        var getString = (delegate* unmanaged<int, nint>)SDL_GL_GetProcAddress("glGetString");
        return getString == null ? "Software" : Marshal.PtrToStringUTF8(getString(renderer)) ?? "";
    }
}

/// <summary>Draws on the CPU, straight into the window's surface.</summary>
sealed unsafe class MemoryOutput(SDL_Window* window) : Output
{
    SKSurface? surface;
    (nint Pixels, int Pitch, int Width, int Height) memory;

    public override string Name => "the processor";
    public override bool WaitsForDisplay => false;

    public override SKCanvas Begin(int width, int height)
    {
        // The window's memory moves whenever its size changes.
        var shown = SDL_GetWindowSurface(window);
        if (shown == null) throw new InvalidOperationException($"The window has no picture: {SDL_GetError()}");
        var now = (Pixels: shown->pixels, Pitch: shown->pitch, Width: shown->w, Height: shown->h);
        if (surface == null || memory != now)
        {
            var colors = shown->format switch
            {
                SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888 => SKColorType.Bgra8888,
                SDL_PixelFormat.SDL_PIXELFORMAT_XBGR8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888 => SKColorType.Rgba8888,
                SDL_PixelFormat.SDL_PIXELFORMAT_XRGB2101010 => SKColorType.Bgr101010x,
                SDL_PixelFormat.SDL_PIXELFORMAT_XBGR2101010 => SKColorType.Rgb101010x,
                SDL_PixelFormat.SDL_PIXELFORMAT_RGB565 => SKColorType.Rgb565,
                _ => throw new InvalidOperationException($"The display has colours of an unusual kind: {shown->format}"),
            };
            surface?.Dispose();
            surface = SKSurface.Create(new SKImageInfo(now.Width, now.Height, colors, SKAlphaType.Opaque), now.Pixels, now.Pitch);
            memory = now;
        }
        return surface.Canvas;
    }

    public override bool Show()
    {
        // There is no other way left.
        SDL_UpdateWindowSurface(window);
        return true;
    }

    public override void Dispose() => surface?.Dispose();
}
