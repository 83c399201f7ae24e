using Corvane.Stages;

namespace Corvane.Tests;

/// <summary>An empty folder of a test's own, gone with it.</summary>
sealed class TempFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("corvane-").FullName;

    public string File(string name) => System.IO.Path.Join(Path, name);

    public void Dispose() => HeadlessHost.DeleteFolder(Path);
}
