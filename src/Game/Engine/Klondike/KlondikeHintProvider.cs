namespace Corvane.Game.Engine;

/// <summary>Finds one kind of move.</summary>
public interface IMovesProvider
{
    /// <summary>The moves of this kind. A provider that plans ahead may play them on the field.</summary>
    List<MoveModel> GetMoves(GameFieldModel field);
}

/// <summary>Finds hints for Klondike: every direct move at once, else a look into the stock, else a plan of several steps.</summary>
public sealed class KlondikeHintProvider : IHintProvider
{
    readonly CorvaneGame game;
    readonly IMovesProvider[] directMoves;
    readonly OpenWasteCardMovesProvider openWaste;
    readonly FoundationToTableauMovesProvider? foundationToTableau;
    readonly JokerMovesProvider joker = new();
    readonly PositionSet positions = new();

    /// <param name="game">The deal.</param>
    /// <param name="tutorial">What the tutorial's current step allows, if this is one.</param>
    public KlondikeHintProvider(CorvaneGame game, KlondikeTutorial? tutorial = null)
    {
        this.game = game;
        directMoves =
        [
            new TableauToFoundationMovesProvider(tutorial),
            new TableauToTableauMovesProvider(tutorial),
            new WasteToFoundationMovesProvider(),
            new WasteToTableauMovesProvider(tutorial),
        ];
        openWaste = new OpenWasteCardMovesProvider(game);
        // The tutorial never suggests taking cards back from a foundation.
        if (tutorial == null) foundationToTableau = new FoundationToTableauMovesProvider(game, positions);
    }

    public HintModel GetHint()
    {
        var field = new GameFieldModel(game);
        positions.Add(field.ToBytes());

        List<MoveModel> moves = [.. directMoves.SelectMany(provider => provider.GetMoves(field))];
        if (moves.Count > 0) return GetHintModel(moves);
        moves = openWaste.GetMoves(field);
        if (moves.Count > 0) return GetHintModel(moves);
        moves = foundationToTableau?.GetMoves(field.Clone()) ?? [];
        if (moves.Count > 0) return GetHintModel(moves, isPlan: true);
        moves = joker.GetMoves(field);
        return moves is [{ HintType: var type }, ..]
            ? GetHintModel(moves, isPlan: type == HintType.GeneralMoves)
            : new HintModel(HintType.NoMoves, []);
    }

    public void OnBeforeUndoMove() => positions.Remove(new GameFieldModel(game).ToBytes());

    /// <summary>Turns the moves into live ones. A card for the joker is a hint without moves: the player chooses.</summary>
    HintModel GetHintModel(List<MoveModel> moves, bool isPlan = false)
    {
        moves = moves.FindAll(move => move.HintType != HintType.PutFreeCardOnJoker);
        var type = moves switch
        {
            [] => HintType.PutFreeCardOnJoker,
            [.., { HintType: HintType.TurnWaste or HintType.OpenCard } last] => last.HintType,
            _ => HintType.GeneralMoves,
        };
        return new HintModel(type, moves.ConvertAll(CreateItem)) { IsMultiStageHint = isPlan };
    }

    HintItem CreateItem(MoveModel move)
    {
        // Later steps of a plan take cards that still lie elsewhere; with a single deck a card is known by its face.
        var cards = game.ColumnProvider.GetColumns().SelectMany(column => column.Cards).ToLookup(card => card.Model);
        return new HintItem(new Move(game.ColumnProvider.GetColumn(move.SourceId), move.Cards.ConvertAll(card => cards[card].First()), MoveType.Move)
        {
            Target = game.ColumnProvider.GetColumn(move.TargetId),
        });
    }
}
