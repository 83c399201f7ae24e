using Corvane.Core;
using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>Stores whether the player is told of a dead end, and chooses the message.</summary>
public sealed class NoMoreMovesProvider(IDataProvider dataProvider)
{
    const string ActiveKey = "no_more_moves_active";

    public bool NoMoreMovesActive
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            dataProvider.SetValue(ActiveKey, value);
        }
    } = dataProvider.GetValue(ActiveKey, true);

    /// <summary>What is left when no card on the table can move: the stock, or nothing. Rules without a stock have no words for it.</summary>
    public static (string? Key, HintType Type) GetHintKeyAndHintType(CorvaneGame game) => game.ColumnProvider.GetColumns(ColumnType.Waste) switch
    {
        [] => (null, HintType.NoMoves),
        [Waste { ClosedCount: > 0 }, ..] => ("hint_open_new_card", HintType.OpenCard),
        [Waste { IsSpent: false }, ..] => ("hint_flip_stock", HintType.TurnWaste),
        _ => ("hint_no_moves", HintType.NoMoves),
    };
}
