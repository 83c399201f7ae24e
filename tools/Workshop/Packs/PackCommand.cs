using Corvane.Core;

namespace Corvane.Workshop.Packs;

/// <summary>Packs the files of a folder into one container.</summary>
static class PackCommand
{
    public static int Run(string folder, string file)
    {
        if (!Directory.Exists(folder)) return Fail($"There is no folder {folder}.");
        var packed = QZRPackageWriter.PackFolder(folder);
        File.WriteAllBytes(file, packed);
        Console.WriteLine($"{file}: {Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Length} files, {packed.Length:N0} bytes");
        return 0;
    }

    /// <summary>Leaves the packing to an outside tool in a folder of its own.</summary>
    public static int RunTool(string folder, string outputFolder, string toolFolder) =>
        new QZRDataPacker(new EngineJsonProvider()).PackData(toolFolder, folder, outputFolder, out var message) ? 0 : Fail(message);

    static int Fail(string message)
    {
        Console.Error.WriteLine(message);
        return 1;
    }
}
