using System.Text.Json.Nodes;
using Corvane.Core;
using Corvane.LocalServer;

namespace Corvane.Workshop.Packs;

/// <summary>Makes the containers in which the local server hands out the pictures of cups, medals and trophies.</summary>
static class AwardsCommand
{
    /// <summary>A cell of the cabinet is 146 pixels wide in a window of 1920 by 1080; a tournament shows its medal larger.</summary>
    const int CellPixels = 296, MedalPixels = 512;

    static readonly string[] Medals = ["gold", "silver", "bronze", "copper"];

    public static int Run()
    {
        for (var month = 1; month <= 12; month++) Write($"assets/content/dc_award_{month}", CellPixels, ("texture", $"assets/pictures/cups/{month}.svg"));
        foreach (var medal in Medals) Write($"assets/content/tournament_medal_{medal}", MedalPixels, ("texture", $"assets/pictures/medals/{medal}.svg"));
        foreach (var (index, look) in new EventProgramme("assets").Looks.Index())
            Write($"assets/awards/{AwardsService.FileOf(index)}", CellPixels, [.. TrophiesOf(look.Name)]);
        return 0;
    }

    /// <summary>Returns the pictures that a look's own screens show for its awards.</summary>
    static IEnumerable<(string Entry, string Picture)> TrophiesOf(string look)
    {
        var folder = $"assets/events/{look}/resources";
        var awards = JsonNode.Parse(File.ReadAllText($"{folder}/LiveOpsBundleData.json"))!["_qualityAwards"]!.AsArray();
        foreach (var award in awards)
        {
            var sprite = (string)award!["Sprite"]!;
            var home = sprite.StartsWith("pictures/", StringComparison.Ordinal) ? "assets" : folder;
            yield return (AwardsService.EntryOf((int)award["Quality"]!), $"{home}/{sprite}.svg");
        }
    }

    static void Write(string file, int pixels, params (string Entry, string Picture)[] entries)
    {
        var container = QZRPackageWriter.Pack(entries.Select(entry => (entry.Entry, Encode(entry.Picture, pixels))));
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, container);
        Console.WriteLine($"{file}: {container.Length:N0} bytes");
    }

    static byte[] Encode(string picture, int longSide)
    {
        using var pixels = TextureCommand.Read(picture, longSide) ?? throw new InvalidDataException($"{picture} is no picture.");
        return PVRTextureWriter.Write(pixels.GetPixelSpan(), pixels.Width, pixels.Height);
    }
}
