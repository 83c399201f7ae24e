using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Makes pictures of bytes that came from a server.</summary>
public static partial class DownloadedPicture
{
    const int LongestDrawing = 4 * 1024 * 1024, DeepestNesting = 100, MostParts = 100_000;

    /// <summary>Reads SVG text, a PNG or a JPEG. Returns null for anything else, and for a drawing that refers to a file or an address, has more than plain rules in a style sheet, or is too deep or too large.</summary>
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
                if (reader.Depth > DeepestNesting || reader.NodeType == XmlNodeType.ProcessingInstruction || LeadsOut(reader)) return false;
                while (reader.MoveToNextAttribute())
                    if (LeadsOut(reader))
                        return false;
            }
            while (reader.Read());
            return true;
        }
        catch (XmlException)
        {
            return false;
        }

        static bool LeadsOut(XmlReader node) => node.LocalName == "href" ? !node.Value.StartsWith('#') : OutsideReference().IsMatch(node.Value);
    }

    /// <summary>
    /// Whether the drawing, with all that it refers to, is neither too deep nor too large.
    /// The SVG library draws by recursion: it would overflow the stack, which ends the program, or take for ever where references double at each step.
    /// </summary>
    static bool IsDrawable(XElement drawing)
    {
        const int nestingOfReference = 10;
        var attributes = drawing.DescendantsAndSelf().Attributes().ToList();
        var named = attributes.Where(a => a.Name.LocalName == "id").ToLookup(a => Reference().Match("#" + a.Value).Value, a => a.Parent!);
        // Inkscape labels an element with its own name.
        var references = attributes.Where(a => a.Value.Contains('#') && a.Name.LocalName != "label").ToLookup(a => a.Parent!, a => Reference().Matches(a.Value));
        var count = 0;
        return !attributes.Exists(GivesName) && Fits(drawing, 0);

        bool Fits(XElement part, int depth)
        {
            if (depth > DeepestNesting || ++count > MostParts || part.Name.LocalName == "style" && !IsPlain(part.Value)) return false;
            // Each step of a filter works on the one before.
            var step = part.Name.LocalName == "filter" ? 1 : 0;
            return part.Elements().Index().All(inner => Fits(inner.Item, depth + 1 + inner.Index * step))
                && references[part].SelectMany(found => found).All(name => ++count <= MostParts && !name.Value.Contains('%')
                    && named[name.Value].All(target => Fits(target, depth + nestingOfReference)));
        }

        // The rules of a style sheet may refer to gradients, which contain no parts that are drawn.
        bool IsPlain(string rules) => PlainRules().IsMatch(rules)
            && Reference().Matches(rules).All(name => !name.Value.Contains('%') && named[name.Value].All(target => target.Name.LocalName.EndsWith("Gradient")));

        // A style or an animation can name an element as well.
        static bool GivesName(XAttribute a) => a.Name.LocalName switch
        {
            "style" => NameInStyle().IsMatch(a.Value),
            "attributeName" => a.Value.Trim() == "id",
            _ => false,
        };
    }

    /// <summary>In a style: an import, or a url() that is no reference to an element of the same drawing.</summary>
    [GeneratedRegex("""@import|url\((?!\s*['"]?#)""", RegexOptions.IgnoreCase)]
    private static partial Regex OutsideReference();

    /// <summary>The name of an element of the same drawing, or a colour.</summary>
    [GeneratedRegex("""#[^\s'")]+""")]
    private static partial Regex Reference();

    /// <summary>Rules for classes, names and kinds of elements, with nothing but colours, numbers and the like.</summary>
    [GeneratedRegex("""^(\s*[.#]?[\w-]+(\s*,\s*[.#]?[\w-]+)*\s*\{((?!\bid\b|href)[^{}\\])*\})*\s*$""", RegexOptions.IgnoreCase)]
    private static partial Regex PlainRules();

    [GeneratedRegex("""\bid\s*(:|/\*)""", RegexOptions.IgnoreCase)]
    private static partial Regex NameInStyle();
}
