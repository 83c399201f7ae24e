using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Adapters;

/// <summary>What the results of a deal show of the tournaments.</summary>
public interface IResultsTournament
{
    bool HasActiveAndVisibleTournament { get; }

    /// <summary>Builds the widget as a child of a column that is about 340 wide and stands on a dark ground.</summary>
    /// <param name="column">The column; the widget says how high it wishes to be.</param>
    /// <param name="seeAllClicked">Called when the widget takes the player to the tournament.</param>
    AbstractWidgetController AddWidget(SceneObject column, Action seeAllClicked);

    /// <summary>Shows the popup of a tournament that has ended, if one waits.</summary>
    void ShowPendingPopUp();
}
