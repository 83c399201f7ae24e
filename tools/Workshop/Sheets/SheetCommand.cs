using System.Globalization;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Workshop.Sheets;

/// <summary>Prints every template to PNG, so that people can judge how it looks.</summary>
static class SheetCommand
{
    /// <summary>A template to be looked at, built under the object it is given; add a line for each new one.</summary>
    static readonly (string Name, Action<SceneObject> Build)[] Templates =
    [
        ("graphics", GraphicsSheet.Build),
        ("controls", ControlsSheet.Build),
    ];

    /// <summary>Takes a folder, then in any order sizes like 390x844, languages like "de", and the names of templates; without them, all.</summary>
    public static int Run(string[] wishes)
    {
        var folder = wishes.FirstOrDefault() ?? "out";
        var asked = wishes.Skip(1).ToLookup(Kind);
        var sizes = asked["size"].DefaultIfEmpty("1600x1000").Select(ParseSize);
        var languages = asked["language"].DefaultIfEmpty("en");
        var templates = Templates.Where(t => !asked["name"].Any() || asked["name"].Contains(t.Name));
        Directory.CreateDirectory(folder);
        var sheets =
            from template in templates
            from size in sizes
            from language in languages
            select (template, size, language);
        Parallel.ForEach(sheets, sheet =>
        {
            var ((name, build), (width, height), language) = sheet;
            var path = Path.Combine(folder, $"{name}-{width}x{height}-{language}.png");
            Print(build, width, height, language, path);
            Console.WriteLine(path);
        });
        return 0;
    }

    static void Print(Action<SceneObject> build, int width, int height, string language, string path)
    {
        using var host = new HeadlessHost(width, height, stage =>
        {
            stage.Log.Written += entry => Console.Error.WriteLine(entry);
            LocalizationController.Open(language);
            var camera = new SceneObject("Camera").Add(new Camera());
            build(new SceneObject("Sheet").Add(new Canvas { Camera = camera }).Object);
        });
        // Long enough for what slides or fades in.
        host.Advance(2);
        host.SavePicture(path);
    }

    static string Kind(string wish) =>
        char.IsDigit(wish[0]) ? "size" :
        CultureInfo.GetCultures(CultureTypes.NeutralCultures).Any(c => c.Name == wish) ? "language" :
        "name";

    static (int Width, int Height) ParseSize(string text) =>
        text.Split('x') is [var width, var height] ? (int.Parse(width), int.Parse(height)) : throw new FormatException($"\"{text}\" is no size like 390x844.");
}
