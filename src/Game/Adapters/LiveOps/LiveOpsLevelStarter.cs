using System.Globalization;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.LiveOps;

namespace Corvane.Game.Adapters;

/// <summary>Starts the deal of an event level. For one that was begun before, the player is first asked whether to continue or to restart.</summary>
/// <param name="games">Starts the deal.</param>
/// <param name="saves">Holds the earlier attempt.</param>
/// <param name="menu">Returns the menu scene that is loaded.</param>
/// <param name="placements">Learns that the player comes from the event.</param>
/// <param name="askHowToGoOn">Opens the question, and calls back with true for a restart.</param>
public sealed class LiveOpsLevelStarter(
    GamesManager games, GameSaveProvider saves, Func<IMenuScene> menu, CurrentUIPlacementProvider placements,
    Action<PlayRequestData, Action<bool>> askHowToGoOn)
{
    const string FromQuestionPlacement = "liveops_progressbar";

    /// <summary>The level that was started last, or null.</summary>
    public PlayRequestData? LiveOpsData { get; private set; }

    public void RequestLevelStart(PlayRequestData level)
    {
        if (level.LevelProgress > 0) askHowToGoOn(level, restart => Start(level, restart, FromQuestionPlacement));
        else Start(level, restart: false, CorvaneLiveOpsUiAdapter.LiveopsScreenId);
    }

    /// <summary>Deals the level of <see cref="LiveOpsData"/>, or continues its save; returns false when no level was asked for.</summary>
    public bool StartGame(string placement)
    {
        if (LiveOpsData is not { } level) return false;
        games.StartLiveOpsGame(level.LevelPackId, level.LevelId, level.LevelNum, placement);
        return true;
    }

    /// <summary>Returns the id of the level that a deal is played for, which is the deal's number unless a random deal had to stand in.</summary>
    public string LevelIdOf(string? saveKey, int deal) =>
        LiveOpsData is { } level && SaveKeyOf(level) == saveKey ? level.LevelId : deal.ToString(CultureInfo.InvariantCulture);

    static string SaveKeyOf(PlayRequestData level) => GameSaveKeyProvider.GetLiveOpsSaveKey(level.LevelPackId, level.LevelId, level.LevelNum);

    void Start(PlayRequestData level, bool restart, string placement)
    {
        LiveOpsData = level;
        CorvaneSceneManager.DefaultScreenType = ScreenType.LiveOpsGame;
        placements.CurrentUIPlacement = CorvaneLiveOpsUiAdapter.LiveopsScreenId;
        if (restart && saves.GetSave(SaveKeyOf(level)) is { } save)
            games.RestartGame(save, placement);
        else
            menu().StartNewGame(GameMode.LiveOps, placement);
    }
}
