using Corvane.Game.Engine;
using Corvane.Ui;

namespace Corvane.Game.Session;

/// <summary>Finds the moves before or after which an interstitial may come, and reports those that finish a stage of the deal.</summary>
public sealed class MovePlacements(CoreGameController controller, AdsManagerCorvane ads, InputLocker inputLocker, EventManagerCorvane events)
{
    readonly CorvaneGame game = controller.Game;
    readonly InterstitialPlacementDealCards dealCards = new(ads, inputLocker, controller.Game);
    readonly InterstitialPlacementSpiderFoundation spiderFoundation = new(ads, inputLocker, controller.Game);
    readonly InterstitialPlacementFoundation foundation = new(ads, inputLocker, controller);
    readonly InterstitialPlacementWaste waste = new(ads, inputLocker, controller.Game);

    /// <summary>The tutorial and a deal that is auto-solved are neither interrupted nor reported.</summary>
    bool IsPlayed => game.GameMode != GameMode.Tutorial && !game.IsAutoSolveStarted;

    /// <summary>Returns the placement that must be shown before the move is applied, if any.</summary>
    public InterstitialPlacementBase? OnBeforeMove(Move move)
    {
        if (!IsPlayed) return null;
        if (move.MoveType == MoveType.Distribute) return dealCards.CanShowPlacement ? dealCards : null;
        if (move.MoveType != MoveType.AutoMove) return null;

        if (game.Moves is not [.., { MoveType: MoveType.Distribute }]) events.SendStageFinish(game.LevelNumber);
        var empty = game.ColumnProvider.GetColumns(ColumnType.Foundation).Count(column => column.CardsCount == 0);
        return empty >= 2 && spiderFoundation.CanShowPlacement ? spiderFoundation : null;
    }

    /// <summary>Returns the placement that may follow the applied move, and whether it locks the input.</summary>
    public (InterstitialPlacementBase Placement, bool LocksInput)? OnAfterMove(Move move)
    {
        if (!IsPlayed) return null;
        if (move is { MoveType: MoveType.Move, Target.ColumnType: ColumnType.Foundation })
        {
            if (move.Cards.Exists(card => card.Rank is CardRank.R7 or CardRank.K)) events.SendStageFinish(game.LevelNumber);
            if (foundation.IsAvailable) foundation.FoundationMovingCardsCount = move.Count;
            return foundation.CanShowPlacement ? (foundation, false) : null;
        }
        if (move.MoveType != MoveType.TurnBack || !waste.IsAvailable) return null;
        waste.CardsCount = move.Count;
        waste.RepositionedCardsCount = 0;
        return waste.CanShowPlacement ? (waste, true) : null;
    }

    /// <summary>Shows a placement with the clock stopped and the banner hidden.</summary>
    /// <param name="placement">The placement.</param>
    /// <param name="hideHud">Fades the game screen out, and calls when it is gone.</param>
    /// <param name="showHud">Fades it in again.</param>
    /// <param name="onFinished">Called when the deal can go on.</param>
    public void Show(InterstitialPlacementBase placement, Action<Action> hideHud, Action<Action> showHud, Action onFinished)
    {
        controller.PauseTimer();
        ads.HideBanner();
        hideHud(() => placement.ShowInterstitial(() =>
        {
            ads.ShowBanner();
            showHud(() =>
            {
                controller.UnPauseTimer();
                onFinished();
            });
        }));
    }
}
