using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Corvane.Stages;

/// <summary>Keeps a player's folder for one running program. A second start leaves its link there in a file, and ends once the first has taken that.</summary>
sealed partial class SingleInstance : IDisposable
{
    const string Ending = ".start";

    const int AnyProcess = -1;

    /// <summary>How long a second start waits for the first. A link that is older was left by one that was killed.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    readonly string folder;
    readonly FileStream owned;
    FileSystemWatcher? watcher;

    SingleInstance(string folder)
    {
        this.folder = folder;
        owned = new(Path.Combine(folder, "running"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None, 1, FileOptions.DeleteOnClose);
    }

    /// <summary>Claims the folder, or returns null when a running program has taken the link instead. One that is just ending makes room.</summary>
    /// <exception cref="TimeoutException">The running program doesn't answer.</exception>
    public static SingleInstance? Claim(string folder, string link)
    {
        if (TryClaim(folder) is { } first) return first;
        // Windows lets the running program come to the front only if this one, which the player has just started, allows it.
        if (OperatingSystem.IsWindows()) AllowSetForegroundWindow(AnyProcess);
        var file = Path.Combine(folder, Guid.NewGuid() + Ending);
        var aside = file + ".new";
        try
        {
            File.WriteAllText(aside, link);
            BusyFile.Outlast(() => File.Move(aside, file));
            for (var watch = Stopwatch.StartNew(); watch.Elapsed < Patience; Thread.Sleep(50))
            {
                if (!File.Exists(file)) return null;
                if (TryClaim(folder) is { } next) return next;
            }
            throw new TimeoutException();
        }
        finally
        {
            File.Delete(aside);
            File.Delete(file);
        }
    }

    /// <summary>Calls back, on any thread, whenever a second start has left its link.</summary>
    public void Listen(Action called)
    {
        watcher = new(folder, "*" + Ending) { NotifyFilter = NotifyFilters.FileName };
        // The link's file gets its name once it is written, and some systems then report a new file.
        watcher.Renamed += (_, _) => called();
        watcher.Created += (_, _) => called();
        try
        {
            watcher.EnableRaisingEvents = true;
        }
        catch (IOException error)
        {
            // Linux grants each user a limited number of watchers.
            Log.Here.Warning($"A second start can't bring the window back: {error.Message}");
        }
        if (Directory.EnumerateFiles(folder, watcher.Filter).Any()) called();
    }

    /// <summary>Takes the links that second starts have left; "" is a start without one.</summary>
    public List<string> TakeLinks()
    {
        var links = new List<string>();
        foreach (var file in Directory.GetFiles(folder, "*" + Ending))
        {
            try
            {
                var isAwaited = DateTime.UtcNow - File.GetLastWriteTimeUtc(file) < Patience;
                var link = File.ReadAllText(file);
                BusyFile.Outlast(() => File.Delete(file));
                if (isAwaited) links.Add(link);
            }
            catch (FileNotFoundException)
            {
                // The second start has just lost its patience.
            }
        }
        return links;
    }

    public void Dispose()
    {
        watcher?.Dispose();
        owned.Dispose();
    }

    static SingleInstance? TryClaim(string folder)
    {
        try
        {
            return new(folder);
        }
        catch (IOException error) when (IsLocked(error))
        {
            return null;
        }
    }

    /// <summary>Whether the error is a sharing violation, by the codes of Windows, Linux and macOS.</summary>
    static bool IsLocked(IOException error) => error.HResult is unchecked((int)0x80070020) or 11 or 35;

    [LibraryImport("user32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AllowSetForegroundWindow(int process);
}
