using Corvane.Game.Engine;
using Corvane.Ui;

namespace Corvane.Game.Session;

/// <summary>Before a deal, except the tutorial and a stage that is played for a second chance.</summary>
public sealed class InterstitialPlacementStartGame(AdsManagerCorvane ads, InputLocker inputLocker, GamesManager games, HighScoreProvider highScore)
    : InterstitialPlacementBase(AdPlacement.LevelStart, ads, inputLocker)
{
    /// <summary>Skips the ad before the next deal, as after the tutorial.</summary>
    public bool Disabled { get; set; }

    public override bool ShouldShowInterstitial =>
        !Disabled && games.Game is { GameMode: not GameMode.Tutorial } && highScore.SecondChanceStage != highScore.CurrentStage;
}

/// <summary>After a won deal, before its results.</summary>
public sealed class InterstitialPlacementGameWin(AdsManagerCorvane ads, InputLocker inputLocker)
    : InterstitialPlacementBase(AdPlacement.GameWin, ads, inputLocker);

/// <summary>In the middle of a deal, as <see cref="InterstitialPacing"/> allows, and never once the deal can be auto-solved.</summary>
public abstract class InterstitialPlacementInProgress(AdPlacement placement, AdsManagerCorvane ads, InputLocker inputLocker, CorvaneGame game)
    : InterstitialPlacementBase(placement, ads, inputLocker)
{
    public override bool IsAvailable => Ads.Pacing.InterstitialsInProgressEnabled && base.IsAvailable;

    public override bool ShouldShowInterstitial => !game.Stats.AutoSolveShowed && Ads.Pacing.IsProgressInterstitialReady;

    protected CorvaneGame Game => game;

    protected override void OnAdStartedToShow() => Ads.Pacing.SetGsInterTimestamp();
}

/// <summary>Before the stock deals.</summary>
public sealed class InterstitialPlacementDealCards(AdsManagerCorvane ads, InputLocker inputLocker, CorvaneGame game)
    : InterstitialPlacementInProgress(AdPlacement.SpiderDealCards, ads, inputLocker, game);

/// <summary>Before a complete run goes to a foundation.</summary>
public sealed class InterstitialPlacementSpiderFoundation(AdsManagerCorvane ads, InputLocker inputLocker, CorvaneGame game)
    : InterstitialPlacementInProgress(AdPlacement.SpiderFoundation, ads, inputLocker, game);

/// <summary>In Klondike, after a seven or a king has reached a foundation, unless that king ends the deal.</summary>
public sealed class InterstitialPlacementFoundation(AdsManagerCorvane ads, InputLocker inputLocker, CoreGameController controller)
    : InterstitialPlacementInProgress(AdPlacement.Foundation, ads, inputLocker, controller.Game)
{
    /// <summary>How many cards are still on their way to the foundations; -1 once the ad has begun.</summary>
    public int FoundationMovingCardsCount { get; set; }

    public override bool ShouldShowInterstitial => base.ShouldShowInterstitial
        && Game.Moves is [.., var last] && IsMoveContainsTriggerCards(controller.MoveExecutor.GetMoveFromSerialized(last), Game);

    public static bool IsMoveContainsTriggerCards(Move move, CorvaneGame game)
    {
        if (move.Target?.ColumnType != ColumnType.Foundation) return false;
        if (move.Cards.Exists(card => card.Rank == CardRank.R7)) return true;
        return move.Cards.Exists(IsKing) && !game.ColumnProvider.GetColumns(ColumnType.Foundation).All(column => column.Cards.Any(IsKing));

        static bool IsKing(Card card) => card.Rank == CardRank.K;
    }

    protected override void OnAdStartedToShow()
    {
        FoundationMovingCardsCount = -1;
        base.OnAdStartedToShow();
    }
}

/// <summary>In Klondike, when the waste is turned over.</summary>
public sealed class InterstitialPlacementWaste(AdsManagerCorvane ads, InputLocker inputLocker, CorvaneGame game)
    : InterstitialPlacementInProgress(AdPlacement.Waste, ads, inputLocker, game)
{
    /// <summary>How many cards go back to the stock; -1 while none do.</summary>
    public int CardsCount { get; set; } = -1;

    /// <summary>How many of them have arrived.</summary>
    public int RepositionedCardsCount
    {
        get;
        set => field = CardsCount >= 0 ? value : field;
    }

    protected override void OnAdStartedToShow()
    {
        RepositionedCardsCount = 0;
        CardsCount = -1;
        base.OnAdStartedToShow();
    }
}
