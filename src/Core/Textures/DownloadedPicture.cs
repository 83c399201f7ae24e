using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Makes pictures of bytes that came from a server.</summary>
public static partial class DownloadedPicture
{
    const int LongestDrawing = 4 * 1024 * 1024, DeepestNesting = 100;

    /// <summary>Reads SVG text, a PNG or a JPEG. Returns null for anything else, and for a drawing that refers to a file or an address, or is too deep or too long.</summary>
    public static Picture? Read(byte[] bytes, string name = "", float pixelsPerUnit = 1)
    {
        if (bytes is [0x89 or 0xFF, ..]) return Sprites.ToSprite(bytes, isPvr: false, pixelsPerUnit, name);
        var text = Payload.Text(bytes);
        return text.Length <= LongestDrawing && IsSelfContainedSvg(text) && HasShortStyles(XElement.Parse(text)) ? Picture.FromForeignSvg(text, name) : null;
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
            node.LocalName == "href" ? !node.Value.StartsWith('#') : OutsideReference().IsMatch(node.Value);
    }

    /// <summary>
    /// Whether no selector or value is longer than people write them. The time and memory that the SVG library takes for one grow
    /// with the square of its length, and double with each pseudo-class.
    /// </summary>
    static bool HasShortStyles(XElement drawing)
    {
        const int longestTerm = 10_000, mostColons = 12;
        var styles = drawing.DescendantsAndSelf().Select(part => part.Name.LocalName == "style" ? part.Value : (string?)part.Attribute("style") ?? "");
        return styles.SelectMany(style => style.Split(';', '{', '}')).All(term => term.Length <= longestTerm && term.Count(c => c == ':') <= mostColons);
    }

    /// <summary>In a style: an import, or a url() that is no reference to an element of the same drawing.</summary>
    [GeneratedRegex("""@import|url\((?!\s*['"]?#)""", RegexOptions.IgnoreCase)]
    private static partial Regex OutsideReference();
}
