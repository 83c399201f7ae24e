/*
 * Places the cells of one list row by hand, at a fixed width each. SetData adds cells until there
 * are enough and hides the surplus, so a pooled row keeps as many as its longest use needed. When
 * the list recycles the row, the tab calls Deactivate, which gives the pictures back but keeps the
 * cells.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Awards;

/// <summary>A row of cells, which it keeps and refills when it is used for other awards.</summary>
sealed class AwardsRowView(AwardsManager awards) : Component
{
    const float ShelfCorner = 12;

    readonly List<AwardCell> cells = [];

    /// <summary>The shaded ground of a row of cups.</summary>
    public required SceneObject Shelf { get; init; }

    public static AwardsRowView Build(SceneObject row, AwardsManager awards)
    {
        var shelf = row.AddChild("Shelf");
        shelf.Add(new Panel(Color.White, ShelfCorner) { TakesClicks = false });
        shelf.Add(new ThemedGradient(AwardsThemeColorsKey.dc_background_row_top, AwardsThemeColorsKey.dc_background_row_down));
        return row.Add(new AwardsRowView(awards) { Shelf = shelf });
    }

    public void SetData(AwardLook[] looks, float margin, float cellWidth)
    {
        // Needs at least one look; the rows builder cuts its rows with Chunk, which yields no
        // empty ones.
        Shelf.Active = looks[0].Pictured is AwardChallenge;
        Shelf.Fill(margin, 0, margin);
        while (cells.Count < looks.Length) Object.AddChild("Cell", o => cells.Add(AwardCell.Build(o.Fill(), awards)));
        foreach (var (index, look) in looks.Index())
        {
            // With margin 12 and width 122, the third cell starts at 256.
            cells[index].Object.Inset(Edge.Left, margin + index * cellWidth, cellWidth);
            cells[index].SetData(look);
        }
        foreach (var cell in cells.Skip(looks.Length)) cell.Deactivate();
    }

    public void Deactivate() => cells.ForEach(cell => cell.Deactivate());
}
