/*
 * Lets a deal be played by its rules alone, with no views and no waiting. Build puts the table
 * into a scene and enters it in GameSceneContext for three roles. AddTable passes on the deal
 * through Show, which must run before Play because the controller and hints are null until then.
 * What concerns only the picture is left empty.
 */
using System.Numerics;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Workshop.Play;

namespace Corvane.Tests;

/// <summary>A table without a picture, whose cards are at once where they go.</summary>
sealed class UnseenTable : Component, IGameTable, IColumnHighlights, IHintCards
{
    /// <summary>
    /// Filled by ApplyAutoMoveWithMaxMoveDelay and handed to HeadlessDeal.Play together with the
    /// player's move.
    /// </summary>
    readonly Queue<Move> autoMoves = [];
    CoreGameController controller = null!;
    HintController hints = null!;

    public bool AreCardsMoving => false;

    public static void Build(Scene scene) => scene.Root.AddChild("Table", o =>
    {
        var table = o.Add(new UnseenTable());
        o.Add(new GameSceneContext { AddTable = (deal, _) => table.Show(deal), Highlights = table, HintCards = table });
    });

    UnseenTable Show(TableDeal deal)
    {
        controller = deal.Controller;
        hints = deal.Hints;
        return this;
    }

    public void StartGame()
    {
    }

    /// <summary>Plays the move, and sends home the runs that it completed.</summary>
    public void Play(Move move)
    {
        HeadlessDeal.Play(controller, move, autoMoves);
        // Comes after the move and its automatic ones, so that hints are sought for the final
        // position.
        hints.UpdateHints();
    }

    public void ApplyAutoMoveWithMaxMoveDelay(Move autoMove) => autoMoves.Enqueue(autoMove);

    public void BringJoker(Card joker)
    {
    }

    public void Celebrate(Action onEnded)
    {
    }

    public void Add(ICardsColumn column)
    {
    }

    void IHintCards.SetShown(Card card, bool isShown)
    {
    }

    public void ReserveRoom(ICardsColumn column, int count)
    {
    }

    public SceneObject? Copy(Card card, int order) => null;

    public Vector2 GetCardPosition(ICardsColumn column, int place) => default;

    public void Clear()
    {
    }
}
