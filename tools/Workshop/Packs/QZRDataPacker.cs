using System.Diagnostics;
using Corvane.Core;

namespace Corvane.Workshop.Packs;

/// <summary>Has a folder packed by an outside tool, "qzrpacker", which reads what to pack from a file that this writes.</summary>
public sealed class QZRDataPacker(IJsonProvider jsonProvider)
{
    /// <summary>Packs a folder; otherwise the message says what went wrong.</summary>
    /// <param name="packerPath">The folder with the tool.</param>
    /// <param name="dataPath">The folder to pack.</param>
    /// <param name="outputPath">The folder for the container.</param>
    /// <param name="message">Empty after a success.</param>
    public bool PackData(string packerPath, string dataPath, string outputPath, out string message)
    {
        if (!Directory.Exists(dataPath))
        {
            message = "Wrong QzrData Directory";
            return false;
        }

        var list = Describe(new(Path.TrimEndingDirectorySeparator(dataPath)));
        message = !Directory.Exists(packerPath) ? "Wrong QzrPacker Directory"
            : FindTool(packerPath) is not { } tool ? "Can't Find QzrPacker"
            : string.IsNullOrEmpty(outputPath) ? "Output directory was not selected"
            : Run(tool, ["-i", dataPath, "-o", outputPath, "-c", list]);
        return message == "";
    }

    static string? FindTool(string folder) =>
        Directory.GetFiles(folder).FirstOrDefault(file => Path.GetFileNameWithoutExtension(file) == "qzrpacker");

    static string Run(string tool, string[] arguments)
    {
        using var process = Process.Start(new ProcessStartInfo(tool, arguments) { RedirectStandardOutput = true })!;
        var output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return process.ExitCode == 0 ? "" : output == "" ? $"QzrPacker ended with {process.ExitCode}" : output;
    }

    /// <summary>Writes the list of what the folder holds into it, and returns that file's path.</summary>
    string Describe(DirectoryInfo folder)
    {
        var list = Path.Join(folder.FullName, folder.Name.ToLowerInvariant() + "-content.json");
        var content = new QzrContentData { package_name = folder.Name };
        Add(folder);
        File.WriteAllText(list, jsonProvider.ToJson(content));
        return list;

        void Add(DirectoryInfo at)
        {
            var files = at.GetFiles().Where(file => file.FullName != list).ToList();
            foreach (var file in files.Where(file => Path.GetFileNameWithoutExtension(file.Name) != ""))
            {
                var path = Relative(file);
                content.resources.Add(new() { path = "/" + path, name = file.Extension == "" ? path : path.Replace(file.Extension, "") });
            }
            content.categories.Add(new() { category = at.FullName == folder.FullName ? "" : Relative(at), count = files.Count });
            foreach (var inner in at.GetDirectories()) Add(inner);
        }

        string Relative(FileSystemInfo found) => Path.GetRelativePath(folder.FullName, found.FullName).Replace('\\', '/');
    }

    sealed class QzrContentData
    {
        public string package_name = "";
        public bool compress = true;
        public List<QzrContentCategory> categories = [];
        public List<QzrContentResource> resources = [];
    }

    sealed class QzrContentCategory
    {
        public string category = "";
        public int count;
    }

    sealed class QzrContentResource
    {
        public string name = "";
        public string path = "";
    }
}
