using Corvane.Core;
using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>The main screen's way into the current tournament. It stays after the end, until the result has been seen.</summary>
public sealed class TournamentsBanner(TournamentsController controller) : BaseBanner<TournamentsBannerView>
{
    bool isAllowed;

    /// <summary>Set by the main screen when no event is current, or once the event's banner has appeared. It is hidden until then.</summary>
    public bool IsBannerAllowed
    {
        get => isAllowed;
        set
        {
            isAllowed = value;
            UpdateBannerState();
        }
    }

    protected override void OnInitialize() => Object.Add(new ModuleTexts(null));

    protected override void OnBecomeVisible() { }

    protected override void OnSubscribe()
    {
        controller.TournamentUpdated += UpdateBannerState;
        // The tournament may have changed while a popup had the input.
        UpdateBannerState();
    }

    protected override void OnUnsubscribe() => controller.TournamentUpdated -= UpdateBannerState;

    protected override void OnFocused() => Deferred.DoNextFrame(UpdateBannerState, this);

    protected override void OnDestroyed()
    {
        OnUnsubscribe();
        LetGo();
    }

    protected override void UpdateBannerState()
    {
        if (!IsShown) return;
        var tournament = controller.CurrentTournament;
        if (!isAllowed || tournament == null || ViewFor(tournament) is not { } view)
        {
            SetBannerState(BannerState.Hidden, animated: isAllowed && tournament == null && controller.IsBannerActive, LetGo);
            return;
        }

        view.Describe(tournament);
        switch (tournament)
        {
            case { RealtimeState: TournamentState.Finished, IsBannerShown: true }:
                SetBannerState(BannerState.ActiveStub, animated: false, null);
                view.EnableActiveState(false);
                view.Timer.StopTimer();
                break;
            case { RealtimeState: TournamentState.Active, Silent: false }:
                SetBannerState(BannerState.Active, animated: !tournament.IsBannerShown, null);
                view.EnableActiveState(true);
                view.Timer.StartTimer(tournament, TournamentsContext.Require<FormatterUtils>());
                tournament.OnBannerShown();
                break;
            default:
                SetBannerState(BannerState.Hidden, animated: false, LetGo);
                break;
        }
    }

    protected override void OnStateUpdated()
    {
        if (State != BannerState.Hidden) controller.IsBannerActive = true;
        else if (!IsShown) LetGo();
    }

    /// <summary>Tells the controller that the banner has gone; the content of a tournament that ended meanwhile is unloaded now.</summary>
    void LetGo()
    {
        var heldContent = controller.IsBannerActive && controller.CurrentTournament == null;
        controller.IsBannerActive = false;
        if (heldContent) controller.UnloadResources();
    }

    /// <summary>Returns the view of a tournament, made again if the last one was another's; null if its content has no banner.</summary>
    TournamentsBannerView? ViewFor(TournamentEvent tournament)
    {
        if (BannerView?.EventId == tournament.Id) return BannerView;
        BannerView?.Object.Destroy();
        Get<ModuleTexts>()?.Texts = controller.Texts;
        BannerView = controller.GetUiTemplate<TournamentsBannerView>()?.MakeUnder(Object) as TournamentsBannerView;
        if (BannerView == null) return null;
        BannerView.EventId = tournament.Id;
        BannerView.Button.Clicked += OnClicked;
        BannerView.Timer.Finished += UpdateBannerState;
        return BannerView;
    }

    void OnClicked()
    {
        controller.PlayClick();
        controller.OnBannerClicked();
    }
}
