using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Stages;

namespace Corvane.Game.App;

/// <summary>Does on background threads what is slow only the first time, so that no frame has to.</summary>
public static class WarmUp
{
    public static Task Start() => Task.WhenAll(Precompiler.Start(typeof(CorvaneApp).Assembly), Task.Run(RehearseDeal), Task.Run(SketchStyles));

    /// <summary>Loads the database library, and has the JSON mapping of levels and saves built. Nothing is kept or written.</summary>
    static void RehearseDeal()
    {
        var json = new LibraryJsonProvider();
        json.FromJson<GameSave>(json.ToJson(new GameSave()));
        json.ToJson(new LevelsSequenceData());
        DealText.IsWholeDeck(DealText.ParseCards(new DBSpiderRandomLevels(LevelWiring.GetFile(Host.AssetsHere)).GetLevel(1)));
    }

    /// <summary>
    /// Paints every table and back small, to be stretched until it is painted in its real size.
    /// The faces only get the SVG library's code compiled: each card has a picture of its own.
    /// </summary>
    static void SketchStyles()
    {
        const int width = 96;
        string[] folders = ["pictures/backgrounds", "pictures/backs", "pictures/faces"];
        foreach (var picture in folders.SelectMany(Picture.LoadAll)) picture.PaintAhead(width);
    }
}
