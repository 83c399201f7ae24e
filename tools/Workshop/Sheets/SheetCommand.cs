/*
 * Turns templates and windows into PNG files, one for each name and size, with the languages side
 * by side. Run sorts the arguments, picks the sheets and calls Print for each; Print has Take
 * render every language on a headless host of its own and joins the pictures. Templates are
 * wrapped by On, which supplies the localization, theme, camera and canvas that a window's own
 * action has to bring itself. Log entries go to the error output and the paths of the files to the
 * standard output.
 */
using System.Globalization;
using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;
using SkiaSharp;

namespace Corvane.Workshop.Sheets;

/// <summary>Renders every window and template to PNG for visual review: one sheet for each size, with all languages.</summary>
static class SheetCommand
{
    /// <summary>Templates that are no windows, built under the object they are given.</summary>
    static readonly (string Name, Action<SceneObject> Build)[] Templates =
    [
        ("graphics", GraphicsSheet.Build),
        ("controls", ControlsSheet.Build),
    ];

    /// <summary>Takes a folder, then in any order sizes like 390x844, languages like "de", and names; without them, all.</summary>
    public static int Run(string[] wishes)
    {
        var folder = wishes.FirstOrDefault() ?? "out";
        var languages = ResourcesLoader.LoadAsset<LocalizationRichTextFiles>("Configs/LocalizationRichTextFiles")!.FilesList.Select(f => f.LanguageCode).ToArray();
        // A wish that starts with a digit is a size, a known code is a language, and the rest are
        // names: "out 390x844 de graphics" gives one of each. An unknown language therefore counts
        // as a name, and matches no sheet. A wish must not be empty, as its first character is
        // read.
        var asked = wishes.Skip(1).ToLookup(wish => char.IsDigit(wish[0]) ? "size" : languages.Contains(wish) ? "language" : "name");
        var templates = Templates.Select(t => (t.Name, Build: On(t.Build), Sizes: (string[])["1600x1000"], Languages: (string[])["en"]));
        var windows = WindowSheets.All.Select(w => (w.Name, Build: w.Open, Sizes: (string[])["375x667", "667x375", "768x1024", "1024x768"], Languages: languages));
        // Sizes that were asked for replace the defaults of templates and windows alike. A key
        // that is missing from the lookup gives an empty sequence, so no null check is needed.
        var sheets =
            from template in templates.Concat(windows)
            where !asked["name"].Any() || asked["name"].Contains(template.Name)
            from size in asked["size"].Any() ? asked["size"] : template.Sizes
            select (template, size);
        Directory.CreateDirectory(folder);
        foreach (var (template, size) in sheets)
        {
            var path = Path.Combine(folder, $"{template.Name}-{size}.png");
            Print(template.Build, ParseSize(size), asked["language"].Any() ? [.. asked["language"]] : template.Languages, path);
            Console.WriteLine(path);
        }
        return 0;
    }

    static Action<Stage> On(Action<SceneObject> build) => stage =>
    {
        LocalizationController.Open();
        new ThemeManager().Init(new PrefsDataProvider(new LibraryJsonProvider()), ResourcesLoader.LoadAsset<ThemesCatalog>("Configs/ThemesCatalog")!);
        var camera = new SceneObject("Camera").Add(new Camera());
        build(new SceneObject("Sheet").Add(new Canvas { Camera = camera }).Object);
    };

    /// <summary>Puts the pictures of all languages side by side.</summary>
    static void Print(Action<Stage> build, (int Width, int Height) size, string[] languages, string path)
    {
        const int gap = 16;
        // Picks the columns that make the sheet roughly square. For 12 languages at 375x667, the
        // root of 12 * 667 / 375 is 4.6, so 5 columns and 3 rows, 1939 by 2033 pixels. For one
        // language the root is 1.3, rounded up to 2, and Min brings it back to 1. There must be at
        // least one language, or the next line divides by zero.
        var columns = Math.Min(languages.Length, (int)Math.Ceiling(Math.Sqrt(languages.Length * (double)size.Height / size.Width)));
        var rows = (languages.Length + columns - 1) / columns;
        // The gap lies between pictures, so the one after the last column and row is taken off.
        using var sheet = SKSurface.Create(new SKImageInfo(columns * (size.Width + gap) - gap, rows * (size.Height + gap) - gap));
        // The languages are rendered in parallel, but AsOrdered keeps them in the order of the
        // list, which decides their places. The drawing below is done one by one, on a single
        // canvas.
        var pictures = languages.AsParallel().AsOrdered().Select(language => Take(build, size, language)).ToArray();
        for (var i = 0; i < pictures.Length; i++)
        {
            sheet.Canvas.DrawImage(pictures[i], i % columns * (size.Width + gap), i / columns * (size.Height + gap), SKSamplingOptions.Default);
            pictures[i].Dispose();
        }
        using var image = sheet.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(path);
        data.SaveTo(file);
    }

    static SKImage Take(Action<Stage> build, (int Width, int Height) size, string language)
    {
        using var host = new HeadlessHost(size.Width, size.Height);
        // Added before the build, so that entries from the start are seen too. The language tells
        // apart the output of hosts that run at the same time.
        host.Stage.Log.Written += entry => Console.Error.WriteLine($"{language}: {entry}");
        const int narrowestTablet = 600;
        // The shorter side decides, so turning the device does not change its class: 667x375 is a
        // phone and 1024x768 a tablet. Like the language, this is set before the build, which may
        // read it.
        host.Device.Options = new() { DeviceClass = Math.Min(size.Width, size.Height) < narrowestTablet ? "phone" : "tablet" };
        host.Device.Language = language;
        host.Do(() => build(host.Stage));
        // Long enough for what slides or fades in, and for the cards to be dealt.
        host.Advance(4);
        // Drawn before the host is disposed at the end of the method. The caller has to dispose
        // the picture.
        return host.Picture();
    }

    /// <summary>
    /// "390x844" gives (390, 844). Text without exactly two parts, such as "390", fails with the
    /// message below, and a part that is no number fails in int.Parse.
    /// </summary>
    static (int Width, int Height) ParseSize(string text) =>
        text.Split('x') is [var width, var height]
            ? (int.Parse(width, CultureInfo.InvariantCulture), int.Parse(height, CultureInfo.InvariantCulture))
            : throw new FormatException($"\"{text}\" is no size like 390x844.");
}
