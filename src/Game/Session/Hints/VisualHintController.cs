using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.Game.Session;

/// <summary>Shows the suggested moves one after another: copies of the cards slide to where they would go.</summary>
public sealed class VisualHintController(
    HintController hintController, IHintProvider hintProvider, CorvaneGame game, IHintCards cards, HintAnimationSettings settings) : Component
{
    Routine? run;
    Action? land;
    bool lightsEmptyColumns;

    /// <summary>Raised when the copies of a hint take off, with its index and the number of hints.</summary>
    public event Action<int, int>? HintChanged;

    /// <summary>Raised when all hints were shown, or <see cref="Stop"/> broke them off.</summary>
    public event Action? HintAnimationsFinished;

    public HintAnimationSettings Settings => settings;

    public bool IsAnimating { get; private set; }

    /// <summary>Shows the hint; while one is being shown, breaks that off instead.</summary>
    /// <param name="hintModel">The hint; not needed to break one off.</param>
    /// <param name="showSpecialHint">Whether the target columns are lit as well.</param>
    public void ShowOrStopHint(HintModel? hintModel, bool showSpecialHint)
    {
        if (IsAnimating)
            BreakOff();
        else if (hintModel?.HintType is HintType.GeneralMoves or HintType.BackMoves)
            Show(hintModel.Hints, showSpecialHint);
        else if (hintModel?.HintType == HintType.EmptyColumn)
            LightEmptyColumns();
    }

    /// <summary>Shows the top cards of one column going to another; of a stock, the card that was opened last.</summary>
    public void ShowHint(int columnFromId, int columnToId, int numOfCards, bool showSpecialHint)
    {
        var source = game.ColumnProvider.GetColumn(columnFromId);
        var move = new Move(source, [.. source.Cards.Where(source.CanTake).TakeLast(numOfCards)], MoveType.Move) { Target = game.ColumnProvider.GetColumn(columnToId) };
        Show([new HintItem(move)], showSpecialHint);
    }

    /// <summary>Shows all moves as one motion, in which the steps of a plan build on one another.</summary>
    public void ShowChained(HintModel hint)
    {
        BreakOff();
        IsAnimating = true;
        var chain = new ChainedHintAnimation(cards, settings).Build(hint, (index, count) => HintChanged?.Invoke(index, count));
        land = () => chain.Kill();
        chain.On(this).OnCompleted(Stop);
    }

    public void RunTutorialHintAnimation(bool showSpecialHint) => ShowOrStopHint(hintProvider.GetHint(), showSpecialHint);

    /// <summary>Stops the hint's animation and removes its cards and highlights.</summary>
    public void Stop()
    {
        if (lightsEmptyColumns) hintController.ClearEffects();
        lightsEmptyColumns = false;
        if (!IsAnimating) return;
        BreakOff();
        HintAnimationsFinished?.Invoke();
    }

    protected override void OnDestroyed() => Stop();

    void LightEmptyColumns()
    {
        hintController.ClearEffects();
        hintController.AddEffectEmptyTableaux();
        lightsEmptyColumns = true;
    }

    void Show(List<HintItem> hints, bool showSpecialHint)
    {
        IsAnimating = true;
        run = Run(ShowAll([.. hints], showSpecialHint));
    }

    IEnumerator<Wait> ShowAll(List<HintItem> hints, bool showSpecialHint)
    {
        for (var i = 0; i < hints.Count; i++)
        {
            var move = hints[i].Move;
            if (showSpecialHint)
                hintController.AddSpecialHint(move.Target!);
            TakeOff(move, move.Target!);
            HintChanged?.Invoke(i, hints.Count);
            yield return Wait.Seconds(Settings.SingleHintDuration + Settings.NextHintDelay);
            Land();
        }
        run = null;
        cards.Clear();
        IsAnimating = false;
        HintAnimationsFinished?.Invoke();
    }

    void TakeOff(Move move, ICardsColumn target)
    {
        cards.ReserveRoom(target, move.Count);
        var copies = new List<SceneObject>();
        var flights = new List<Motion>();
        for (var i = 0; i < move.Count; i++)
        {
            if (cards.Copy(move.Cards[i], i + 1) is not { } copy) continue;
            copy.Active = true;
            copies.Add(copy);
            flights.Add(copy.MoveLocalTo(cards.GetCardPosition(target, target.CardsCount + i), Settings.SingleHintDuration));
        }
        land = () =>
        {
            flights.ForEach(flight => flight.Kill());
            copies.ForEach(copy => copy.Active = false);
            cards.ReserveRoom(target, 0);
        };
    }

    void Land()
    {
        land?.Invoke();
        land = null;
    }

    void BreakOff()
    {
        run?.Stop();
        run = null;
        Land();
        cards.Clear();
        IsAnimating = false;
    }
}
