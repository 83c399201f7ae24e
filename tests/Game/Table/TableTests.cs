using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.Tests;

public class TableTests
{
    [Fact]
    public void Look()
    {
        using var host = new HeadlessHost(1316, 900, CorvaneApp.Start);
        host.Until(() => host.Stage.Scenes.Active.Name == "GameScene");
        for (var i = 0; i < 6; i++)
        {
            host.Advance(0.3);
            host.SavePicture($"/tmp/team/shot-{i}.png");
        }
        host.Advance(1);
        host.SavePicture("/tmp/team/shot-end.png");
        host.Resize(390, 780);
        host.Advance(0.5);
        host.SavePicture("/tmp/team/shot-tall.png");
    }
}
