using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>Collects the animations that a move asks for, and then plays them one after another in an <see cref="AnimationOrder"/>.</summary>
public sealed class GameScreenAnimationsHandler(
    GameController table,
    CoreGameController controller,
    HintController hints,
    IScoreProvider score,
    OrientationProvider orientation,
    IDeviceTypeProvider device,
    InputLocker inputLocker) : Component
{
    readonly HashSet<GameScreenAnimation> prepared = [];
    readonly List<GameScreenAnimation> waiting = [];
    GameScreenAnimation? current;
    Routine? endOfMove;
    (InterstitialPlacementBase Placement, bool LocksInput)? interstitial;
    InputLocker.InputLock? inputLock;
    bool isPaused;

    /// <summary>The celebration of records; null outside a run.</summary>
    public required RecordAnimation? Record { get; init; }

    public required NMMStageAnimation NoMoreMoves { get; init; }

    public required ToResultsAnimation ToResults { get; init; }

    public required GameScreenFadeOutAnimation FadeOut { get; init; }

    public required GameScreenFadeInAnimation FadeIn { get; init; }

    /// <summary>Requests an animation for the next execution; false when it is requested already.</summary>
    public bool AddAnimation(GameScreenAnimation animation) => prepared.Add(animation);

    /// <summary>Requests the text that ends a run, and calls when it is over.</summary>
    public void OnNoMoreMovesStage(Action onTold)
    {
        NoMoreMoves.OnComplete.Add(onTold);
        if (AddAnimation(NoMoreMoves)) ExecuteAfterMove();
    }

    /// <summary>Requests the fade-out and the fade-in, with an interstitial between them.</summary>
    public void OnGsInter(InterstitialPlacementBase placement, bool lockInput)
    {
        interstitial = (placement, lockInput);
        AddAnimation(FadeIn);
        AddAnimation(FadeOut);
    }

    /// <summary>Plays what was requested. A set that has no order stays requested.</summary>
    public void ExecuteAnimations()
    {
        if (AnimationOrder.Find(prepared.Select(animation => animation.Kind)) is not { } order) return;
        var next = order.Select(kind => prepared.First(animation => animation.Kind == kind)).ToList();
        prepared.Clear();
        CutShort();
        waiting.AddRange(next);
        PlayNext();
    }

    protected override void OnCreated()
    {
        table.CardsMover.MoveFinished += OnMoveCompleted;
        table.CardsMover.GsInter += OnGsInter;
        orientation.OrientationChanged += OnOrientationChanged;
        if (Record != null) hints.ToResults += OnToResults;
        FadeOut.OnStart.Add(OnFadeOutStart);
        FadeOut.OnComplete.Add(ShowInterstitial);
        FadeIn.OnComplete.Add(OnFadeInComplete);
    }

    protected override void OnDestroyed()
    {
        table.CardsMover.MoveFinished -= OnMoveCompleted;
        table.CardsMover.GsInter -= OnGsInter;
        orientation.OrientationChanged -= OnOrientationChanged;
        hints.ToResults -= OnToResults;
        endOfMove?.Stop();
        inputLock?.Unlock();
    }

    void OnMoveCompleted()
    {
        if (Record?.ShouldPlay(score.TotalScore) == true) AddAnimation(Record);
        ExecuteAfterMove();
    }

    void OnToResults()
    {
        hints.ToResults -= OnToResults;
        if (!ToResults.Shown) AddAnimation(ToResults);
    }

    /// <summary>The routine has no host, since one of this window would end when the settings cover it.</summary>
    void ExecuteAfterMove()
    {
        if (endOfMove is not { IsDone: false }) endOfMove = CoroutineManager.StartCor(AfterMove());
    }

    IEnumerator<Wait> AfterMove()
    {
        yield return Wait.EndOfFrame;
        yield return Wait.EndOfFrame;
        if (prepared.Contains(NoMoreMoves)) yield return Wait.Until(() => !table.AreCardsMoving);
        ExecuteAnimations();
    }

    /// <summary>Makes way for a new pass. Fades and the end of a run are never dropped: the screen would stay dark, or the run never end.</summary>
    void CutShort()
    {
        foreach (var animation in waiting.Where(animation => animation == Record || animation == ToResults).ToList())
        {
            waiting.Remove(animation);
            animation.PlayInstant();
        }
        current?.ForceComplete();
    }

    void PlayNext()
    {
        if (IsGone || isPaused || current != null || waiting.Count == 0) return;
        current = waiting[0];
        waiting.RemoveAt(0);
        current.OnComplete.Add(OnAnimationComplete);
        current.Play();
    }

    void OnAnimationComplete()
    {
        current?.OnComplete.Remove(OnAnimationComplete);
        current = null;
        PlayNext();
    }

    void OnFadeOutStart()
    {
        if (interstitial is { LocksInput: true }) inputLock = inputLocker.LockInput(lockGamePlayInput: true);
        controller.PauseTimer();
    }

    void ShowInterstitial()
    {
        if (interstitial is not { } asked) return;
        isPaused = true;
        asked.Placement.ShowInterstitial(() =>
        {
            isPaused = false;
            PlayNext();
        });
    }

    void OnFadeInComplete()
    {
        inputLock?.Unlock();
        controller.UnPauseTimer();
    }

    /// <summary>A phone gets a new screen instead.</summary>
    void OnOrientationChanged(LumoScreenOrientation _)
    {
        if (device.IsTablet()) current?.ForceComplete();
    }
}
