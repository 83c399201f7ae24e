using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Corvane.Stages;

/// <summary>Runs a stage in a real window.</summary>
public sealed unsafe partial class WindowHost : Host, IDisposable
{
    /// <summary>How often a pause is interrupted, to show reminders that are due, and to hear of a click on one: on Linux, that doesn't end SDL's wait.</summary>
    const int ReminderCheckMilliseconds = 5000, ClickCheckMilliseconds = 250;

    readonly SingleInstance instance;
    readonly Stage stage;
    readonly bool triesOpenGL;
    SDL_Window* window;
    Output output;
    Speaker? speaker;
    Task notifying = Task.CompletedTask;
    readonly GCHandle self;
    readonly Thread thread = Thread.CurrentThread;
    readonly SDL_EventType wakeEvent = (SDL_EventType)SDL_RegisterEvents(1);
    readonly SDL_EventType startEvent = (SDL_EventType)SDL_RegisterEvents(1);
    readonly Stopwatch clock = Stopwatch.StartNew();

    /// <summary>Held while the stage runs, but not while SDL waits for events or hands them over.</summary>
    readonly Lock running = new();

    double lastFrame;
    Vector2 pixelSize;
    int asleep;
    bool isOnTrial, takesEvents, paused, unseen, closed, hasShownPicture;

    WindowHost(string title, StartOptions options, string userFolder, SingleInstance instance)
    {
        this.instance = instance;
        UserFolder = userFolder;
        Device = Device.Here(options, userFolder);
        // Logged before the window opens, since a graphics driver may end the program without a word.
        Log.Here.Info($"{title} {Device.Version} on {Device.Model}, with SDL {SdlVersion}.");
        triesOpenGL = HasGraphicsCard && BeginTrial();
        // SDL handles events while it opens the window, and may never return from that.
        if (IsOnWayland) new Thread(EndWithCompositor) { IsBackground = true }.Start();
        window = Open(title, options.Size);
        output = Output.Of(window);
        self = GCHandle.Alloc(this);
        SDL_AddEventWatch(&Watch, GCHandle.ToIntPtr(self));
        ReadSize();
        stage = new(this);
        normalScale = Density;
        FollowScale();
        EndWithWindow();
        ListenToSeats();
    }

    /// <summary>Opens a window, runs the stage that <paramref name="start"/> fills until the player closes it, and returns the program's exit code.</summary>
    public static int Run(string title, StartOptions options, Action<Stage> start)
    {
        if (Launcher.ShowBox(title)) return 1;
        if (options.WantsHelp) return Launcher.Help(title, StartOptions.Usage);
        Launcher.JoinTerminal();
        // The XDG standard ignores a path that isn't absolute; SDL doesn't.
        if (!Path.IsPathRooted(SDL_getenv("XDG_DATA_HOME"))) SDL_UnsetEnvironmentVariable(SDL_GetEnvironment(), "XDG_DATA_HOME");
        if ((options.DataFolder.Length > 0 ? options.DataFolder : SDL_GetPrefPath("", title)) is not { } folder)
            return Launcher.Refuse($"{title} has no folder for the player's files; name one with --data. {SDL_GetError()}");

        SingleInstance? instance;
        try
        {
            Directory.CreateDirectory(folder);
            instance = SingleInstance.Claim(folder, options.Link);
        }
        catch (TimeoutException)
        {
            return Launcher.Refuse($"{title} can't start, because it is running already with the files in {folder}.");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return Launcher.Refuse($"{title} can't write to {folder}; name another folder with --data. {error.Message}");
        }
        if (instance == null) return 0;
        using (instance)
        {
            var typesetting = Task.Run(Typesetter.Prepare);
            // The program crashes if it ends while another thread loads a typeface. Unlike Wait, this throws nothing.
            AppDomain.CurrentDomain.ProcessExit += (_, _) => Task.WaitAny(typesetting);
            _ = Task.Run(Picture.Prepare);
            SetHints(title);
            WindowHost? host = null;
            try
            {
                if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) return Launcher.Refuse($"{title} needs a display: {SDL_GetError()}");
                OutliveErrors();
                // SDL's poll sentinel would otherwise end every sleep.
                SDL_SetEventEnabled((uint)SDL_EventType.SDL_EVENT_POLL_SENTINEL, false);
                using (host = new(title, options, folder, instance)) host.Run(start);
                return host.Failure == null ? 0 : Launcher.Refuse($"{title} can't start. {host.Failure}");
            }
            catch (NoWindowException error)
            {
                return Launcher.Refuse(error.Message);
            }
            catch (Exception error)
            {
                // Unhandled, it would end a program without a terminal in silence.
                return Launcher.Refuse($"{title} can't go on. {error}");
            }
            finally
            {
                // SDL would wait for a notification service or a sound server that doesn't answer.
                if (host?.notifying.IsCompleted != false && host?.speaker?.IsBusy != true) SDL_Quit();
            }
        }
    }

    // SDL returns 0 for a window whose display was disconnected, until the window is moved or resized.
    public override float Density =>
        SDL_GetWindowDisplayScale(window) is > 0 and var scale ? scale : SDL_GetDisplayContentScale(SDL_GetDisplayForWindow(window));

    public override Vector2 PixelSize => pixelSize;
    public override string UserFolder { get; }
    public override Device Device { get; }
    public override bool FlushesToDisk => true;
    public override DateTimeOffset Now => DateTimeOffset.Now;

    public override bool HasShownPicture => hasShownPicture;

    public override bool FullScreen
    {
        get => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set => SDL_SetWindowFullscreen(window, value);
    }

    public override bool KeepsDisplayOn
    {
        get => !SDL_ScreenSaverEnabled();
        set
        {
            // The system takes it back when the program has ended. Asking an X server that is gone would end it before everything is saved.
            if (closed) return;
            // On Linux, SDL would wait here too.
            if (!notifying.IsCompleted) AfterNotifying(() => stage.Post(() => KeepsDisplayOn = value));
            else _ = value ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
        }
    }

    public override string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    public override Box SafeArea
    {
        get
        {
            SDL_Rect area;
            if (!SDL_GetWindowSafeArea(window, &area)) return base.SafeArea;
            var corner = new Vector2(area.x, area.y) * PointSize;
            var size = new Vector2(area.w, area.h) * PointSize;
            return new(new(corner.X, pixelSize.Y - corner.Y - size.Y), new(corner.X + size.X, pixelSize.Y - corner.Y));
        }
    }

    public override void Minimise()
    {
        var flags = SDL_GetWindowFlags(window);
        // SDL doesn't report it again if it missed the window's return, see EndsPause.
        if ((flags & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) Push(SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED);
        else flagsBeforeMinimised = flags;
        SDL_MinimizeWindow(window);
    }

    public override void Close() => Push(SDL_EventType.SDL_EVENT_QUIT);

    public override Task<string?> ChooseFile(string title, string confirmText)
    {
        var choice = new TaskCompletionSource<string?>(TaskCreationOptions.RunContinuationsAsynchronously);
        var dialog = SDL_CreateProperties();
        SDL_SetPointerProperty(dialog, SDL_PROP_FILE_DIALOG_WINDOW_POINTER, (nint)window);
        SDL_SetStringProperty(dialog, SDL_PROP_FILE_DIALOG_TITLE_STRING, title);
        // One of the programs that show the dialog on Linux refuses to start with a label for its button.
        if (!OperatingSystem.IsLinux()) SDL_SetStringProperty(dialog, SDL_PROP_FILE_DIALOG_ACCEPT_STRING, confirmText);
        SDL_SetStringProperty(dialog, SDL_PROP_FILE_DIALOG_LOCATION_STRING, Path.GetFullPath(UserFolder + "/"));
        SDL_ShowFileDialogWithProperties(SDL_FileDialogType.SDL_FILEDIALOG_OPENFILE, &Chosen, GCHandle.ToIntPtr(GCHandle.Alloc(choice)), dialog);
        SDL_DestroyProperties(dialog);
        return choice.Task;
    }

    public void Dispose()
    {
        Reminders.CancelAll();
        SDL_RemoveEventWatch(&Watch, GCHandle.ToIntPtr(self));
        if (IsOnX11) SDL_SetX11EventHook(null, 0);
        LeaveSeats();
        self.Free();
        if (!hasShownPicture) EndTrial();
        output.Dispose();
        SDL_DestroyWindow(window);
        speaker?.Dispose();
    }

    internal override Speaker? Speaker => speaker;

    internal override void DeliverEvents()
    {
        ReadSize();
        SDL_Event next;
        var releases = stage.Input.Releases;
        while (takesEvents && !closed && stage.Input.Releases == releases && SDL_PeepEvents(&next, 1, SDL_EventAction.SDL_PEEKEVENT, 0, uint.MaxValue) > 0)
        {
            if (paused && EndsPause(next))
            {
                // The event stays in the queue: no frame runs during a pause, and a press counts only within one.
                Resume();
                return;
            }
            SDL_PeepEvents(&next, 1, SDL_EventAction.SDL_GETEVENT, 0, uint.MaxValue);
            Take(next);
        }
    }

    internal override void Draw()
    {
        if (!stage.Changes.PictureChanged) return;
        // A hidden or minimised window is drawn when it is shown again.
        stage.Changes.PictureChanged = false;
        if (!unseen && !paused)
        {
            var canvas = output.Begin((int)pixelSize.X, (int)pixelSize.Y);
            if (canvas != null && !stage.Screen.Draw(canvas)) return;
            if (canvas == null || !output.Show())
            {
                stage.Changes.Picture();
                // The window can't be replaced while the player drags its edge.
                if (!takesEvents) return;
                output.Dispose();
                if (OperatingSystem.IsWindows()) ReplaceWindow();
                output = new MemoryOutput(window);
                stage.Log.Info($"OpenGL has failed. The window is drawn by {output.Name}.");
                return;
            }
            RegainShape();
        }
        if (!hasShownPicture) OnFirstPicture();
    }

    internal override void Wake()
    {
        if (Interlocked.Exchange(ref asleep, 0) != 0) Push(wakeEvent);
    }

    internal override bool Show(Uri address) => SDL_OpenURL(address.AbsoluteUri);

    /// <summary>Where the system has no notification service, nothing is shown.</summary>
    internal override Action Notify(Reminder reminder)
    {
        var id = 0u;
        // On Linux, SDL waits for the service, which may take 25 seconds to fail; elsewhere it wants the main thread.
        var way = OperatingSystem.IsLinux() ? TaskContinuationOptions.None : TaskContinuationOptions.ExecuteSynchronously;
        notifying = notifying.ContinueWith(_ =>
        {
            var picture = PaintIcon(reminder.Picture);
            id = SDL_ShowNotification(reminder.Title, reminder.Text, (nint)picture, 0, 0);
            SDL_DestroySurface(picture);
        }, way);
        return () => AfterNotifying(() => { if (id != 0) SDL_RemoveNotification(id); });
    }

    internal override void Written(LogEntry entry)
    {
        if (Failure == null) Log.Print(Console.Error, entry);
    }

    static string SdlVersion
    {
        get
        {
            var version = SDL_GetVersion();
            return $"{SDL_VERSIONNUM_MAJOR(version)}.{SDL_VERSIONNUM_MINOR(version)}.{SDL_VERSIONNUM_MICRO(version)}";
        }
    }

    /// <summary>Pixels for one of the units in which the window system counts.</summary>
    float PointSize => SDL_GetWindowPixelDensity(window);

    /// <summary>Overrides SDL's defaults.</summary>
    static void SetHints(string title)
    {
        SDL_SetAppMetadataProperty(SDL_PROP_APP_METADATA_NAME_STRING, title);
        // Desktops group windows by this id, and some show it as the program's name. It is otherwise "dotnet" for every program that is started with that.
        // Windows keeps the program's reminders under it, and allows no spaces.
        SDL_SetHint(SDL_HINT_APP_ID, OperatingSystem.IsWindows() ? title.Replace(' ', '.') : title);
        // Otherwise SDL would present the CPU's frames through OpenGL, four times as slowly.
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
        // The click that focuses the window counts; touches produce no mouse events, and a pen nothing else.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0");
        // The screen saver stays enabled unless the game disables it.
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
        // With XInput2, clicks that a window manager grabs and replays arrive twice.
        SDL_SetHint("SDL_VIDEO_X11_XINPUT2", "0");
        // Otherwise macOS opens the window behind the terminal, since the program is no app bundle.
        SDL_SetHint(SDL_HINT_MAC_BACKGROUND_APP, "0");
        // Probing for Wayland where there is none would print errors.
        if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is null or "") SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11");
        // SDL would ask every mouse and keyboard on Windows for its name, which may take minutes, and the program couldn't end before.
        SDL_SetHint("SDL_WINDOWS_DETECT_DEVICE_HOTPLUG", "0");
    }

    // SDL has this function, but its C# bindings don't yet.
    [LibraryImport("SDL3", StringMarshalling = StringMarshalling.Utf8)]
    private static partial uint SDL_ShowNotification(string title, string message, nint image, nint actions, int actionCount);

    [LibraryImport("SDL3")]
    private static partial byte SDL_RemoveNotification(uint id);

    /// <summary>Without a GPU device, OpenGL on Linux is a software renderer; asking OpenGL itself takes a third of a second.</summary>
    /// <remarks>Tests name a file of their own as the device, to reach <see cref="CardOutput"/> on a machine without one.</remarks>
    static bool HasGraphicsCard =>
        !OperatingSystem.IsLinux() || Array.Exists(["/dev/dri", "/dev/nvidia0", "/dev/dxg", Environment.GetEnvironmentVariable("CORVANE_GPU_DEVICE")], Path.Exists);

    /// <summary>An empty file that lies in the player's folder until OpenGL has shown the first picture. A driver that crashes leaves it there.</summary>
    string OpenGLTrial => Path.Combine(UserFolder, "opengl-trial");

    /// <summary>
    /// Returns whether this start may use OpenGL: not within a week of one that ended before the first picture. After that, the driver may be
    /// a new one, and perhaps it was the player who had ended the program.
    /// </summary>
    bool BeginTrial()
    {
        // On Wayland and macOS, SDL shows the processor's pictures through OpenGL too, so leaving it out would prevent no crash.
        if (!OperatingSystem.IsWindows() && !IsOnX11) return true;
        var lastTrial = File.GetLastWriteTime(OpenGLTrial);
        if ((DateTime.Now - lastTrial).Duration() < TimeSpan.FromDays(7))
        {
            Log.Here.Info($"OpenGL is left out for a week, because the start with it on {lastTrial:yyyy-MM-dd} ended before the first picture.");
            return false;
        }
        try
        {
            File.Create(OpenGLTrial).Dispose();
            isOnTrial = true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Here.Info($"If OpenGL ends this start, the next one will try it again. {error.Message}");
        }
        return true;
    }

    void EndTrial()
    {
        if (isOnTrial) BusyFile.Outlast(() => File.Delete(OpenGLTrial));
    }

    SDL_Window* Open(string title, (int Width, int Height)? size)
    {
        var flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        var display = SDL_GetPrimaryDisplay();
        var scale = SDL_GetDisplayContentScale(display);
        var wanted = size is { } points ? new Vector2(points.Width, points.Height) * scale : Fit(new Vector2(1280, 800) * scale, scale, display);
        var (width, height) = ((int)wanted.X, (int)wanted.Y);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        var opened = triesOpenGL ? SDL_CreateWindow(title, width, height, flags | SDL_WindowFlags.SDL_WINDOW_OPENGL) : null;
        if (opened == null) opened = SDL_CreateWindow(title, width, height, flags);
        if (opened == null)
        {
            // That was no fault of OpenGL.
            EndTrial();
            throw new NoWindowException($"{title} can't open a window: {SDL_GetError()}");
        }
        LimitSize(opened, scale);
        return opened;
    }

    static void LimitSize(SDL_Window* window, float scale) => SDL_SetWindowMinimumSize(window, (int)(320 * scale), (int)(320 * scale));

    /// <summary>Makes a window's size smaller in proportion where the display has no room for it and its frame.</summary>
    static Vector2 Fit(Vector2 size, float scale, SDL_DisplayID display)
    {
        // Most systems tell the frame's size only once it is shown. The window is centred, so each side leaves room for a title bar.
        const int frame = 40;
        SDL_Rect usable;
        if (!SDL_GetDisplayUsableBounds(display, &usable)) return size;
        var share = (new Vector2(usable.w, usable.h) - new Vector2(2 * frame * scale)) / size;
        return size * Math.Min(1, Math.Min(share.X, share.Y));
    }

    void Run(Action<Stage> start)
    {
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Quit);
        using var ended = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Quit);
        using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Quit);
        using var reclaimer = new MemoryReclaimer(stage);
        lock (running) using (stage.Enter()) start(stage);
        if (Failure != null) return;

        stage.Log.Info($"The window is drawn by {output.Name}.");
        Frame(false);
        while (!closed)
        {
            lock (running) Reminders.ShowDue(this);
            if (paused)
            {
                SDL_WaitEventTimeout(null, Reminders.AreShown ? ClickCheckMilliseconds : Reminders.Scheduled.Count > 0 ? ReminderCheckMilliseconds : -1);
                takesEvents = true;
                lock (running) using (stage.Enter()) DeliverEvents();
                // As after a sleep, a frame without events uses up the time that has passed.
                if (!paused) Frame(false);
                continue;
            }
            reclaimer.Step();
            var slept = Sleep();
            // The event that ends a sleep gets a frame of its own, so that its motions don't skip the time slept.
            if (slept) Frame(false);
            SDL_PumpEvents();
            if (slept && stage.RestingSeconds > 0 && !SDL_HasEvents(0, uint.MaxValue)) continue;
            Frame(true);
            ShowCursor();
            ListenForText();
        }
    }

    /// <summary>Starts what would have delayed the first picture.</summary>
    void OnFirstPicture()
    {
        hasShownPicture = true;
        Task.Run(EndTrial);
        // Windows takes the .exe's own, which has a drawing for each size.
        if (!OperatingSystem.IsWindows()) Task.Run(ShowIcon);
        Task.Run(() => instance.Listen(() => Push(startEvent)));
        speaker = new(stage.Log);
    }

    void Frame(bool withEvents)
    {
        takesEvents = withEvents;
        var now = clock.Elapsed.TotalSeconds;
        var seconds = now - lastFrame;
        lastFrame = now;
        lock (running) stage.Frame(seconds);
    }

    /// <summary>Waits until the next frame is due. An idle stage sleeps until an event or a timer; returns true when it did.</summary>
    bool Sleep()
    {
        Interlocked.Exchange(ref asleep, 1);
        var rest = stage.RestingSeconds;
        var frame = FrameSeconds;
        if (rest > frame) SDL_WaitEventTimeout(null, (int)Math.Ceiling(rest * 1000));
        Interlocked.Exchange(ref asleep, 0);
        if (rest > frame) return true;
        var left = frame - (clock.Elapsed.TotalSeconds - lastFrame);
        if (left > 0) SDL_DelayPrecise((ulong)(left * 1e9));
        return false;
    }

    /// <summary>The least time between two frames, so that the stage never outruns the display.</summary>
    double FrameSeconds
    {
        get
        {
            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
            // Where it is unknown, it is given as 0, or on Windows as 1.
            var rate = mode == null || mode->refresh_rate <= 1 ? 60 : mode->refresh_rate;
            // With vsync, a slightly too long wait would miss the next refresh.
            return (output.WaitsForDisplay ? 0.8 : 1) / rate;
        }
    }

    /// <summary>Does something at once, or when the notification service has answered.</summary>
    void AfterNotifying(Action action) => notifying = notifying.ContinueWith(_ => action(), TaskContinuationOptions.ExecuteSynchronously);

    /// <summary>Sets the window's icon, after the first frame.</summary>
    void ShowIcon()
    {
        var icon = PaintIcon("pictures/icon");
        stage.Post(() =>
        {
            // Xlib would try for ever to send it to a server that is gone.
            if (!closed) SDL_SetWindowIcon(window, icon);
            SDL_DestroySurface(icon);
        });
    }

    /// <summary>Paints a picture for the system, which keeps a copy; null when there is none.</summary>
    static SDL_Surface* PaintIcon(string path)
    {
        // The Dock shows it large.
        var side = OperatingSystem.IsMacOS() ? 512 : 64;
        if (Picture.Find(path) is not { } picture) return null;
        var surface = SDL_CreateSurface(side, side, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888);
        using (var pixels = SKSurface.Create(new SKImageInfo(side, side, SKColorType.Bgra8888, SKAlphaType.Unpremul), surface->pixels, surface->pitch))
        {
            pixels.Canvas.Scale(side / picture.Size.X, side / picture.Size.Y);
            picture.Art.Content.Paint(pixels.Canvas);
        }
        return surface;
    }

    void ReadSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        pixelSize = new(Math.Max(1, width), Math.Max(1, height));
    }

    static void Quit(PosixSignalContext signal)
    {
        signal.Cancel = true;
        Push(SDL_EventType.SDL_EVENT_QUIT);
    }

    static void Push(SDL_EventType type)
    {
        var told = new SDL_Event { type = (uint)type };
        SDL_PushEvent(&told);
    }

    /// <summary>Goes on drawing while the player drags the window's edge: some systems hand over no events until it is let go.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Watch(nint owner, SDL_Event* next)
    {
        if (next->Type != SDL_EventType.SDL_EVENT_WINDOW_EXPOSED || next->window.data1 == 0) return true;
        var host = (WindowHost)GCHandle.FromIntPtr(owner).Target!;
        if (Thread.CurrentThread != host.thread || Stage.IsCurrent(host.stage)) return true;
        host.stage.Changes.Picture();
        host.Frame(false);
        return true;
    }

    /// <summary>Receives the file dialog's result, on any thread: a null-terminated list, or null after an error.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Chosen(nint asked, byte** files, int filter)
    {
        var handle = GCHandle.FromIntPtr(asked);
        var choice = (TaskCompletionSource<string?>)handle.Target!;
        handle.Free();
        if (files == null) choice.SetException(new IOException($"The system shows no file dialog: {SDL_GetError()}"));
        else choice.SetResult(Marshal.PtrToStringUTF8((nint)files[0]));
    }

    sealed class NoWindowException(string message) : Exception(message);
}
