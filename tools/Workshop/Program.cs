/*
 * Chooses one command by the shape of the argument list and returns its result as the exit code of
 * the process. The first word names the command, and list patterns bind what follows it. An
 * unknown word, or a wrong number of words after a command of fixed length, ends in Help. Where a
 * number is parsed here, text that is not a number throws before the command starts.
 */
using Corvane.Workshop.Bench;
using Corvane.Workshop.Levels;
using Corvane.Workshop.Packs;
using Corvane.Workshop.Pictures;
using Corvane.Workshop.Play;
using Corvane.Workshop.Roaming;
using Corvane.Workshop.Sheets;
using Corvane.Workshop.Sounds;
using Corvane.Workshop.Texts;
using Corvane.Workshop.Windows;

// The arms are tried from top to bottom, so "roam seed 7" must come before the general "roam",
// which would try to parse "seed" as a number. The two forms of "pack" differ only in their count
// of words. An optional number is taken only if it stands alone: "play 50" plays 50 deals, while
// "play" plays 1000.
return args switch
{
    ["awards"] => AwardsCommand.Run(),
    ["bench", .. var parts] => BenchCommand.Run(parts),
    ["cups"] => CupsCommand.Run(),
    ["fonts"] => FontsCommand.Run(),
    ["icon"] => IconCommand.Run(),
    ["levels", .. var threads] => LevelsCommand.Run(threads is [var count] ? int.Parse(count) : Environment.ProcessorCount),
    ["pack", var folder, var file] => PackCommand.Run(folder, file),
    ["pack", var folder, var output, var tool] => PackCommand.RunTool(folder, output, tool),
    ["play", .. var deals] => PlayCommand.Run(deals is [var count] ? int.Parse(count) : 1000),
    ["pictures", .. var folder] => PictureSheets.Print(folder.FirstOrDefault() ?? "out"),
    ["roam", "seed", var seed] => RoamCommand.Replay(int.Parse(seed)),
    ["roam", .. var numbers] => RoamCommand.Run(Array.ConvertAll(numbers, int.Parse)),
    ["sheet", .. var wishes] => SheetCommand.Run(wishes),
    ["sounds"] => SoundsCommand.Run(),
    ["texts", .. var table] => TextsCommand.Run(table.FirstOrDefault()),
    ["texture", var picture, var file, .. var size] => TextureCommand.Run(picture, file, size is [var side] ? int.Parse(side) : 256),
    ["window", .. var options] => WindowCommand.Run(options),
    _ => Help(),
};

static int Help()
{
    // The literal drops as much indentation as its closing quotes have, so moving those quotes
    // shifts the whole text. Nothing ties this list to the switch above: a new command needs a
    // line in both.
    Console.Error.WriteLine("""
        What the workshop does, from the top folder: dotnet run --project tools/Workshop -- COMMAND

          awards             makes the containers of cups, medals and trophies from their pictures
          bench [PART]       prints how fast the game is, beside its goals; add -c Release. The parts are
                             drawing, engine, table, screens, calendar, cabinet, rest, rounds and window
          cups               packs the drawings of the twelve cups as the textures that the calendar shows
          fonts              cuts the typefaces of seven languages to the letters of their texts (needs Debian's fonts)
          icon               makes the programs' icon for Windows from its drawing
          levels [THREADS]   makes the levels that ship with the game, each won and measured (about 20 minutes)
          pack FOLDER FILE   packs the files of a folder into a .qzr container
          pack FOLDER FOLDER TOOLFOLDER
                             leaves that to the tool "qzrpacker" in the last folder
          play [DEALS]       plays shuffled deals by the game's own hints
          pictures [FOLDER]  prints every picture of the game, large and in play, into "out"
          roam [PLAYERS [SEED [THREADS]]]
                             lets random players loose on the whole game, 2,000 steps each, and prints what went wrong; add -c Release
          roam seed SEED     prints every step of one of them
          sheet [FOLDER]     prints every template; then may follow sizes (390x844), languages (de) and names
          sounds             makes every sound of the game and measures it
          texts [TABLE]      puts the texts of all languages in order, and adds those of a table
          texture PICTURE FILE [PIXELS]
                             makes a compressed .pvr texture of a picture, 256 pixels along its longer side
          window [OPTIONS]   opens a window that writes down what happens to it
        """);
    // A value other than zero tells a calling script that no command was run.
    return 1;
}
