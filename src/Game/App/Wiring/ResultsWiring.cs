/*
 * Fills one ResultsServices object from the project context and passes it to WinScreenProvider,
 * which turns it into the UI templates of the results screens. It keeps no state, so a second call
 * looks everything up again, and each service listed must be bound before the call.
 */
using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.Engine;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Ui;
using static Corvane.Core.ProjectContext;

namespace Corvane.Game.App;

/// <summary>Hands the results screens of a game scene their services.</summary>
static class ResultsWiring
{
    /// <summary>
    /// The game is read from GamesManager once, during the call, and the null-forgiving mark checks
    /// nothing at run time. Call this only when the deal exists, and again for a later deal.
    /// </summary>
    public static UiSceneSettings GetTemplates() => WinScreenProvider.GetTemplates(new ResultsServices
    {
        Game = Require<GamesManager>().Game!,
        Flow = Require<DealFlow>(),
        Table = Require<GameController>(),
        Provider = Require<WinScreenProvider>(),
        Score = Require<IScoreProvider>(),
        HighScore = Require<HighScoreProvider>(),
        Stats = Require<StatsController>(),
        Daily = Require<DailyGameProvider>(),
        Features = Require<ResultsFeatures>(),
        Animations = Require<UIAnimationsConfig>(),
        Texts = Require<ILocalizationController>(),
        Audio = Require<AudioManager>(),
        Events = Require<EventManagerCorvane>(),
        Placement = Require<CurrentUIPlacementProvider>(),
        Clock = Require<IUpdateManager>(),
        InputLocker = Require<InputLocker>(),
        Config = Require<ConfigWrapper>(),
        Groups = Require<CorvaneAbTestsController>(),
        GameSceneOnly = Require<GameSceneOnlyModeProvider>(),
        Device = Require<IDeviceTypeProvider>(),
        Styles = Require<StyleProvider>(),
    });
}
