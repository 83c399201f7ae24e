namespace Corvane.Game.Engine;

/// <summary>Chooses the level of a deal and knows its cards.</summary>
public interface ILevelDataProvider
{
    int LevelNumber { get; }

    /// <summary>The cards in the order in which they are laid out: tableaux first, then the stock from its top down.</summary>
    List<CardDataModel> GetCards();

    void SelectRandomLevel();

    void SetLevelNumber(int levelNum);
}
