/*
 * Starts the app on a headless host with something broken, and checks whether the start ends or
 * goes on. The constructor copies asset folders to a temporary place, so that a theory can delete
 * or overwrite a file without touching the real ones. The other tests break code instead: a scene,
 * a listener or a posted action throws. Each test tells the host which text to expect before it
 * lets the start run on, then reads the host's Failure.
 */
using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Tests;

public sealed class DamagedAssetsTests : IDisposable
{
    readonly TempFolder temp = new();
    readonly string assets;

    public DamagedAssetsTests()
    {
        // Taken for an address, this would be another folder.
        assets = temp.File("Загрузки/Corvane%20Spider");
        // GetFiles doesn't enter subfolders, so only the files directly in these four folders are
        // copied; an asset from elsewhere needs its folder added here.
        foreach (var folder in (string[])["Configs", "texts", "levels", "pictures/faces"])
        {
            var copy = Directory.CreateDirectory(Path.Join(assets, folder)).FullName;
            foreach (var file in Directory.GetFiles(Path.Join(Host.AssetsHere, folder))) File.Copy(file, Path.Join(copy, Path.GetFileName(file)));
        }
    }

    public void Dispose() => temp.Dispose();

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
        // Null content stands for a missing file, while an empty text leaves a file with nothing
        // in it.
        if (content == null) File.Delete(Path.Join(assets, file));
        else File.WriteAllText(Path.Join(assets, file), content);
        var name = Path.GetFileNameWithoutExtension(file);
        using var host = new HeadlessHost { AssetsFolder = assets };
        host.Expect(name);

        host.Do(() => CorvaneApp.Start(host.Stage));

        Assert.True(host.IsClosed);
        Assert.Contains(name, host.Failure);
        // A line of a .NET stack trace begins like this, so the failure must name the file without
        // showing a trace.
        Assert.DoesNotContain("   at ", host.Failure);
    }

    [Fact]
    public void A_first_scene_that_fails_ends_the_start()
    {
        using var host = new HeadlessHost(start: CorvaneApp.Start);
        host.Expect("no table");
        // Here the exception comes from the context's InitContainer; in the theory below it comes
        // from the scene's factory itself.
        host.Stage.Scenes.Add(CorvaneSceneManager.GameScene, scene => scene.Root.AddChild("Context").Add(new FailingScene()));

        host.Until(() => host.IsClosed);

        Assert.Contains("no table", host.Failure);
    }

    [Theory]
    [InlineData("plug-in")]
    [InlineData("scene")]
    public void An_exception_that_leaves_no_window_ends_the_start(string place)
    {
        using var host = new HeadlessHost(start: CorvaneApp.Start);
        host.Expect("cut off");
        if (place == "scene") host.Stage.Scenes.Add(CorvaneSceneManager.GameScene, _ => throw new InvalidOperationException("cut off"));
        else host.Get<CorvaneAbTestsController>().AllTestsStarted += () => throw new InvalidOperationException("cut off");

        host.Until(() => host.IsClosed);

        Assert.Contains("cut off", host.Failure);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_exception_that_the_first_window_survives_does_not(bool knowsGame)
    {
        using var host = new HeadlessHost(start: stage =>
        {
            // The action is posted and not run here, because an exception thrown directly would
            // keep the next line from being reached.
            stage.Post(() => throw new InvalidOperationException("harmless"));
            CorvaneApp.Start(stage);
        });
        host.Expect("harmless");
        // With the tutorial finished the start is that of a player who knows the game, so both
        // ways in are tried.
        if (knowsGame) host.Do(host.Get<TutorialProvider>().FinishTutorial);

        host.Advance(10);

        Assert.Null(host.Failure);
    }

    sealed class FailingScene : SceneContext
    {
        protected override void InitContainer() => throw new InvalidOperationException("There is no table.");
    }
}
