/*
 * Checks how the package of cup pictures is copied to the user folder, read, and copied again when
 * it is damaged. Start builds a new manager over the same folders, so a second call acts like
 * another launch that finds the earlier copy. The managers share one counter of finished copies.
 */
using Corvane.DailyChallenges;
using Corvane.Stages;

namespace Corvane.Tests;

public sealed class CupsPackageTests : IDisposable
{
    readonly HeadlessHost host = new();
    int copies;

    public void Dispose() => host.Dispose();

    [Fact]
    public void The_package_is_copied_once_and_holds_two_textures_of_its_own_for_each_month()
    {
        var cups = Start();
        Start();
        Assert.Equal(1, copies);
        var names = Enumerable.Range(1, 12).SelectMany(month => new[] { DailyChallengeResourceManager.GetCupName(month), DailyChallengeResourceManager.GetLargeCupName(month) });
        // Arrays compare by reference, so the bytes are turned into text for Distinct to compare
        // their content.
        Assert.Equal(24, names.Select(name => Convert.ToBase64String(DailyChallengeResourceManager.LoadQzrBytes(cups.QzrPath, name)!)).Distinct().Count());
        Assert.Equal(1024, host.Do(() => cups.LoadLargeQzrCupSprite(5))!.Size.X);

        var may = host.Do(() => cups.LoadQzrCupSprite(5))!;
        cups.UnloadSprite(may.ToString());
        // Unloading the small cup by name leaves it in memory, so the same object returns; only
        // UnloadResources destroys it.
        Assert.Same(may, host.Do(() => cups.LoadQzrCupSprite(5)));
        cups.UnloadResources();
        Assert.True(may.IsGone);
        Assert.False(host.Do(() => cups.LoadQzrCupSprite(5))!.IsGone);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.5)]
    [InlineData(0.999)]
    public void A_copy_that_was_cut_short_is_made_again(double share)
    {
        var path = Start().QzrPath;
        var whole = File.ReadAllBytes(path);
        // At share 0 an empty file remains, so finding a file is not enough to skip the copy.
        File.WriteAllBytes(path, whole[..(int)(whole.Length * share)]);
        Start();
        Assert.Equal(whole, File.ReadAllBytes(path));
    }

    [Fact]
    public void A_cup_that_can_not_be_read_is_missing_only_until_the_package_is_copied_again()
    {
        var path = Start().QzrPath;
        var bytes = File.ReadAllBytes(path);
        // The length stays the same, so Start accepts the file. The failed read then returns null
        // and leads to the second copy.
        Array.Clear(bytes, 300, 2000);
        File.WriteAllBytes(path, bytes);
        var cups = Start();
        Assert.Null(host.Do(() => cups.LoadLargeQzrCupSprite(1)));
        host.Until(() => copies == 2);
        Assert.NotNull(host.Do(() => cups.LoadLargeQzrCupSprite(1)));
    }

    [Fact]
    public void Who_asks_for_the_package_before_it_is_copied_is_told_its_path_afterwards()
    {
        using var player = new DailyPlayer();
        var (game, module) = (player.Host, player.Module);
        game.Until(module.Resources.IsQzrExists);
        game.Advance(0.1);
        File.Delete(module.Resources.QzrPath);
        List<string> told = [];

        Assert.Equal("", module.GetCupsQzrPath(told.Add));
        game.Do(module.Resources.Initialize);
        game.Until(() => told.Count > 0);

        // The later call returns the path at once without calling back, or told would hold two
        // entries.
        Assert.Equal([module.GetCupsQzrPath(told.Add)], told);
        Assert.True(File.Exists(told[0]));
    }

    DailyChallengeResourceManager Start()
    {
        var routines = host.Stage.Routines;
        var cups = new DailyChallengeResourceManager(new PathResolver(host.UserFolder, host.AssetsFolder), new EngineWebRequestLoader(routines), routines);
        // Subscribed before Initialize, so that no finished copy goes uncounted.
        cups.OnQzrSaved += () => copies++;
        host.Do(cups.Initialize);
        host.Advance(0.1);
        return cups;
    }
}
