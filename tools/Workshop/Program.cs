using Corvane.Workshop.Bench;
using Corvane.Workshop.Pictures;
using Corvane.Workshop.Play;

return args switch
{
    ["bench"] => BenchCommand.Run(),
    ["play", .. var deals] => PlayCommand.Run(deals is [var count] ? int.Parse(count) : 1000),
    ["sheets", .. var folder] => PictureSheets.Print(folder.FirstOrDefault() ?? "out"),
    _ => Help(),
};

static int Help()
{
    Console.Error.WriteLine("""
        What the workshop does, from the top folder: dotnet run --project tools/Workshop -- COMMAND

          bench             prints how fast the game is; add -c Release
          play [DEALS]      plays shuffled deals by the game's own hints
          sheets [FOLDER]   prints every picture of the game on PNG sheets, into "out"
        """);
    return 1;
}
