using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Corvane.Stages;

/// <summary>A picture that graphics show at any size. One path gives one picture, which all stages share.</summary>
public sealed class Picture : ILiving
{
    static readonly string[] Kinds = ["", ".svg", ".png", ".jpg"];

    // Weak references to all loaded pictures, and strong ones to those that stay cached.
    static readonly ConcurrentDictionary<string, WeakReference<Picture>> Known = [];
    static readonly ConcurrentDictionary<string, Picture> Kept = [];

    readonly Lazy<SKSize> size;
    Picture? grey;

    Picture(Art art, Func<SKSize>? measure = null)
    {
        Art = art;
        size = new(measure ?? (() => art.Content.Size));
    }

    /// <summary>The name of its file, without folder and ending.</summary>
    public string Name => Path.GetFileNameWithoutExtension(Art.Name);

    /// <summary>Its own size in pixels; for a drawing, in the units of its file.</summary>
    public Vector2 Size => new(size.Value.Width, size.Value.Height);

    /// <summary>How many of its pixels make one unit of an object that takes its natural size.</summary>
    public float PixelsPerUnit { get; init; } = 1;

    /// <summary>The point that an object takes over as its pivot with the natural size.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>How many painted pixels it keeps ready, in all sizes together.</summary>
    public long KeptPixels => Art.KeptPixels;

    /// <summary>Whether it has been painted ahead, so that it can be shown at once.</summary>
    public bool IsPaintedAhead => Art.HasStandIn;

    /// <summary>True when it has been freed.</summary>
    public bool IsGone { get; private set; }

    /// <summary>The same picture without colours.</summary>
    public Picture Grey => grey ??= new(new(Art.Name, DrawGrey), () => size.Value) { PixelsPerUnit = PixelsPerUnit, Pivot = Pivot };

    internal Art Art { get; }

    public static implicit operator Picture(string path) => Load(path);

    /// <summary>The picture at a path below the shipped folder, like "pictures/icons/menu.svg"; the ending may be left out. A missing one is drawn as a crossed-out frame.</summary>
    public static Picture Load(string path) =>
        Find(path) ?? new(new(path, () => throw new FileNotFoundException("There is no such picture.")));

    /// <summary>The picture at a path below the shipped folder, or null when there is none.</summary>
    public static Picture? Find(string path)
    {
        if (Kept.TryGetValue(path, out var kept)) return kept;
        if (Known.TryGetValue(path, out var known) && known.TryGetTarget(out var used) && !used.IsGone) return Kept.GetOrAdd(path, used);
        foreach (var kind in Kinds)
        {
            var file = Path.Combine(Host.ShippedFolder, path + kind);
            if (!File.Exists(file)) continue;
            var opened = Kept.GetOrAdd(path, _ => Open(file, path));
            Known[path] = new(opened);
            return opened;
        }
        return null;
    }

    /// <summary>All pictures in a folder below the shipped one, by name: the same that <see cref="Load"/> returns for their paths without endings.</summary>
    public static List<Picture> LoadAll(string folder)
    {
        var full = Path.Combine(Host.ShippedFolder, folder);
        if (!Directory.Exists(full)) return [];
        return [.. Directory.EnumerateFiles(full).Where(f => Kinds.Contains(Path.GetExtension(f))).Order(StringComparer.Ordinal)
            .Select(f => Load($"{folder}/{Path.GetFileNameWithoutExtension(f)}"))];
    }

    /// <summary>Reads a PNG or JPEG; null when the bytes are no picture.</summary>
    public static Picture? FromBytes(byte[] encoded, float pixelsPerUnit = 1, string name = "")
    {
        using var data = SKData.CreateCopy(encoded);
        var image = SKImage.FromEncodedData(data);
        return image == null ? null : From(image, pixelsPerUnit, name);
    }

    /// <summary>Takes pixels as they are: red, green, blue and alpha, the upper left one first.</summary>
    public static Picture FromPixels(ReadOnlySpan<byte> pixels, int width, int height, float pixelsPerUnit = 1, string name = "")
    {
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        if (width <= 0 || height <= 0 || pixels.Length != info.BytesSize64) throw new ArgumentException($"{pixels.Length} bytes are no picture of {width} by {height} pixels.");
        // Premultiplied, or the colour of unseen pixels would darken the edges when the picture is shown smaller.
        using var given = SKImage.FromPixelCopy(info, pixels);
        using var premultiplied = new SKBitmap(info.WithAlphaType(SKAlphaType.Premul));
        given.ReadPixels(premultiplied.Info, premultiplied.GetPixels());
        return From(SKImage.FromBitmap(premultiplied), pixelsPerUnit, name);
    }

    /// <summary>Takes a drawing as SVG text.</summary>
    public static Picture FromSvg(string text, string name = "") =>
        new(new(name, () => ReadSvg(text)), () => MeasureSvg(() => new StringReader(text)));

    /// <summary>Releases the pictures that are no longer referenced.</summary>
    public static void ReleaseUnused() => Kept.Clear();

    /// <summary>Paints the picture now, about so many pixels wide. Graphics stretch that while they paint their own size, so no frame waits for it.</summary>
    public void PaintAhead(float width)
    {
        const float longestSide = 4096;
        var scale = Math.Min(width / Size.X, longestSide / Math.Max(Size.X, Size.Y));
        Art.PaintAhead(new(Pixels(Size.X), Pixels(Size.Y)), SKColors.White);

        int Pixels(float length) => Math.Max(1, (int)MathF.Round(length * scale));
    }

    /// <summary>Has a worker thread paint it ahead, at the natural size that it has on a canvas.</summary>
    public void PaintAhead(Canvas canvas)
    {
        if (IsPaintedAhead || !canvas.Stage.Host.PaintsFrames) return;
        var width = Size.X * canvas.PixelsPerUnit / PixelsPerUnit;
        Task.Run(() => PaintAhead(width));
    }

    /// <summary>Frees the picture; graphics no longer show it.</summary>
    public void Free()
    {
        IsGone = true;
        Kept.TryRemove(new(Art.Name, this));
    }

    public override string ToString() => Art.Name;

    /// <summary>Warms up the SVG parser while the window opens: the first drawing takes a hundred times as long as later ones.</summary>
    internal static void Prepare() => ReadSvg("""
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8">
          <defs><linearGradient id="a"><stop offset=".5" stop-color="#FFF"/></linearGradient><path id="b" d="M0 0H8V8Z"/></defs>
          <g fill="url(#a)"><use href="#b" transform="scale(.5)"/></g>
        </svg>
        """);

    /// <summary>An image that can be shown at once, as it is.</summary>
    internal static Picture Painted(SKImage image)
    {
        var picture = From(image, 1, "");
        picture.Art.Keep(image);
        return picture;
    }

    Art.Drawing DrawGrey()
    {
        var drawing = Art.Content;
        return new(drawing.Size, canvas =>
        {
            using var filter = SKColorFilter.CreateColorMatrix(
            [
                0.21f, 0.72f, 0.07f, 0, 0,
                0.21f, 0.72f, 0.07f, 0, 0,
                0.21f, 0.72f, 0.07f, 0, 0,
                0, 0, 0, 1, 0,
            ]);
            using var paint = new SKPaint { ColorFilter = filter };
            canvas.SaveLayer(paint);
            drawing.Paint(canvas);
            canvas.Restore();
        });
    }

    static Picture From(SKImage image, float pixelsPerUnit, string name) =>
        new(new(name, () => FromImage(image))) { PixelsPerUnit = pixelsPerUnit };

    static Picture Open(string file, string path) => Path.GetExtension(file) == ".svg"
        ? new(new(path, () => ReadSvg(File.ReadAllText(file))), () => MeasureSvg(() => File.OpenText(file)))
        : new(new(path, () => FromImage(SKImage.FromEncodedData(file) ?? throw new InvalidDataException($"\"{path}\" is no picture."))));

    static Art.Drawing ReadSvg(string text)
    {
        var picture = new SKSvg().FromSvg(text) ?? throw new InvalidDataException("This is no SVG.");
        var bounds = picture.CullRect;
        return new(bounds.Size, canvas => canvas.DrawPicture(picture, -bounds.Left, -bounds.Top))
        {
            // Without a box of its own a drawing has no fixed proportions: it is laid out again for each size.
            Refit = text.Contains("viewBox", StringComparison.Ordinal) ? null : size =>
            {
                var root = XElement.Parse(text);
                root.SetAttributeValue("width", size.Width);
                root.SetAttributeValue("height", size.Height);
                return ReadSvg(root.ToString()) with { Refit = null };
            },
        };
    }

    static Art.Drawing FromImage(SKImage image) => new(new(image.Width, image.Height), canvas =>
        canvas.DrawImage(image, 0, 0, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)));

    /// <summary>Reads only the first element: the size is asked for long before the drawing is needed.</summary>
    static SKSize MeasureSvg(Func<TextReader> open)
    {
        try
        {
            using var reader = XmlReader.Create(open(), new() { DtdProcessing = DtdProcessing.Ignore, XmlResolver = null, CloseInput = true });
            reader.MoveToContent();
            var box = (reader.GetAttribute("viewBox") ?? "").Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
            var width = reader.GetAttribute("width") ?? box[2];
            var height = reader.GetAttribute("height") ?? box[3];
            return new(Number(width), Number(height));
        }
        catch (Exception error) when (error is XmlException or FormatException or IndexOutOfRangeException or IOException)
        {
            return new(64, 64);
        }

        static float Number(string text) => float.Parse(text.Replace("px", ""), CultureInfo.InvariantCulture);
    }
}
