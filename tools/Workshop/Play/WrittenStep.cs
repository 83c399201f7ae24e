using Corvane.Game.Engine;

namespace Corvane.Workshop.Play;

/// <summary>Reads a step of a solution: "deal", or the pile taken from, the pile laid on and the number of cards in hexadecimal.</summary>
public static class WrittenStep
{
    /// <summary>Returns the move that the step stands for, whether the rules allow it or not.</summary>
    public static Move ToMove(string step, CorvaneGame game)
    {
        if (step == "deal") return game.ColumnProvider.GetColumns(ColumnType.Waste)[0].GetMove(null)!;
        var piles = game.ColumnProvider.GetColumns(ColumnType.Tableau);
        var move = ((Tableau)piles[step[0] - '0']).GetTopMove(Convert.ToInt32(step[2..], 16));
        move.Target = piles[step[1] - '0'];
        return move;
    }
}
