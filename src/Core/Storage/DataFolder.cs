using Corvane.Stages;

namespace Corvane.Core;

/// <summary>A folder whose file names come from untrusted input: no name can escape it.</summary>
public sealed class DataFolder(string path)
{
    /// <summary>All paths share a fixed number of locks.</summary>
    static readonly Lock[] Locks = [.. Enumerable.Range(0, 64).Select(_ => new Lock())];

    readonly string root = System.IO.Path.TrimEndingDirectorySeparator(System.IO.Path.GetFullPath(path))
        + System.IO.Path.DirectorySeparatorChar;

    public string Path { get; } = path;

    /// <summary>The full path of a file; its name may hold sub-folders.</summary>
    /// <exception cref="ArgumentException">The name is empty or leads out of the folder.</exception>
    public string GetPath(string name)
    {
        ArgumentException.ThrowIfNullOrEmpty(name);
        var full = System.IO.Path.GetFullPath(System.IO.Path.Join(root, name));
        return full.StartsWith(root, StringComparison.Ordinal) && full.Length > root.Length
            ? full
            : throw new ArgumentException($"\"{name}\" leads out of {Path}.", nameof(name));
    }

    /// <summary>Whether a file name may hold this character on Linux, Windows and macOS alike.</summary>
    public static bool IsAllowedInName(char letter) => !char.IsControl(letter) && !@"/\:*?""<>|".Contains(letter);

    /// <summary>Whether this folder is another one, or lies in it.</summary>
    public bool IsWithin(string folder) => root.StartsWith(new DataFolder(folder).root, StringComparison.Ordinal);

    /// <summary>Deletes every file in the folder, sub-folders included.</summary>
    public void Clear()
    {
        if (!Directory.Exists(root)) return;
        foreach (var file in Directory.EnumerateFiles(root, "*", SearchOption.AllDirectories))
            Delete(file);
    }

    /// <summary>
    /// Returns the lock to hold while a file is open that another thread may replace or delete.
    /// Windows does neither to an open file, and opens none while it is being renamed.
    /// </summary>
    public static Lock LockOf(string path) =>
        Locks[(uint)System.IO.Path.GetFullPath(path).GetHashCode(StringComparison.OrdinalIgnoreCase) % Locks.Length];

    /// <summary>Reads a file that another thread may replace or delete.</summary>
    public static byte[] Read(string path)
    {
        lock (LockOf(path)) return File.ReadAllBytes(path);
    }

    /// <summary>Replaces a file atomically: a reader finds the old bytes or the new ones, even after a crash.</summary>
    public static void Replace(string path, ReadOnlySpan<byte> bytes)
    {
        var aside = path + ".new";
        try
        {
            using (var file = File.Create(aside))
            {
                file.Write(bytes);
                file.Flush(flushToDisk: true);
            }
            BusyFile.Outlast(() =>
            {
                lock (LockOf(path)) File.Move(aside, path, overwrite: true);
            });
        }
        catch
        {
            // On a full disk, the unfinished file would take the space that the player's own files need.
            Delete(aside);
            throw;
        }
    }

    /// <summary>Deletes a file if it is there; .NET's own call fails when even its folder is missing.</summary>
    public static void Delete(string path)
    {
        lock (LockOf(path))
        {
            if (File.Exists(path)) File.Delete(path);
        }
    }
}
