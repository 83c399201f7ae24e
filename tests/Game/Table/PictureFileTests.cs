/*
 * Parses the picture files and the pictures made from them, and checks that ids are unique and
 * that references within a picture find their part. Cards are built by FacePicture for each rank
 * and suit, while the files themselves are read as they lie in the folder. Backgrounds are checked
 * for the size they are given.
 */
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Corvane.Game.Table;

namespace Corvane.Tests;

/// <summary>The picture files are edited by hand: a part that is renamed or forgotten would leave a gap on some card only.</summary>
public partial class PictureFileTests
{
    static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "assets", "pictures");

    [Fact]
    public void Every_card_of_every_face_finds_all_its_parts()
    {
        var faces = Directory.GetFiles(Path.Combine(Folder, "faces"));
        // A missing file would otherwise just shorten the loop. Seven faces with 13 ranks and 4
        // suits make 364 cards.
        Assert.Equal(7, faces.Length);
        foreach (var face in faces)
            foreach (var rank in "A 2 3 4 5 6 7 8 9 10 J Q K".Split(' '))
                foreach (var suit in "SHDC")
                    AssertWhole(FacePicture.Of(File.ReadAllText(face), rank, suit), $"{Path.GetFileName(face)} {rank}{suit}");
    }

    [Fact]
    public void Every_picture_finds_all_its_parts()
    {
        foreach (var file in Directory.GetFiles(Folder, "*.svg", SearchOption.AllDirectories))
            AssertWhole(File.ReadAllText(file), file);
    }

    [Fact]
    public void Every_background_takes_the_size_it_is_asked_for()
    {
        foreach (var file in Directory.GetFiles(Path.Combine(Folder, "backgrounds")))
        {
            var root = XDocument.Parse(BackgroundPicture.Of(File.ReadAllText(file), 375, 667)).Root!;
            // The asked size replaces width and height, and no viewBox may remain.
            Assert.Equal(("375", "667", null), (root.Attribute("width")?.Value, root.Attribute("height")?.Value, root.Attribute("viewBox")?.Value));
        }
    }

    static void AssertWhole(string svg, string name)
    {
        var parts = XDocument.Parse(svg).Descendants().Select(part => part.Attribute("id")?.Value).OfType<string>().ToList();
        Assert.True(parts.Count == parts.Distinct().Count(), $"{name} names two parts alike.");
        foreach (Match reference in Reference().Matches(svg))
            Assert.True(parts.Contains(reference.Groups[1].Value), $"{name} has no \"{reference.Groups[1].Value}\".");
    }

    /// <summary>
    /// Finds references such as href="#leaf" and url(#leaf) and captures "leaf"; links that don't
    /// begin with # are passed over.
    /// </summary>
    [GeneratedRegex("""(?:href="|url\()#([^")]+)""")]
    private static partial Regex Reference();
}
