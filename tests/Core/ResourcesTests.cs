using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Tests;

public class ResourcesTests
{
    [Fact]
    public void What_ships_is_loaded_by_its_path_and_what_does_not_is_null()
    {
        using var host = new HeadlessHost();
        var loaded = new List<object?>();
        host.Do(() =>
        {
            var loader = new ResourcesLoader();
            loader.LoadAssetAsync<Picture>("pictures/icon", loaded.Add);
            loader.LoadAssetAsync<string>("Configs/Scoring", loaded.Add);
            loader.LoadAssetAsync<Picture>("pictures/none", loaded.Add);
            loader.LoadAssetAsync<HttpTests>("Configs/None", loaded.Add);
            loader.LoadAssets<string>("Configs", texts => Assert.True(texts.Length > 1));
            Assert.Empty(loaded);
        });
        host.Advance();
        Assert.Equal(4, loaded.Count);
        Assert.IsType<Picture>(loaded[0]);
        Assert.Contains("ScoreValues", Assert.IsType<string>(loaded[1]));
        Assert.Equal([null, null], loaded[2..]);
    }
}
