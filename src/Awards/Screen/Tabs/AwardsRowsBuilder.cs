using Corvane.Stages;

namespace Corvane.Awards;

/// <summary>Cuts sections of awards into the rows that fit a width.</summary>
/// <param name="width">The tab's width.</param>
/// <param name="ruler">A caption in the style of the cells' titles, to measure them.</param>
sealed class AwardsRowsBuilder(float width, Caption ruler)
{
    const float EdgeSpace = 16, SectionSpace = 24;

    /// <summary>Three or four in a row both divide a year evenly.</summary>
    const float FourInRowFrom = 520;

    readonly List<AwardsRow> rows = [];

    int CountInRow => width < FourInRowFrom ? 3 : 4;

    float Margin => width < FourInRowFrom ? 12 : 36;

    /// <summary>Adds a section, with a header if it has a name. Without awards it adds nothing.</summary>
    public void AddSection(string? name, AwardLook[] looks, AwardsManager awards, float spaceBetween = 0)
    {
        if (looks.Length == 0) return;
        rows.Add(new SpaceRow(rows.Count == 0 ? EdgeSpace : SectionSpace));
        if (name != null) rows.Add(new HeaderRow(name, Margin + 4));
        var cellWidth = (width - 2 * Margin) / CountInRow;
        foreach (var (index, inRow) in looks.Chunk(CountInRow).Index())
        {
            if (index > 0 && spaceBetween > 0) rows.Add(new SpaceRow(spaceBetween));
            rows.Add(new CellsRow(inRow, awards, Margin, cellWidth, inRow.Max(look => AwardCell.HeightOf(look, cellWidth, ruler))));
        }
    }

    public List<AwardsRow> Finish() => rows.Count == 0 ? [] : [.. rows, new SpaceRow(EdgeSpace)];
}
