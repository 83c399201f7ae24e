/*
 * Lays out the SVG pictures under assets on sheets and saves these as PNG files in one folder.
 * Print makes one sheet after another and leaves the captions to TextSheet. The other methods size
 * a Sheet to hold their pictures, place these by column and row, save it and dispose it. Playing
 * cards go through Card, which adds the shadow. Paths are relative, so the program must start in
 * the folder that holds assets.
 */
using Corvane.Game.Engine;
using Corvane.Game.Table;
using SkiaSharp;

namespace Corvane.Workshop.Pictures;

/// <summary>Prints all pictures of the game on sheets: large, to judge the drawing, and at the size in play.</summary>
static class PictureSheets
{
    static readonly string[] Ranks = ["A", "2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K"];
    static readonly SKColor Felt = new(0x14, 0x5D, 0x4B), Paper = new(0xF3, 0xF5, 0xF3), Ink = new(0x1B, 0x22, 0x30);

    public static int Print(string folder)
    {
        Directory.CreateDirectory(folder);
        foreach (var (name, ace) in All("faces"))
            Face(ace, Path.Combine(folder, $"face-{name}.png"));
        Faces(Path.Combine(folder, "faces.png"));
        Backs(Path.Combine(folder, "backs.png"));
        Backgrounds(Path.Combine(folder, "backgrounds.png"));
        Icons(Path.Combine(folder, "icons.png"));
        // The empty name stands for assets/pictures itself, whose subfolders All doesn't search.
        Others(Path.Combine(folder, "others.png"), "", "table", "cups", "medals", "tutorial", "postcards", "map");
        // All starts from assets/pictures, so a look's folder is reached by going up one level.
        // Sorting keeps the order on the sheet independent of the file system.
        var looks = Directory.GetDirectories(Path.Combine("assets", "events")).Order().Select(look => $"../events/{Path.GetFileName(look)}/resources");
        Others(Path.Combine(folder, "events.png"), ["events", .. looks]);
        TextSheet.Print(Path.Combine(folder, "text.png"));
        return 0;
    }

    static string Read(string name) => File.ReadAllText(Path.Combine("assets", "pictures", name + ".svg"));

    /// <summary>The pictures of a folder with their names, 2 before 10.</summary>
    static (string Name, string Svg)[] All(string folder) =>
        [.. Directory.GetFiles(Path.Combine("assets", "pictures", folder), "*.svg")
            .Select(path => (Name: Path.GetFileNameWithoutExtension(path), Svg: File.ReadAllText(path)))
            .OrderBy(picture => picture.Name.Length * (char.IsDigit(picture.Name[0]) ? 1 : 0)).ThenBy(picture => picture.Name)];

    static void Face(string ace, string path)
    {
        // A column takes 132 pixels, a card of 120 and a gap of 12; a row takes 180, as the card
        // is 168 high.
        using var sheet = new Sheet(13 * 132 + 12, 4 * 180 + 12, Felt);
        for (var suit = 0; suit < 4; suit++)
            for (var rank = 0; rank < 13; rank++)
                Card(sheet, FacePicture.Of(ace, Ranks[rank], "SHCD"[suit]), 12 + rank * 132, 12 + suit * 180, 120);
        sheet.Save(path);
    }

    /// <summary>
    /// Gives each face one row in which the suit changes with the rank: S for the ace, H for 2, C
    /// for 3, D for 4, then S again. So a single row shows all four suits.
    /// </summary>
    static void Faces(string path)
    {
        var faces = All("faces");
        using var sheet = new Sheet(13 * 68 + 8, faces.Length * 92 + 8, Felt);
        for (var face = 0; face < faces.Length; face++)
            for (var rank = 0; rank < 13; rank++)
                Card(sheet, FacePicture.Of(faces[face].Svg, Ranks[rank], "SHCD"[rank % 4]), 8 + rank * 68, 8 + face * 92, 60);
        sheet.Save(path);
    }

    static void Backs(string path)
    {
        var backs = All("backs");
        // Adding 7 before dividing by 8 rounds the rows up: 9 backs need 16 / 8 = 2 rows.
        using var sheet = new Sheet(8 * 196 + 16, (backs.Length + 7) / 8 * 400 + 16, Felt);
        for (var i = 0; i < backs.Length; i++)
        {
            var (x, y) = (16 + i % 8 * 196, 16 + i / 8 * 400);
            Card(sheet, backs[i].Svg, x, y, 180);
            Card(sheet, backs[i].Svg, x + 60, y + 268, 60);
            sheet.Label(backs[i].Name, x + 90, y + 374, SKColors.White);
        }
        sheet.Save(path);
    }

    static void Backgrounds(string path)
    {
        var backgrounds = All("backgrounds");
        using var sheet = new Sheet(3 * 940 + 20, (backgrounds.Length + 2) / 3 * 480 + 20, SKColors.Black);
        for (var i = 0; i < backgrounds.Length; i++)
        {
            var (x, y) = (20 + i % 3 * 940, 20 + i / 3 * 480);
            // Both views stand at 0.625 of the size asked of BackgroundPicture: 1104 by 736
            // becomes 690 by 460, and 340 by 736 becomes about 212 by 460.
            sheet.Draw(BackgroundPicture.Of(backgrounds[i].Svg, 1104, 736), SKRect.Create(x, y, 690, 460));
            sheet.Draw(BackgroundPicture.Of(backgrounds[i].Svg, 340, 736), SKRect.Create(x + 700, y, 212, 460));
            for (var suit = 0; suit < 4; suit++)
                Card(sheet, FacePicture.Of(Read("faces/1"), "7", "SHCD"[suit]), x + 95 + suit * 130, y + 140, 100);
        }
        sheet.Save(path);
    }

    static void Icons(string path)
    {
        var icons = All("icons");
        using var sheet = new Sheet(10 * 130, (icons.Length + 9) / 10 * 170, Paper);
        for (var i = 0; i < icons.Length; i++)
        {
            var (x, y) = (i % 10 * 130, i / 10 * 170);
            // The tint replaces the icon's own colours and keeps only its transparency.
            sheet.Draw(icons[i].Svg, SKRect.Create(x + 17, y + 10, 96, 96), Ink);
            sheet.Draw(icons[i].Svg, SKRect.Create(x + 53, y + 112, 24, 24), Ink);
            sheet.Label(icons[i].Name, x + 65, y + 156, Ink);
        }
        sheet.Save(path);
    }

    static void Others(string path, params string[] folders)
    {
        var pictures = folders.SelectMany(All).ToArray();
        using var sheet = new Sheet(8 * 200, (pictures.Length + 7) / 8 * 220, Felt);
        for (var i = 0; i < pictures.Length; i++)
        {
            var (x, y) = (i % 8 * 200, i / 8 * 220);
            sheet.DrawInside(pictures[i].Svg, SKRect.Create(x + 10, y + 10, 180, 180));
            sheet.Label(pictures[i].Name, x + 100, y + 208, SKColors.White);
        }
        sheet.Save(path);
    }

    static void Card(Sheet sheet, string svg, float x, float y, float width)
    {
        // A card is 200 units wide and 280 high, and its shadow reaches 16 units beyond each side.
        // At a width of 120 a unit is 0.6 pixels, so the shadow reaches 9.6 and stays within the
        // gap of 12 in Face. It is drawn first, to lie under the card.
        var unit = width / 200;
        sheet.Draw(Read("table/shadow"), SKRect.Create(x - 16 * unit, y - 16 * unit, 232 * unit, 312 * unit));
        sheet.Draw(svg, SKRect.Create(x, y, width, width * 1.4f));
    }
}
