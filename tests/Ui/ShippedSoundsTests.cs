/*
 * Compares the sound names quoted in three JSON configs with the .wav files that lie directly in
 * the shipped sounds folder.
 */
using System.Text.RegularExpressions;

namespace Corvane.Tests;

public class ShippedSoundsTests
{
    [Fact]
    public void Every_clip_that_a_catalogue_names_is_there_and_none_lies_unused()
    {
        var assets = Path.Combine(AppContext.BaseDirectory, "assets");
        var named = new[] { "SoundsConfigSpider", "DailyChallengeSoundSettings", "LiveOpsSoundSettings" }
            .SelectMany(name => Regex.Matches(File.ReadAllText(Path.Combine(assets, "Configs", name + ".json")), "\"sounds/(.+?)\""))
            .Select(match => match.Groups[1].Value).Distinct().Order(StringComparer.Ordinal);
        var files = Directory.GetFiles(Path.Combine(assets, "sounds"), "*.wav").Select(Path.GetFileNameWithoutExtension);
        // The names are distinct and both sides are sorted ordinally, so a missing clip and an
        // unused one both break the equality.
        Assert.Equal(files.Order(StringComparer.Ordinal), named);
    }
}
