using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>The stack of the developer's own windows, in front of the game's and the modules'. A change of scene closes them.</summary>
static class DeveloperWindows
{
    const int CanvasOrder = 2000;

    public static WindowsManager Create(Stage stage, SaveUnloader saves, IDeviceTypeProvider device)
    {
        var windows = stage.Scenes.Lasting.Root.AddModuleWindows("Developer windows", CanvasOrder, new KeysAsTexts());
        windows.Initialize(MockWindow.Templates.Add(window => LoadHintsVc.Build(window, saves, device)), device, localizationListener: null);
        stage.Scenes.ScenesEnded += windows.CloseAll;
        return windows;
    }

    /// <summary>Fills a panel with a button for each <see cref="MockWindow"/>.</summary>
    public static void AddMockButtons(SceneObject column, WindowsManager windows)
    {
        column.AddRemark("Placeholders that stack like real windows.");
        Add<DCModuleVC>("Calendar");
        Add<InfoDcVc>("Daily info");
        Add<WinDcVc>("Congratulations");
        Add<TrophyVC>("Trophy room");

        void Add<T>(string name) where T : MockWindow => column.AddToolButton(name, () =>
        {
            if (!windows.IsOpened<T>()) windows.Open<T, string>(DebugPanels.Placement);
        });
    }

    sealed class KeysAsTexts : ITexts
    {
        public event Action? OnLanguageChange { add { } remove { } }

        public string GetValueByKey(string key) => key;
    }
}
