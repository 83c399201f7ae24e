/*
 * Checks that ResourcesLoader finds shipped assets by path and type. What isn't there must come as
 * null. The callbacks fill a dictionary by path, and Until runs the host until it holds all four.
 */
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Tests;

public class ResourcesTests
{
    [Fact]
    public void What_ships_is_loaded_by_its_path_and_what_does_not_is_null()
    {
        using var host = new HeadlessHost();
        var loaded = new Dictionary<string, object?>();
        host.Do(() =>
        {
            var loader = new ResourcesLoader();
            Load<Picture>("pictures/icon");
            Load<string>("Configs/Scoring");
            Load<Picture>("pictures/none");
            Load<ResourcesTests>("Configs/None");
            loader.LoadAssets<string>("Configs", texts => Assert.True(texts.Length > 1));
            // No callback may come within the call that asked for it, even when the asset is
            // missing.
            Assert.Empty(loaded);

            void Load<T>(string path) where T : class => loader.LoadAssetAsync<T>(path, asset => loaded[path] = asset);
        });
        host.Until(() => loaded.Count == 4);
        Assert.IsType<Picture>(loaded["pictures/icon"]);
        Assert.Contains("ScoreValues", Assert.IsType<string>(loaded["Configs/Scoring"]));
        Assert.Equal([null, null], [loaded["pictures/none"], loaded["Configs/None"]]);
    }
}
