using System.Collections.Concurrent;
using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Tournaments;

namespace Corvane.Workshop.Play;

/// <summary>The game on one player's machine, without a window: it starts as the real program does, and its files outlast restarts and kills.</summary>
public sealed class InstalledGame(DateTimeOffset installedAt) : IDisposable
{
    readonly DirectoryInfo root = Directory.CreateTempSubdirectory("corvane-installed-");
    HeadlessHost? host;

    /// <summary>The command line of the next start. Its size is that of the first window.</summary>
    public StartOptions Options { get; set; } = new();

    public bool HasTournaments { get; init; }

    /// <summary>Seeds the game's own source of chance.</summary>
    public int Seed { get; init; }

    public int Starts { get; private set; }

    /// <summary>The warnings and errors of all starts.</summary>
    public ConcurrentQueue<LogEntry> Complaints { get; } = [];

    /// <summary>The running program.</summary>
    public HeadlessHost Host => host ?? throw new InvalidOperationException("The game was not started.");

    /// <summary>Returns a service of the running program, or null.</summary>
    public T? Find<T>() where T : class => Host.Do(ProjectContext.GetInstance<T>);

    public T Get<T>() where T : class => Host.Do(ProjectContext.Require<T>);

    /// <summary>Closes the program if it runs, and starts it after some time.</summary>
    public void Start(TimeSpan after = default)
    {
        host?.Dispose();
        Launch(CopyFiles(host), after);
    }

    /// <summary>Starts the program from what the disk holds at this moment, as if it had been killed.</summary>
    public void Kill(TimeSpan after = default)
    {
        var files = CopyFiles(host);
        Host.Dispose();
        Launch(files, after);
    }

    /// <summary>Starts a second installation from a copy of this one's files, after <paramref name="edit"/> has had its folder.</summary>
    public InstalledGame StartCopy(Action<string> edit)
    {
        var copy = new InstalledGame(installedAt) { Options = Options, HasTournaments = HasTournaments, Seed = Seed };
        var files = copy.CopyFiles(Host);
        edit(files);
        copy.Launch(files, Host.Now - installedAt);
        return copy;
    }

    public void Dispose()
    {
        host?.Dispose();
        HeadlessHost.DeleteFolder(root.FullName);
    }

    /// <summary>Each start has a folder of its own, out of reach of the worker threads of the last one.</summary>
    string CopyFiles(HeadlessHost? from)
    {
        var folder = root.CreateSubdirectory($"{Starts}").FullName;
        if (from == null) return folder;
        foreach (var file in Directory.GetFiles(from.UserFolder, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(folder, Path.GetRelativePath(from.UserFolder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            try
            {
                File.Copy(file, copy);
            }
            catch (IOException)
            {
                // It is being written or was just renamed, and a kill would lose it too.
            }
        }
        return folder;
    }

    void Launch(string folder, TimeSpan after)
    {
        var (width, height) = host == null ? Options.Size ?? (1280, 800) : ((int)host.PixelSize.X, (int)host.PixelSize.Y);
        var now = (host?.Now ?? installedAt) + after;
        var started = new HeadlessHost(width, height, userFolder: folder);
        host = started;
        Starts++;
        started.SetNow(now);
        started.Device.Options = Options;
        started.Device.InstalledAt = installedAt.DateTime;
        if (Options.Language != "") started.Device.Language = Options.Language;
        started.Stage.Random = new(Seed + Starts);
        // The owner reads the complaints, so none is left for the host to throw.
        started.Expect("");
        started.Stage.Log.Written += entry =>
        {
            if (entry.Level != LogLevel.Info && host == started) Complaints.Enqueue(entry);
        };
        started.Do(() => CorvaneApp.Create(started.Stage, new PluginAnalytics(), HasTournaments ? new TournamentsServerLink() : null).Begin());
        started.Until(() => started.Stage.Scenes.Names.Contains(started.Stage.Scenes.Active.Name));
    }
}
