using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Tests;

public sealed class DamagedAssetsTests : IDisposable
{
    readonly TempFolder assets = new();

    public DamagedAssetsTests()
    {
        foreach (var folder in (string[])["Configs", "texts", "levels", "pictures/faces"])
        {
            Directory.CreateDirectory(assets.File(folder));
            foreach (var file in Directory.GetFiles(Path.Join(Host.AssetsHere, folder))) File.Copy(file, assets.File($"{folder}/{Path.GetFileName(file)}"));
        }
    }

    public void Dispose() => assets.Dispose();

    [Theory]
    [InlineData("Configs/ThemesCatalog.json", null)]
    [InlineData("Configs/ThemesCatalog.json", """{"Themes": 5}""")]
    [InlineData("Configs/LocalizationRichTextFiles.json", "null")]
    [InlineData("Configs/GameSettingsSpider.json", "{}")]
    [InlineData("Configs/Scoring.json", """{"Scorings": [""")]
    [InlineData("Configs/Plugins.json", "")]
    [InlineData("Configs/LevelCipher.json", null)]
    [InlineData("Configs/BackgroundStyles.json", null)]
    [InlineData("Configs/SpiderDailyChallengeConfig.json", "{}")]
    [InlineData("texts/en.json", """{"LocalizationList": [{"Key": "a""")]
    [InlineData("levels/game_spider_data.db", null)]
    [InlineData("pictures/faces/1.svg", null)]
    [InlineData("pictures/faces/4.svg", "<svg><g>")]
    public void A_file_that_is_missing_cut_or_wrong_ends_the_start_with_its_name(string file, string? content)
    {
        if (content == null) File.Delete(assets.File(file));
        else File.WriteAllText(assets.File(file), content);
        var name = Path.GetFileNameWithoutExtension(file);
        using var host = new HeadlessHost { AssetsFolder = assets.Path };
        host.Expect(name);

        host.Do(() => CorvaneApp.Start(host.Stage));

        Assert.True(host.IsClosed);
        Assert.Contains(name, host.Failure);
        Assert.DoesNotContain("   at ", host.Failure);
    }

    [Fact]
    public void A_first_scene_that_fails_ends_the_start()
    {
        using var host = new HeadlessHost(start: CorvaneApp.Start);
        host.Expect("no table");
        host.Stage.Scenes.Add(CorvaneSceneManager.GameScene, scene => scene.Root.AddChild("Context").Add(new FailingScene()));

        host.Until(() => host.IsClosed);

        Assert.Contains("no table", host.Failure);
    }

    sealed class FailingScene : SceneContext
    {
        protected override void InitContainer() => throw new InvalidOperationException("There is no table.");
    }
}
