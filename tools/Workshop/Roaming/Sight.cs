using System.Numerics;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;
using Corvane.Workshop.Play;

namespace Corvane.Workshop.Roaming;

/// <summary>What a player finds in the window at one moment.</summary>
sealed class Sight(InstalledGame game)
{
    readonly HeadlessHost host = game.Host;

    /// <summary>The top window of each manager that has one.</summary>
    public List<IWindowController> Windows => field ??= [.. host.Stage.Scenes.FindAll<WindowsManager>().Select(windows => windows.GetTop()).OfType<IWindowController>()];

    /// <summary>The usable controls that a click on their middle would reach, each with that pixel.</summary>
    public List<(Control Control, Vector2 Place)> Controls => field ??= host.Do(FindControls);

    /// <summary>The deal on the table, or null in the menu.</summary>
    public CorvaneGame? Deal => game.Find<CoreGameController>()?.Game;

    /// <summary>Whether no lock and no overlay holds the input back, and a control can be reached.</summary>
    public bool Listens => !game.Get<InputLocker>().IsLocked && !host.Do(IsCovered) && Controls.Count > 0;

    /// <summary>Whether a deal is under way with its cards at rest, and no window lies over it.</summary>
    public bool IsAtTable =>
        Deal is { State: GameState.Start or GameState.InProgress } && Windows is [GameScreen { IsSubscribed: true }]
        && !game.Get<DealFlow>().IsLeft && !game.Get<GameController>().AreCardsMoving && Listens;

    /// <summary>Whether a deal has ended and nothing has followed it yet. The tutorial's last words wait on the game screen.</summary>
    public bool AwaitsResults => Deal is { State: GameState.Finished, GameMode: not GameMode.Tutorial } && Windows is [GameScreen];

    /// <summary>A window that is still shown though the main screen or the game screen has the input again, or null.</summary>
    public IWindowController? Leftover => Windows is [{ IsSubscribed: true } top and (MainScreenViewController or GameScreen)]
        ? host.Stage.Scenes.FindAll<IWindowController>().Find(window => window.IsShown && window != top)
        : null;

    /// <summary>Whether the player can start to play from here: on the main screen, or at the table of a game that has no menu.</summary>
    public bool IsHome => game.Get<GameSceneOnlyModeProvider>().GameSceneOnlyModeEnabled
        ? IsAtTable
        : Windows is [MainScreenViewController { IsSubscribed: true }] && Listens && Controls.Exists(seen => seen.Control.Object.Name == "game_newgame");

    public override string ToString() => string.Join('+', Windows.Select(window => window.GetType().Name));

    static bool IsCovered() => LoadingController.IsCovering || WhiteUI.Instance!.BlocksEscape;

    List<(Control, Vector2)> FindControls() =>
    [
        .. from control in host.Stage.Scenes.FindAll<Control>()
           where control.IsUsable
           let place = host.PlaceOf(control.Object)
           where new Box(Vector2.Zero, host.PixelSize).Contains(place) && host.Stage.Screen.Hit(place)?.GetAbove<IClickable>() == control
           select (control, place),
    ];
}
