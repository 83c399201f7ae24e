namespace Corvane.DailyChallenges;

/// <summary>A record that one cell of a list shows.</summary>
public interface ICellData
{
    /// <summary>Returns the cell's length in the direction that the list scrolls.</summary>
    float GetCellSize();

    /// <summary>Returns the id of the template that the cell is made from.</summary>
    int GetTemplateId();
}
