using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Workshop.Play;

/// <summary>Starts the whole game for a player who knows it: without the loading picture and the tutorial.</summary>
public static class QuickStart
{
    /// <summary>Starts in the run that was left, or in a new one.</summary>
    public static void InRun(Stage stage) => InRun(CorvaneApp.Create(stage, new PluginAnalytics()));

    public static void InRun(ProjectContextCorvane root) => With(root, games => games.ContinueOrStartHighScoreGame("first_launch"));

    public static void AtMenu(Stage stage) => AtMenu(CorvaneApp.Create(stage, new PluginAnalytics()));

    public static void AtMenu(ProjectContextCorvane root) => With(root, _ => CorvaneSceneManager.LoadScene(CorvaneSceneManager.MenuScene));

    /// <summary>Starts with whatever scene or game <paramref name="open"/> asks for.</summary>
    public static void With(ProjectContextCorvane root, Action<GamesManager> open)
    {
        ProjectContext.Require<TutorialProvider>().FinishTutorial();
        root.Begin(() => open(ProjectContext.Require<GamesManager>()));
    }
}
