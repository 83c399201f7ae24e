using Corvane.Stages;

namespace Corvane.Awards;

/// <summary>Cuts sections of awards into the rows that fit a width.</summary>
/// <param name="awards">Gives the cells their pictures.</param>
/// <param name="width">The tab's width.</param>
/// <param name="ruler">A caption in the style of the cells' titles, to measure them.</param>
sealed class AwardsRowsBuilder(AwardsManager awards, float width, Caption ruler)
{
    const float Space = 16, SectionSpace = 24;

    readonly List<AwardsRow> rows = [];
    readonly Dictionary<string, float> titleHeights = [];

    /// <summary>Three on a phone, four on a tablet's panel, six on a phone that lies on its side: each divides a year evenly.</summary>
    int CountInRow => width switch
    {
        < 520 => 3,
        < 800 => 4,
        _ => 6,
    };

    float Margin => CountInRow == 3 ? 12 : 36;

    float CellWidth => (width - 2 * Margin) / CountInRow;

    /// <summary>Adds a section; without awards it adds nothing.</summary>
    /// <param name="name">Its header, or null.</param>
    /// <param name="looks">Its awards in their order.</param>
    /// <param name="isSpaced">Whether there is room below the header and between the rows.</param>
    /// <param name="isDivided">Whether a line parts it from the section before.</param>
    public void AddSection(string? name, AwardLook[] looks, bool isSpaced = false, bool isDivided = false)
    {
        if (looks.Length == 0) return;
        if (rows.Count == 0) rows.Add(new SpaceRow(Space));
        else if (isDivided) rows.AddRange(new SpaceRow(SectionSpace), new LineRow(Margin), new SpaceRow(Space));
        else rows.Add(new SpaceRow(SectionSpace));
        if (name != null) rows.Add(new HeaderRow(name, Margin + 4));
        foreach (var inRow in looks.Chunk(CountInRow))
        {
            if (isSpaced && rows[^1] is not SpaceRow) rows.Add(new SpaceRow(Space));
            rows.Add(new CellsRow(inRow, awards, Margin, CellWidth, inRow.Max(HeightOf)));
        }
    }

    public List<AwardsRow> Finish() => rows.Count == 0 ? [] : [.. rows, new SpaceRow(Space)];

    /// <summary>Each title is typeset once, though every year repeats the same twelve.</summary>
    float HeightOf(AwardLook look)
    {
        if (!titleHeights.TryGetValue(look.Title, out var height)) titleHeights[look.Title] = height = AwardCell.MeasureTitle(look.Title, CellWidth, ruler);
        return AwardCell.HeightOf(look, height);
    }
}
