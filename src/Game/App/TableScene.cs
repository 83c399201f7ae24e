using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.App;

/// <summary>The scene in which a deal is played.</summary>
public static class TableScene
{
    public static void Build(Scene scene)
    {
        var camera = scene.Root.AddChild("Camera").Add(new Camera { Background = "#0A3A31", Sees = ~WhiteUI.Layer });
        scene.Root.AddChild("Ground", o => o.Add(new GameBackground { Camera = camera }));
        WindowsManager? windows = null;
        scene.Root.AddChild("Windows", o =>
        {
            o.Layer = TableLayers.InterfaceObjects;
            o.Add(new Canvas { Camera = camera, Sorting = new(TableLayers.Interface) });
            o.Add(new CanvasScalerUtil());
            o.Add(new BackBtnListener());
            windows = o.Add(new WindowsManager());
        });
        var field = scene.Root.AddChild("Field");
        var hintCards = new HintCards(field);
        scene.Root.AddChild("Table", o =>
        {
            var tableCamera = o.Add(new TableCamera { Camera = camera });
            var aside = o.AddChild("Picture camera").Add(new Camera { IsAside = true, Sees = ~(WhiteUI.Layer | TableLayers.InterfaceObjects) });
            var screenshots = o.Add(new ScreenshotMaker { TableCamera = camera, Camera = aside });
            var input = o.Add(new GameplayInput { Camera = camera });
            hintCards.Table = o.Add(new GameController { Input = input, Camera = tableCamera, Screenshots = screenshots, Field = field });
            o.Add(new GameSceneContext { Table = hintCards.Table, Highlights = hintCards, HintCards = hintCards, Windows = windows });
        });
    }
}
