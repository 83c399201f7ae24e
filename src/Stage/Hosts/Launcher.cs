using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using SDL;
using static SDL.SDL3;

namespace Corvane.Stages;

/// <summary>Answers whoever started the program: a terminal or a script in text, a player who clicked an icon in a message box.</summary>
public static unsafe partial class Launcher
{
    /// <summary>Holds the message for a process that is started only to show it.</summary>
    const string RefusalVariable = "CORVANE_REFUSAL";

    /// <summary>A message box neither wraps nor scrolls everywhere, and a stack trace would push its button off the screen.</summary>
    const int BoxColumns = 90, BoxLines = 16;

    const int ParentProcess = -1, StandardOutput = -11, StandardError = -12;

    const int ErrorStream = 2, GetDescriptorFlags = 1;

    enum HandleKind { None, File, Console, Pipe }

    /// <summary>Prints the program's options, and returns its exit code.</summary>
    public static int Help(string title, string usage)
    {
        JoinTerminal();
        return Log.Print(Console.Out, $"{title} takes:\n{usage}") ? 0 : 1;
    }

    /// <summary>Says why the program doesn't run, and returns its exit code at once.</summary>
    public static int Refuse(string message)
    {
        JoinTerminal();
        Log.Print(Console.Error, message);
        if (!IsOutputRead) StartBox(message);
        return 1;
    }

    /// <summary>Shows the message box and returns true, if that is what this process was started for.</summary>
    internal static bool ShowBox(string title)
    {
        if (Environment.GetEnvironmentVariable(RefusalVariable) is not { } message) return false;
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, string.Join('\n', Wrap(message).Take(BoxLines)), null);
        return true;
    }

    /// <summary>Windows gives a windowed program no console; this takes that of the terminal that started it. It must precede any use of <see cref="Console"/>.</summary>
    internal static void JoinTerminal()
    {
        if (!OperatingSystem.IsWindows()) return;
        var (output, error) = (GetStdHandle(StandardOutput), GetStdHandle(StandardError));
        var (outputKind, errorKind) = (GetFileType(output), GetFileType(error));
        if (!AttachConsole(ParentProcess)) return;
        // Attaching may have undone a redirection.
        if (outputKind is HandleKind.File or HandleKind.Pipe) SetStdHandle(StandardOutput, output);
        if (errorKind is HandleKind.File or HandleKind.Pipe) SetStdHandle(StandardError, error);
    }

    /// <summary>Whether a terminal or another program receives what is printed.</summary>
    static bool IsOutputRead
    {
        get
        {
            if (OperatingSystem.IsWindows()) return GetFileType(GetStdHandle(StandardError)) != HandleKind.None;
            // What is opened from an icon is a child of the system's first process.
            if (OperatingSystem.IsMacOS()) return GetParentProcessId() != 1;
            // A desktop hands on its own streams: the journal, a log file, nothing, or the text console that it hides.
            return IsInherited(ErrorStream) && Enumerable.Range(0, 3).Any(stream => IsInherited(stream)
                && new FileInfo($"/proc/self/fd/{stream}").LinkTarget is { } target
                && (target.StartsWith("/dev/pts/", StringComparison.Ordinal) || target.StartsWith("pipe:", StringComparison.Ordinal)));

            // In place of a closed stream, .NET may have opened a pipe for itself, with a flag that keeps it from child processes.
            static bool IsInherited(int stream) => ControlDescriptor(stream, GetDescriptorFlags) == 0;
        }
    }

    /// <summary>Leaves the box to a second process: a script that discards the output looks like a desktop, and must not wait for a click.</summary>
    static void StartBox(string message)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { Environment = { [RefusalVariable] = message } };
        if (Path.GetFileNameWithoutExtension(start.FileName) == "dotnet") start.ArgumentList.Add(Environment.GetCommandLineArgs()[0]);
        // The box holds none of the caller's streams open.
        start.RedirectStandardInput = start.RedirectStandardOutput = start.RedirectStandardError = true;
        try
        {
            Process.Start(start)?.Dispose();
        }
        catch (Win32Exception error)
        {
            Log.Print(Console.Error, error.Message);
        }
    }

    static IEnumerable<string> Wrap(string text) =>
        Regex.Matches(text, $@"\S.{{0,{BoxColumns}}}(?=\s|$)|\S{{{BoxColumns}}}").Select(line => line.Value.TrimEnd());

    [LibraryImport("kernel32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(int process);

    [LibraryImport("kernel32")]
    private static partial nint GetStdHandle(int stream);

    [LibraryImport("kernel32")]
    private static partial void SetStdHandle(int stream, nint handle);

    [LibraryImport("kernel32")]
    private static partial HandleKind GetFileType(nint handle);

    [LibraryImport("libc", EntryPoint = "getppid")]
    private static partial int GetParentProcessId();

    [LibraryImport("libc", EntryPoint = "fcntl")]
    private static partial int ControlDescriptor(int descriptor, int command);
}
