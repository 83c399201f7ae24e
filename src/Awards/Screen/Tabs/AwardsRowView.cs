using Corvane.Stages;

namespace Corvane.Awards;

/// <summary>A row of cells, which it keeps and refills when it is used for other awards.</summary>
sealed class AwardsRowView(AwardsManager awards) : Component
{
    readonly List<AwardCell> cells = [];

    public void SetData(AwardLook[] looks, float margin, float cellWidth)
    {
        while (cells.Count < looks.Length) Object.AddChild("Cell", o => cells.Add(AwardCell.Build(o.Fill(), awards)));
        foreach (var (index, look) in looks.Index())
        {
            cells[index].Object.Inset(Edge.Left, margin + index * cellWidth, cellWidth);
            cells[index].SetData(look);
        }
        foreach (var cell in cells.Skip(looks.Length)) cell.Deactivate();
    }

    public void Deactivate() => cells.ForEach(cell => cell.Deactivate());
}
