using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Ui;
using static Corvane.Core.ProjectContext;

namespace Corvane.DevTools;

/// <summary>The deal on the table, with the services of its scene that <see cref="GameScreenDebug"/> works on.</summary>
sealed class DebuggedDeal
{
    readonly DealFlow flow = Require<DealFlow>();
    readonly HintController hints = Require<HintController>();
    readonly WindowsManager windows = Require<WindowsManager>();
    readonly GameController table = Require<GameController>();

    public CorvaneGame Game { get; } = Require<CoreGameController>().Game;

    public ILevelDataProvider Levels { get; } = Require<ILevelDataProvider>();

    public ScoreProvider Score { get; } = (ScoreProvider)Require<IScoreProvider>();

    public JokerProvider Jokers { get; } = Require<JokerProvider>();

    /// <summary>Whether the deal has begun and not ended, and no window lies over it.</summary>
    public bool IsInPlay => Game.State is GameState.Start or GameState.InProgress && !flow.IsLeft && windows.GetTop() is GameScreen;

    /// <summary>Returns the deal of the active scene, or null.</summary>
    public static DebuggedDeal? Find() => GetInstance<DealFlow>() != null && GetInstance<WindowsManager>() != null ? new() : null;

    public void Win() => WhenCardsRest(flow.ForceWin);

    /// <summary>Ends the deal as a dead end would: a run loses its stage, any other deal gets the popup that a hint without a move opens.</summary>
    public void Lose() => WhenCardsRest(() =>
    {
        if (Game.GameMode == GameMode.HighScore)
        {
            hints.InvokeNoMoreMovesStageDebug();
            return;
        }
        windows.Open<NoMovesVc, string>(GameScreen.Id, isPopup: true);
        flow.OnNoMovesHinted();
    });

    void WhenCardsRest(Action end) => Deferred.WaitFor(() => !table.AreCardsMoving, () =>
    {
        if (IsInPlay) end();
    }, table);
}
