using System.Numerics;
using Corvane.Game.Engine;

namespace Corvane.Game.Table;

/// <summary>Finds the places of a column's cards. A long pile closes up: cards that can't be played first.</summary>
public sealed class CardsPositionCalculator(ICardsColumn column, ColumnViewData layout)
{
    const int FewestCardsToSqueeze = 9;
    const float ErrorMargin = 0.01f;

    enum GroupType
    {
        /// <summary>Face-down cards.</summary>
        Closed,

        /// <summary>Face-up cards that are stuck, but form a run.</summary>
        StackBlocked,

        /// <summary>Other face-up cards that are stuck.</summary>
        Blocked,

        /// <summary>Cards that can be taken.</summary>
        Open,
    }

    readonly List<Vector2> positions = [];
    readonly List<Group> groups = [];

    /// <summary>The place of each card from the bottom up, then those kept free for the copies of a hint.</summary>
    public IReadOnlyList<Vector2> CardsPositions => positions;

    /// <summary>Lays the cards out so that the pile is no longer than this.</summary>
    public void CalculateCardsPositions(float maxColumnLength, int hintCards)
    {
        positions.Clear();
        if (layout.OpenedStep is not { } opened || layout.ClosedStep is not { } closed)
        {
            for (var i = 0; i < column.CardsCount; i++)
                positions.Add(layout.GetCardPosition(column, column.Cards[i], i));
            return;
        }
        var length = 0f;
        for (var i = 0; i < column.CardsCount - 1 + hintCards; i++)
            length -= (i >= column.CardsCount || column.Cards[i].IsOpened ? opened : closed).Y;
        if (column.CardsCount >= FewestCardsToSqueeze && length > maxColumnLength)
        {
            FindGroups();
            Squeeze(length - maxColumnLength, opened, closed);
            AddSqueezed(closed);
        }
        else
        {
            for (var (i, at) = (0, layout.Position); i < column.CardsCount; i++)
            {
                positions.Add(at);
                at += column.Cards[i].IsOpened ? opened : closed;
            }
        }
        for (var i = 0; i < hintCards; i++)
            positions.Add(positions.Count == 0 ? layout.Position : positions[^1] + opened);
    }

    void FindGroups()
    {
        groups.Clear();
        Card? previous = null;
        foreach (var card in column.Cards)
        {
            var last = groups.Count > 0 ? groups[^1] : null;
            var type = !card.IsOpened ? GroupType.Closed : card.CanMove ? GroupType.Open : GroupType.Blocked;
            if (type == GroupType.Blocked && previous is { IsOpened: true } && last!.Type != GroupType.Open)
            {
                if (previous.Suit == card.Suit && CorvaneConst.DescendingRank(previous.Rank) == card.Rank)
                {
                    type = GroupType.StackBlocked;
                    if (last.Type == GroupType.Blocked)
                    {
                        // The run began with the card before.
                        if (--last.Count == 0)
                            groups.Remove(last);
                        groups.Add(last = new Group(type) { Count = 1 });
                    }
                }
            }
            if (last == null || last.Type != type)
                groups.Add(last = new Group(type));
            last.Count++;
            previous = card;
        }
    }

    void Squeeze(float excess, Vector2 opened, Vector2 closed)
    {
        var (open, least) = (-opened.Y, -closed.Y);
        foreach (var group in groups)
            group.Step = group.Type == GroupType.Closed ? closed : opened;
        for (var i = 0; i < groups.Count - 1 && excess > ErrorMargin; i++)
        {
            var group = groups[i];
            if (group.Type == GroupType.Closed)
                continue;
            var step = MathF.Max(least, open - excess / group.Count);
            group.Step = opened with { Y = -step };
            excess -= (open - step) * group.Count;
        }
        // Still too long: whole groups collapse, and only the last one stays readable.
        for (var i = 0; i < groups.Count - 1 && excess > ErrorMargin; i++)
        {
            groups[i].Step = Vector2.Zero;
            excess -= least * (groups[i].Count - 1);
        }
        if (excess > ErrorMargin && groups[^1] is { Count: > 1 } last)
            last.Step = opened with { Y = -MathF.Max(least, open - excess / (last.Count - 1)) };
    }

    void AddSqueezed(Vector2 closed)
    {
        var at = layout.Position;
        foreach (var group in groups)
        {
            for (var i = 0; i < group.Count; i++)
            {
                positions.Add(at);
                // A collapsed group takes the room of one card.
                at += i == group.Count - 1 && group.Step == Vector2.Zero ? closed : group.Step;
            }
        }
    }

    sealed class Group(GroupType type)
    {
        public GroupType Type => type;
        public int Count { get; set; }
        public Vector2 Step { get; set; }
    }
}
