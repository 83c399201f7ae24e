using System.Text.RegularExpressions;
using System.Xml;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Makes pictures of bytes that came from a server.</summary>
public static partial class DownloadedPicture
{
    /// <summary>Reads SVG text, a PNG or a JPEG. Returns null for anything else, and for a drawing that refers to a file or an address.</summary>
    public static Picture? Read(byte[] bytes, string name = "", float pixelsPerUnit = 1)
    {
        if (bytes is [0x89 or 0xFF, ..]) return Sprites.ToSprite(bytes, isPvr: false, pixelsPerUnit, name);
        var text = Payload.Text(bytes);
        return IsSelfContainedSvg(text) ? Picture.FromSvg(text, name) : null;
    }

    static bool IsSelfContainedSvg(string text)
    {
        try
        {
            using var reader = XmlReader.Create(new StringReader(text));
            if (!reader.IsStartElement("svg", "http://www.w3.org/2000/svg")) return false;
            do
            {
                if (reader.NodeType == XmlNodeType.ProcessingInstruction || LeadsOut(reader)) return false;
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

    /// <summary>In a style: an import, or a url() that is no reference to an element of the same drawing.</summary>
    [GeneratedRegex("""@import|url\((?!\s*['"]?#)""", RegexOptions.IgnoreCase)]
    private static partial Regex OutsideReference();
}
