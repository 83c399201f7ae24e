using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>Shows moves when the player asks for a hint, and names the rule that a refused move has broken.</summary>
public sealed class MoveAdvice(
    HintMessage message,
    GameController table,
    CoreGameController controller,
    IHintProvider hintProvider,
    VisualHintController hints,
    NoMoreMovesProvider deadEnds,
    IScoringGroups groups,
    EventManagerCorvane events,
    AudioManager audio) : Component
{
    /// <summary>The frames that the camera needs to fit the table under a new screen.</summary>
    const int FramesBeforeRepeat = 5;

    /// <summary>What waits to show a hint.</summary>
    Routine? pending;

    /// <summary>Raised when a hint was asked for and there is no move.</summary>
    public event Action? NoMovesFound;

    CorvaneGame Game => controller.Game;

    /// <summary>The tutorial has its own texts, and its own hints.</summary>
    bool IsTutorial => Game.GameMode == GameMode.Tutorial;

    /// <summary>Whether a hint without moves ends the deal. Only an edition without runs lets the player switch that off.</summary>
    bool EndsWithoutMoves => groups.NewLoop || Game.GameMode == GameMode.HighScore || deadEnds.NoMoreMovesActive;

    /// <summary>Shows what can be done now.</summary>
    public void ShowHint()
    {
        StopHint();
        var hint = hintProvider.GetHint();
        if (hintProvider.Search is { } unfinished)
        {
            pending = Run(ShowHint(unfinished));
            return;
        }
        var hasMoves = hint.HintType != HintType.NoMoves;
        events.SendHintUse("hint", hasMoves ? 1 : 0);
        if (!hasMoves && EndsWithoutMoves)
        {
            NoMovesFound?.Invoke();
            return;
        }
        Show(hint);
        controller.ApplyHintPoints();
        audio.PlaySound(SoundType.Hint);
        Game.Stats.UsedHintsCount++;
    }

    /// <summary>Shows the text of a key for a while.</summary>
    public void Say(string key)
    {
        if (IsTutorial) return;
        message.IsAutoHide = true;
        message.Write(key);
        message.Show();
    }

    /// <summary>Stops the hint animation, or the wait for one; the message stays.</summary>
    public void StopHint()
    {
        pending?.Stop();
        hints.Stop();
    }

    /// <summary>Stops the hint animation and hides the message.</summary>
    public void Clear()
    {
        StopHint();
        message.Hide();
    }

    protected override void OnCreated()
    {
        hints.HintChanged += CountHint;
        hints.HintAnimationsFinished += message.Hide;
        table.MissTap += Clear;
        table.CardsMover.MoveFinished += StopHint;
        table.CardsMover.MoveFailed += OnMoveFailed;
    }

    /// <summary>A hint that was running when the phone was turned begins again on the new screen.</summary>
    protected override void OnStarted()
    {
        if (IsTutorial || !hints.IsAnimating) return;
        StopHint();
        pending = Deferred.WaitFrames(FramesBeforeRepeat, () => Show(hintProvider.GetHint()), this);
    }

    protected override void OnDestroyed()
    {
        hints.HintChanged -= CountHint;
        hints.HintAnimationsFinished -= message.Hide;
        table.MissTap -= Clear;
        table.CardsMover.MoveFinished -= StopHint;
        table.CardsMover.MoveFailed -= OnMoveFailed;
    }

    IEnumerator<Wait> ShowHint(Task search)
    {
        yield return Wait.For(table.WaitFor(search));
        ShowHint();
    }

    void Show(HintModel hint)
    {
        switch (hint.HintType)
        {
            case HintType.NoMoves when !EndsWithoutMoves && NoMoreMovesProvider.GetHintKeyAndHintType(Game) is ({ } key, var type):
                ShowStock(type, key);
                break;
            case HintType.OpenCard or HintType.TurnWaste:
                ShowStock(hint.HintType, CorvaneLocalKeys.HintDealCards);
                break;
            case HintType.PutFreeCardOnJoker:
                table.ShowJokerEffectHint();
                Say(CorvaneLocalKeys.HintPutFreeCardOnJoker);
                break;
            case HintType.EmptyColumn:
                Say(CorvaneLocalKeys.HintMoveCardToEmptyColumn);
                hints.ShowOrStopHint(hint, showSpecialHint: false);
                break;
            case HintType.GeneralMoves or HintType.BackMoves:
                message.IsAutoHide = false;
                CountHint(0, hint.Hints.Count);
                message.Show();
                hints.ShowOrStopHint(hint, showSpecialHint: false);
                break;
        }
    }

    void ShowStock(HintType type, string key)
    {
        if (type == HintType.TurnWaste && Game.PassesLimitProvider.IsPassesLimitReached && deadEnds.NoMoreMovesActive)
        {
            NoMovesFound?.Invoke();
            return;
        }
        if (table.Stock is not { } stock) return;
        if (type != HintType.OpenCard) stock.SignRipple();
        else if (stock.Column.Cards.LastOrDefault(card => !card.IsOpened) is { } card) table.GetCardView(card).OnMoveFailed();
        Say(key);
    }

    void CountHint(int index, int count) => message.Write(CorvaneLocalKeys.HintMove, index + 1, count);

    void OnMoveFailed(Move? move, ColumnView? target)
    {
        if (BrokenRule.Find(move, target?.Column) is { } key) Say(key);
    }
}
