using Corvane.Core;

namespace Corvane.Workshop.Packs;

/// <summary>Packs the files of a folder into one container.</summary>
static class PackCommand
{
    public static int Run(string folder, string file)
    {
        if (!Directory.Exists(folder))
        {
            Console.Error.WriteLine($"There is no folder {folder}.");
            return 1;
        }
        var packed = QZRPackageWriter.PackFolder(folder);
        File.WriteAllBytes(file, packed);
        Console.WriteLine($"{file}: {Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Length} files, {packed.Length:N0} bytes");
        return 0;
    }
}
