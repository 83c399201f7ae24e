using System.Numerics;
using Corvane.Game.Engine;

namespace Corvane.Game.Table;

/// <summary>Finds the places of a column's cards. A long pile closes up, but its ranks can be read as long as there is room.</summary>
public sealed class CardsPositionCalculator(ICardsColumn column, ColumnViewData layout)
{
    /// <summary>How a pile closes up, one stage after the other: which cards draw together, and how much of each stays in sight.</summary>
    static readonly (CardKind Kind, float InSight)[] Stages =
    [
        (CardKind.Closed, 0.2f),
        (CardKind.Open, 0.62f),
        (CardKind.Closed, 0.14f),
        (CardKind.Open, 0.4f),
        (CardKind.Closed | CardKind.Open, 0),
    ];

    readonly List<Vector2> positions = [];
    readonly List<(CardKind Kind, float Length)> steps = [];

    [Flags]
    enum CardKind
    {
        /// <summary>Face-down cards.</summary>
        Closed = 1,

        /// <summary>Face-up cards.</summary>
        Open = 2,
    }

    /// <summary>The place of each card from the bottom up, then those kept free for the copies of a hint.</summary>
    public IReadOnlyList<Vector2> CardsPositions => positions;

    /// <summary>Lays the cards out so that the pile is no longer than this.</summary>
    public void CalculateCardsPositions(float maxColumnLength, int hintCards)
    {
        positions.Clear();
        if (layout.OpenedStep is not { } opened || layout.ClosedStep is not { } closed)
        {
            // The opened cards of a stock are counted from the one that can be taken.
            var closedCount = (column as Waste)?.ClosedCount ?? column.CardsCount;
            for (var i = 0; i < column.CardsCount; i++)
                positions.Add(layout.GetCardPosition(column, column.Cards[i], i < closedCount ? i : i - closedCount));
            return;
        }
        steps.Clear();
        for (var i = 0; i < column.CardsCount + hintCards; i++)
        {
            var kind = i >= column.CardsCount || column.Cards[i].IsOpened ? CardKind.Open : CardKind.Closed;
            steps.Add((kind, (kind == CardKind.Closed ? closed : opened).Length()));
        }
        CloseUp(maxColumnLength);
        var at = layout.Position;
        foreach (var (kind, length) in steps)
        {
            positions.Add(at);
            if (length > 0) at += Vector2.Normalize(kind == CardKind.Closed ? closed : opened) * length;
        }
    }

    void CloseUp(float maxLength)
    {
        // Nothing lies on the last card.
        var covered = steps.Count - 1;
        var excess = -maxLength;
        for (var i = 0; i < covered; i++)
            excess += steps[i].Length;
        foreach (var (kinds, inSight) in Stages)
        {
            if (excess <= 0) return;
            var spare = 0f;
            for (var i = 0; i < covered; i++)
                spare += SpareOf(steps[i]);
            if (spare == 0) continue;
            var share = MathF.Min(excess / spare, 1);
            for (var i = 0; i < covered; i++)
                steps[i] = steps[i] with { Length = steps[i].Length - SpareOf(steps[i]) * share };
            excess -= spare * share;

            float SpareOf((CardKind Kind, float Length) step) => kinds.HasFlag(step.Kind) ? MathF.Max(step.Length - inSight, 0) : 0;
        }
    }
}
