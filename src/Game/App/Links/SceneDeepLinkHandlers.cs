using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Ui;

namespace Corvane.Game.App;

/// <summary>Opens a link's module from the main screen, while nothing lies over that.</summary>
sealed class MenuSceneDeepLinkHandler(IReadOnlyList<ModuleWiring> modules, AdsManagerCorvane ads, SessionCounter sessions, WindowsManager windows)
    : AbstractDeepLinkHandler(modules.OfType<IDeepLinkTarget>(), ads, sessions)
{
    protected override bool IsOpenedScreenWorksWithDeeplink =>
        windows.GetTop() is { ScreenId: "main_screen", IsShown: true } && !modules.Any(module => module.Windows?.GetTop() is { IsShown: true });

    protected override bool Execute(IDeepLinkTarget target, string link)
    {
        if (!target.OpenFromDeeplink(link)) return false;
        windows.CloseAll();
        return true;
    }
}

/// <summary>Leaves a deal for the menu, which then acts on the link. The game doesn't use it: it drops links that come during a deal.</summary>
sealed class GameSceneDeepLinkHandler(
    IEnumerable<IDeepLinkTarget> targets, AdsManagerCorvane ads, SessionCounter sessions, WindowsManager windows, Action goToMenu)
    : AbstractDeepLinkHandler(targets, ads, sessions)
{
    protected override bool IsOpenedScreenWorksWithDeeplink => windows.GetTop() is { IsShown: true } and IGameScreen;

    protected override bool Execute(IDeepLinkTarget target, string link)
    {
        goToMenu();
        return true;
    }
}
