using Corvane.Game.Adapters;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>Makes the main screen reachable for the modules' adapters as long as the menu scene lives.</summary>
public sealed class MainScreenLink(MainScreenFeatures features, WindowsManager windows) : Component, IMainScreen
{
    public void Open() => windows.Open<MainScreenViewController, string>("placement");

    public void Close() => windows.Close<MainScreenViewController>(withOpenPrevious: false);

    public void SetTouchBlockerActive(bool active) =>
        windows.Object.GetBelow<MainScreenViewController>(withInactive: true)?.SetTouchBlockerActive(active);

    protected override void OnCreated() => features.Screen = this;

    protected override void OnDestroyed()
    {
        if (features.Screen == this) features.Screen = null;
    }
}
