using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Shell;
using Corvane.Ui;

namespace Corvane.Game.App;

/// <summary>Joins one feature module to the game. The composition roots call it; a wiring that throws costs only its own module.</summary>
abstract class ModuleWiring
{
    /// <summary>The module's own window manager, if it has one.</summary>
    public virtual WindowsManager? Windows => null;

    /// <summary>Creates and binds what must exist before the player has consented. All services of the game itself are bound by then.</summary>
    public virtual void Bind(ProjectContextCorvane root) { }

    /// <summary>Starts the module, once the A/B groups and the language are known and before the first scene opens.</summary>
    public abstract void Start(ProjectContextCorvane root);

    /// <summary>Runs when every module has started.</summary>
    public virtual void AfterStart() { }

    /// <summary>Runs each time the menu scene is loaded, before it opens a screen.</summary>
    public virtual void OnMenuLoaded(WindowsManager menu) { }

    /// <summary>Opens the module's screen in place of the main screen. Returns false if the screen isn't this module's, or can't be shown.</summary>
    public virtual bool OpenScreen(ScreenType screen) => false;

    /// <summary>Starts a game of a mode whose level only this module knows. Returns false for any other mode.</summary>
    public virtual bool StartGame(GameMode mode, string placement) => false;

    /// <summary>The id under which one of the module's windows is reported when the program comes back from the background.</summary>
    public virtual string GetScreenId(IWindowController window) => window.ScreenId;

    protected static T Require<T>() where T : class => ProjectContext.Require<T>();
}
