/*
 * Reads the source text of the game's folders and fails when a folder names the namespace of a
 * later one, or when one other than App names ProjectContext. Both tests work on plain text, so a
 * mention in a comment counts as a use too.
 */
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Corvane.Tests;

public class FolderOrderTests
{
    /// <summary>
    /// A folder may use only those to its left, so a new one has to be entered at its right place.
    /// </summary>
    static readonly string[] Order = ["Engine", "Shell", "Session", "Adapters", "Table", "Menus", "Screen", "App"];

    /// <summary>Each folder is a namespace, so a file can't use another folder without naming it.</summary>
    [Fact]
    public void Each_folder_of_the_game_uses_only_those_before_it()
    {
        // For Menus, SkipWhile and Skip leave Screen and App as the names that its files must not
        // contain.
        var upward =
            from folder in Order
            let path = Path.Combine(GameFolder(), folder)
            where Directory.Exists(path)
            from file in Directory.EnumerateFiles(path, "*.cs", SearchOption.AllDirectories)
            from later in Order.SkipWhile(name => name != folder).Skip(1)
            where Regex.IsMatch(File.ReadAllText(file), $@"\bCorvane\.Game\.{later}\b")
            select $"{folder}/{Path.GetFileName(file)} uses {later}";

        Assert.Empty(upward);
        // Catches a folder that is missing from the order and would otherwise go unchecked; bin
        // and obj hold build output.
        Assert.Empty(Directory.GetDirectories(GameFolder()).Select(Path.GetFileName).Except([.. Order, "bin", "obj"]));
    }

    [Fact]
    public void Only_the_composition_roots_look_services_up()
    {
        var lookingUp =
            from folder in Order.Except(["App"])
            from file in Directory.EnumerateFiles(Path.Combine(GameFolder(), folder), "*.cs", SearchOption.AllDirectories)
            where Regex.IsMatch(File.ReadAllText(file), @"\bProjectContext\b")
            select $"{folder}/{Path.GetFileName(file)}";

        Assert.Empty(lookingUp);
    }

    /// <summary>
    /// The compiler fills in the path of this source file, so the result doesn't depend on the
    /// working directory.
    /// </summary>
    static string GameFolder([CallerFilePath] string self = "") => Path.Combine(Path.GetDirectoryName(self)!, "..", "..", "src", "Game");
}
