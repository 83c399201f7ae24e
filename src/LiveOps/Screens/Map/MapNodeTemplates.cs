using System.Numerics;

namespace Corvane.LiveOps;

/// <summary>The shape of one piece of a stage.</summary>
/// <param name="Height">Its height on the map.</param>
/// <param name="Bends">Where the path turns; see <see cref="MapPath"/>.</param>
/// <param name="Slots">The heights of the levels on the path, from 0 to 1.</param>
/// <param name="Decorations">The places beside the path.</param>
public sealed record MapNodeTemplate(float Height, Vector2[] Bends, float[] Slots, params MapDecorationPlace[] Decorations)
{
    public int LevelsCapacity => Slots.Length;
}

/// <summary>The pieces of which every stage is put together.</summary>
public sealed record MapNodeTemplates(MapNodeTemplate Start, MapNodeTemplate Middle, params MapNodeTemplate[] Finish)
{
    /// <summary>A path that winds from side to side.</summary>
    public static MapNodeTemplates Winding { get; } = new(
        new(390, [new(-1, 0.3f), new(1, 1)], [0.24f, 0.64f, 0.98f],
            new(PositionType.Bottom, 0.2f, 150, 110, 180, 230),
            new(PositionType.Left, 0.9f, 130, -116, -170, -170),
            new(PositionType.Left, 0.5f, 160, -300, -310, -410),
            new(PositionType.Left, 0.06f, 130, -440, -470, -530),
            new(PositionType.Right, 0.66f, 96, 160, 280, 350),
            new(PositionType.Right, 0.3f, 210, 380, 500, 490)),
        new(400, [new(-1, 0.5f), new(1, 1)], [0.36f, 0.84f],
            new(PositionType.Left, 0.9f, 130, -130, -220, -330),
            new(PositionType.Right, 0.5f, 130, 120, 220, 330)),
        new(260, [new(-1, 1)], [0.72f],
            new(PositionType.Left, 0.4f, 120, -300, -300, -500),
            new(PositionType.Right, 0.74f, 140, 116, 160, 150),
            new(PositionType.Right, 0.5f, 120, 300, 320, 350),
            new(PositionType.Right, 0.66f, 170, 440, 480, 520)),
        new(340, [new(-1, 1)], [0.42f, 0.84f],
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
