using Corvane.Workshop.Bench;
using Corvane.Workshop.Pictures;
using Corvane.Workshop.Play;
using Corvane.Workshop.Sheets;

return args switch
{
    ["bench"] => BenchCommand.Run(),
    ["play", .. var deals] => PlayCommand.Run(deals is [var count] ? int.Parse(count) : 1000),
    ["pictures", .. var folder] => PictureSheets.Print(folder.FirstOrDefault() ?? "out"),
    ["sheet", .. var wishes] => SheetCommand.Run(wishes),
    _ => Help(),
};

static int Help()
{
    Console.Error.WriteLine("""
        What the workshop does, from the top folder: dotnet run --project tools/Workshop -- COMMAND

          bench              prints how fast the game is; add -c Release
          play [DEALS]       plays shuffled deals by the game's own hints
          pictures [FOLDER]  prints every picture of the game, large and in play, into "out"
          sheet [FOLDER]     prints every template; then may follow sizes (390x844), languages (de) and names
        """);
    return 1;
}
