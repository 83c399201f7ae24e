using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>A screen behind a row of the settings. Back returns to the screen before; Done closes the settings altogether.</summary>
public abstract class OptionScreen(MenuServices menu, ISettingsHost host) : AbstractWindowViewController, IOpen<string>
{
    protected MenuServices Menu { get; } = menu;

    protected ISettingsHost Host { get; } = host;

    /// <summary>The screen that the settings were opened from.</summary>
    protected string Placement { get; private set; } = "";

    public virtual void Open(string placement) => Placement = placement;

    protected override void OnSubscribe() => Manager.OnEscape = Back;

    /// <summary>Adds the frame with its title, Back and Done, and returns the parent for the content.</summary>
    protected SceneObject AddFrame(string titleKey, bool scrolls = false) =>
        Object.AddSettingsPage(titleKey, Object.Click(Done), Object.Click(Back), scrolls);

    protected void Report(string action) => Menu.Events.SendSettingsAction(Placement, action);

    protected void Back()
    {
        Menu.SetCurrentPlacement(this);
        Manager.Back(Menu.SwipeBack());
    }

    void Done()
    {
        Menu.SetCurrentPlacement(this);
        Host.ReturnToScreen(Menu.SwipeAway());
        Menu.Clock.SetPauseState(false);
    }
}
