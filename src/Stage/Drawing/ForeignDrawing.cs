using System.Text.RegularExpressions;
using System.Xml.Linq;
using Svg;
using Svg.Model;
using Svg.Model.Services;

namespace Corvane.Stages;

/// <summary>
/// Reads and paints SVG text that others wrote. The SVG library works by recursion, and when the stack overflows, the program ends:
/// so this is done on threads whose stack is deep enough for any text that a download may hold.
/// </summary>
static partial class ForeignDrawing
{
    /// <summary>Only addresses are reserved: a thread takes as much memory as it fills.</summary>
    const int DeepStack = 1 << 30;

    /// <summary>In characters, with each part written out wherever another refers to it.</summary>
    const int LongestDrawing = 10_000_000;

    static readonly string[] Paints = ["clipPath", "filter", "marker", "mask", "pattern"];

    public static Art.Drawing Read(string text) => Deepen(OnDeepStack(() => Picture.ReadSvg(text, Parse)));

    static Art.Drawing Deepen(Art.Drawing drawing) => drawing with
    {
        Paint = canvas => OnDeepStack(() =>
        {
            drawing.Paint(canvas);
            return canvas;
        }),
        Refit = drawing.Refit is { } refit ? size => Deepen(OnDeepStack(() => refit(size))) : null,
    };

    static T OnDeepStack<T>(Func<T> work)
    {
        var task = new Task<T>(work);
        new Thread(task.RunSynchronously, DeepStack) { IsBackground = true }.Start();
        return task.GetAwaiter().GetResult();
    }

    static SvgDocument? Parse(string text)
    {
        var inside = new SvgDocumentLoadOptions { ExternalResources = SvgExternalResourcePolicy.SameDocumentAndDataOnly };
        var document = SvgService.FromSvg(text, new SvgParameters(null, null, null, inside));
        return document == null || IsDrawable(document) ? document : throw new InvalidDataException("It is too large with all that its parts refer to.");
    }

    /// <summary>Whether the drawing stays short enough when all references are followed: where they double at each step, it would take all memory.</summary>
    static bool IsDrawable(SvgDocument document)
    {
        // The library writes into each part what a style sheet says of it.
        var drawing = new XDocument();
        using (var writer = drawing.CreateWriter()) document.Write(writer);
        var named = drawing.Descendants().Attributes("id").ToLookup(id => Name().Match("#" + Uri.UnescapeDataString(id.Value)).Value, id => id.Parent!);
        var links = drawing.Descendants().Attributes().Where(a => a.Value.Contains('#')).ToLookup(a => a.Parent!);
        var open = new HashSet<(XElement, XElement?)>();
        var length = 0L;
        return Fits(drawing.Root!, null, []);

        IEnumerable<XElement> Linked(XElement part, bool isCopied) => links[part].Where(a => a.Name.LocalName == "href" == isCopied)
            .SelectMany(a => Name().Matches(Uri.UnescapeDataString(a.Value))).SelectMany(name => named[name.Value]).TakeWhile(_ => ++length <= LongestDrawing);

        // What a group or a copy is painted with is painted anew for each part in it.
        bool Fits(XElement part, XElement? paint, XElement[] inherited)
        {
            const int leastLength = 100;
            // Each step of a filter works on all that are before it.
            var steps = part.Name.LocalName == "filter" ? part.Elements().Count() : 1L;
            length += leastLength * steps * steps + part.Attributes().Sum(a => a.Value.Length) + part.Nodes().OfType<XText>().Sum(t => t.Value.Length);
            if (length > LongestDrawing) return false;
            // The library leaves out what would contain itself.
            if (!open.Add((part, paint))) return true;
            // A colour may have the name of a part that is no paint.
            XElement[] paints = [.. inherited, .. Linked(part, isCopied: false).Where(target => Paints.Contains(target.Name.LocalName))];
            var fits = paints.All(next => Fits(next, next, [])) && part.Elements().Concat(Linked(part, isCopied: true)).All(inner => Fits(inner, paint, paints));
            open.Remove((part, paint));
            return fits;
        }
    }

    /// <summary>A reference by name, up to a character that is quoted or escaped in one place and not in another.</summary>
    [GeneratedRegex("""#[\w.:-]*""")]
    private static partial Regex Name();
}
