using System.Numerics;
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.Workshop.Play;

/// <summary>Plays the cards on the table of a host with the mouse.</summary>
public static class TablePlay
{
    /// <summary>Returns the pixel near the upper edge of the card that lies so many from the top of a column.</summary>
    public static Vector2 PlaceOfCard(this HeadlessHost host, ICardsColumn column, int fromTop = 1) => host.Do(() =>
    {
        var table = ProjectContext.Require<GameController>();
        var place = table.GetColumnView(column).GetCardPosition(Math.Max(0, column.CardsCount - fromTop));
        return table.Camera.Camera.ToScreen(place + new Vector2(0, CardView.Size.Y / 2 - 0.05f));
    });

    /// <summary>Drags the cards that the tutorial or the best hint names, or clicks the stock; returns false when nothing is advised.</summary>
    public static bool FollowAdvice(this HeadlessHost host)
    {
        var columns = host.Do(ProjectContext.Require<CoreGameController>).Game.ColumnProvider;
        var (move, deals) = host.Do(() => GetAdvice(host.Stage));
        if (move != null) host.Drag(host.PlaceOfCard(columns.GetColumn(move.IdFrom), move.NumOfCards), host.PlaceOfCard(columns.GetColumn(move.IdTo)), 0.05);
        else if (deals) host.Tap(host.PlaceOfCard(columns.GetColumns(ColumnType.Waste)[0]));
        return move != null || deals;
    }

    static (TutorialHint.GivenMove? Move, bool Deals) GetAdvice(Stage stage)
    {
        if (stage.Scenes.Find<TutorialHints>() is { } tutorial) return (tutorial.ShownMove, ProjectContext.Require<TutorialController>().Hint is TutorialHint.Deal);
        var hint = ProjectContext.Require<IHintProvider>().GetHint();
        return hint is { HintType: not HintType.OpenCard, Hints: [{ Move: { Target: { } target } move }, ..] }
            ? (new(move.Source.Id, target.Id, move.Count), false)
            : (null, hint.HintType == HintType.OpenCard);
    }
}
