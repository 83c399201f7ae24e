using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Makes pictures of bytes that came from a server.</summary>
public static partial class DownloadedPicture
{
    const int LongestDrawing = 4 * 1024 * 1024, DeepestNesting = 100, MostParts = 100_000;

    /// <summary>Reads SVG text, a PNG or a JPEG. Returns null for anything else, and for a drawing that refers to a file or an address, or is too deep or too large.</summary>
    public static Picture? Read(byte[] bytes, string name = "", float pixelsPerUnit = 1)
    {
        if (bytes is [0x89 or 0xFF, ..]) return Sprites.ToSprite(bytes, isPvr: false, pixelsPerUnit, name);
        var text = Payload.Text(bytes);
        return text.Length <= LongestDrawing && IsSelfContainedSvg(text) && IsDrawable(XElement.Parse(text)) ? Picture.FromSvg(text, name) : null;
    }

    static bool IsSelfContainedSvg(string text)
    {
        try
        {
            using var reader = XmlReader.Create(new StringReader(text));
            if (!reader.IsStartElement("svg", "http://www.w3.org/2000/svg")) return false;
            do
            {
                if (reader.Depth > DeepestNesting || reader.NodeType == XmlNodeType.ProcessingInstruction || IsRefused(reader)) return false;
                while (reader.MoveToNextAttribute())
                    if (IsRefused(reader))
                        return false;
            }
            while (reader.Read());
            return true;
        }
        catch (XmlException)
        {
            return false;
        }

        static bool IsRefused(XmlReader node) =>
            node.LocalName == "href" ? !node.Value.StartsWith('#') : OutsideReference().IsMatch(node.Value) || DeepFunction().IsMatch(node.Value);
    }

    /// <summary>
    /// Whether the drawing is neither too deep nor too large, with all that its parts refer to. The SVG library draws by recursion,
    /// and when the stack overflows, the program ends.
    /// </summary>
    static bool IsDrawable(XElement drawing)
    {
        // The library takes more of the stack for a reference than for a group.
        const int nestingOfReference = 10;
        var attributes = drawing.DescendantsAndSelf().Attributes().ToList();
        var named = attributes.Where(a => a.Name.LocalName == "id").ToLookup(a => "#" + a.Value, a => a.Parent!);
        // Inkscape labels an element with its own name.
        var references = attributes.Where(a => a.Value.Contains('#') && a.Name.LocalName != "label").ToLookup(a => a.Parent!, a => Reference().Matches(a.Value));
        var count = 0;
        return Fits(drawing, 0);

        bool Fits(XElement part, int depth) => depth <= DeepestNesting && ++count <= MostParts
            && part.Elements().All(inner => Fits(inner, depth + 1))
            && references[part].SelectMany(names => names).SelectMany(name => named[name.Value]).All(target => Fits(target, depth + nestingOfReference));
    }

    /// <summary>In a style: an import, or a url() that is no reference to an element of the same drawing.</summary>
    [GeneratedRegex("""@import|url\((?!\s*['"]?#)""", RegexOptions.IgnoreCase)]
    private static partial Regex OutsideReference();

    /// <summary>Functions within functions, as many as no style has.</summary>
    [GeneratedRegex("""(\([^()]*){50}""")]
    private static partial Regex DeepFunction();

    /// <summary>The name of an element of the same drawing, or a colour.</summary>
    [GeneratedRegex("""#[^\s'")]+""")]
    private static partial Regex Reference();
}
