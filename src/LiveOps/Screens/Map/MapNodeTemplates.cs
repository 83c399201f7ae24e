using System.Numerics;

namespace Corvane.LiveOps;

/// <summary>The shape of one piece of a stage.</summary>
/// <param name="Height">Its height on the map.</param>
/// <param name="Bends">Where the path turns; see <see cref="MapPath"/>.</param>
/// <param name="Slots">How far along the path its levels stand, from 0 to 1.</param>
/// <param name="Decorations">The places beside the path.</param>
public sealed record MapNodeTemplate(float Height, Vector2[] Bends, float[] Slots, params MapDecorationPlace[] Decorations)
{
    public int LevelsCapacity => Slots.Length;

    /// <summary>The indices of the slots that stay empty first when the piece holds fewer levels than it could.</summary>
    public int[] RemoveHoldersOrder { get; init; } = [];

    /// <summary>Returns the slots for so many levels. Where <see cref="RemoveHoldersOrder"/> names too few, the first slots stay empty.</summary>
    public IEnumerable<float> SlotsFor(int levels)
    {
        var empty = LevelsCapacity - levels;
        return RemoveHoldersOrder.Length >= empty
            ? Slots.Where((_, index) => !RemoveHoldersOrder.Take(empty).Contains(index))
            : Slots.Skip(empty);
    }
}

/// <summary>The pieces of which every stage is put together.</summary>
public sealed record MapNodeTemplates(MapNodeTemplate Start, MapNodeTemplate Middle, params MapNodeTemplate[] Finish)
{
    /// <summary>A path that winds from side to side, and leaves each stage in the middle, where the padlock stands.</summary>
    public static MapNodeTemplates Winding { get; } = new(
        new(290, [new(-1, 0.38f), new(1, 1)], [0.34f, 0.69f, 0.96f],
            new(PositionType.Bottom, 0.2f, 150, 140, 220, 260),
            new(PositionType.Left, 0.92f, 116, -124, -190, -250),
            new(PositionType.Left, 0.56f, 170, -300, -320, -400),
            new(PositionType.Left, 0.16f, 140, -440, -470, -530),
            new(PositionType.Right, 0.56f, 80, 156, 290, 330),
            new(PositionType.Right, 0.28f, 210, 380, 500, 480))
        {
            RemoveHoldersOrder = [1, 0],
        },
        new(300, [new(-1, 0.5f), new(1, 1)], [0.4f, 0.9f],
            new(PositionType.Left, 0.9f, 130, -130, -220, -330),
            new(PositionType.Right, 0.45f, 130, 120, 220, 330)),
        new(170, [new(0, 1)], [0.58f],
            new(PositionType.Left, 0.5f, 96, -300, -310, -520),
            new(PositionType.Right, 0.68f, 116, 130, 220, 240),
            new(PositionType.Right, 0.24f, 90, 300, 320, 390),
            new(PositionType.Right, 0.44f, 150, 440, 480, 530)),
        new(280, [new(0, 1)], [0.4f, 0.82f],
            new(PositionType.Left, 0.2f, 130, -130, -220, -330),
            new(PositionType.Right, 0.8f, 140, 120, 220, 330)));

    /// <summary>Returns the pieces of a stage from the bottom up, each with the number of levels that it holds.</summary>
    public IEnumerable<(MapNodeTemplate Template, int Levels)> Plan(int levelsCount)
    {
        if (levelsCount <= 0) yield break;
        var bySize = Finish.OrderBy(node => node.LevelsCapacity).ToList();
        var remainder = levelsCount > Start.LevelsCapacity ? (levelsCount - Start.LevelsCapacity - 1) % Middle.LevelsCapacity + 1 : 0;
        var finish = bySize.Find(node => node.LevelsCapacity >= remainder) ?? bySize[^1];

        // A stage never fits entirely into its first piece.
        var placed = Math.Min(Start.LevelsCapacity, levelsCount - 1);
        yield return (Start, placed);
        while (placed < levelsCount)
        {
            var template = placed < levelsCount - finish.LevelsCapacity - 1 ? Middle : finish;
            var levels = Math.Min(template.LevelsCapacity, levelsCount - placed);
            yield return (template, levels);
            placed += levels;
        }
    }
}
