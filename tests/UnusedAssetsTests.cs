using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Corvane.Core;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>Finds texts, pictures and sounds that neither the code nor a settings file names.</summary>
public partial class UnusedAssetsTests
{
    static readonly string Settings = Read("assets", "*.json");
    static readonly string Code = Read("src", "*.cs");

    [Fact]
    public void Every_text_is_used()
    {
        // Whole words rather than strings, since some keys are the names of an enumeration.
        var words = Regex.Matches(Code + Settings, @"\w+").Select(word => word.Value).ToHashSet();
        var keys = ResourcesLoader.Require<LocalizationData>("texts/en").LocalizationList.Select(text => text.Key);

        Assert.Empty(keys.Where(key => !words.Contains(key) && !ComposedKey().IsMatch(key)).ToList());
    }

    [Theory]
    [InlineData("pictures")]
    [InlineData("sounds")]
    public void Every_file_is_used(string folder)
    {
        // The workshop packs some pictures for the game.
        var sources = Code + Settings + Read("tools", "*.cs");
        var assets = Path.Combine(Top(), "assets");
        var unused =
            from file in Directory.EnumerateFiles(Path.Combine(assets, folder), "*", SearchOption.AllDirectories)
            let path = Path.ChangeExtension(Path.GetRelativePath(assets, file), null).Replace('\\', '/')
            let name = Path.GetFileName(path)
            where !NumberedPicture().IsMatch(path)
            where !sources.Contains($"{path}\"") && !(PictureByName().IsMatch(path) && sources.Contains($"\"{name}\""))
            select path;

        Assert.Empty(unused.ToList());
    }

    static string Read(string folder, string pattern) => string.Join('\n',
        from file in Directory.EnumerateFiles(Path.Combine(Top(), folder), pattern, SearchOption.AllDirectories)
        where Path.GetFileName(Path.GetDirectoryName(file)) != "texts"
        select File.ReadAllText(file));

    static string Top([CallerFilePath] string self = "") => Path.Combine(Path.GetDirectoryName(self)!, "..");

    /// <summary>The keys that the code puts together at run time.</summary>
    [GeneratedRegex("""
        ^( awards_tab_ | dc_short_ | month_ | liveops_awards_events_ | settings_scoring_ | settings_suitsmode_suits | tutor_spider_step_
         | (game_screen|game_screen_animation|win_screen_title)_best_score_ | um_\w+_popup_(title|text)$
         | tournaments_(calibration_description|widget_calibration|leaderboards_tab)_\d )
        """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex ComposedKey();

    /// <summary>The pictures that the code chooses by a number.</summary>
    [GeneratedRegex(@"^pictures/(backs|faces|backgrounds|cups|tutorial)/(elements/\d+/)?\d+$")]
    private static partial Regex NumberedPicture();

    /// <summary>The pictures that the code names without their folder.</summary>
    [GeneratedRegex("^pictures/(icons|events|medals)/")]
    private static partial Regex PictureByName();
}
