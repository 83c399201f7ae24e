using Corvane.Workshop.Pictures;

return args switch
{
    ["sheets", .. var folder] => PictureSheets.Print(folder.FirstOrDefault() ?? "out"),
    _ => Help(),
};

static int Help()
{
    Console.Error.WriteLine("""
        What the workshop does, from the top folder: dotnet run --project tools/Workshop -- COMMAND

          sheets [FOLDER]   prints every picture of the game on PNG sheets, into "out"
        """);
    return 1;
}
