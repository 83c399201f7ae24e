using Corvane.Game.Engine;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Table;

/// <summary>What a move shows beside its flying cards: sparks and a flash on a foundation, and the points that it earned.</summary>
/// <param name="cards">The views of the cards.</param>
/// <param name="settings">How long they fly and turn.</param>
/// <param name="scores">What shows the points; none where they aren't shown.</param>
sealed class MoveEffects(CardViewProvider cards, CardAnimationSettings settings, ScoresVisualizer? scores)
{
    const double FlashInSeconds = 0.15, FlashHoldSeconds = 0.3, FlashOutSeconds = 0.3;

    static Spray Sparks => new()
    {
        Picture = "pictures/table/spark",
        Colors = [Felt.Gold, Felt.PaleGold],
        AtOnce = 26,
        Duration = 0.05f,
        Life = (0.35f, 0.6f),
        Size = (0.25f, 0.5f),
        SizeAtEnd = 0.3f,
        Speed = (2, 5),
        Drag = 0.95f,
    };

    /// <summary>Plays the effects of a move whose cards have just taken off.</summary>
    public void Play(Move move)
    {
        if (move.FirstCard is not { } card) return;
        var view = cards[card];
        var flight = settings.GetMoveTime(move.MoveType, view.Object.Position, view.Place);
        if (move is { MoveType: MoveType.Move, Target.ColumnType: ColumnType.Foundation }) Cheer(view, flight);
        if (move.Source.TopCard is { } uncovered) scores?.VisualizePoints(cards[uncovered].Place, move.AdditionalScore, settings.OpenDelay);
        scores?.VisualizePoints(view.Place, move.Score, flight);
    }

    /// <summary>Plays the sparks and flash. They stay on the foundation when the next card covers this one, and are left out of screenshots.</summary>
    static void Cheer(CardView view, float delay)
    {
        var light = view.Object.Parent!.AddChild("Cheer");
        light.Layer = TableLayers.InterfaceObjects;
        light.Position = view.Place;
        light.Size = CardView.SurroundingSize;
        var sorting = new Sorting(TableLayers.Selection, -1);
        var outline = light.Add(new Image("pictures/table/outline") { TakesClicks = false, Sorting = sorting, Color = Color.White.Alpha(0) });
        var sparks = light.AddChild("Sparks").Fill().Add(new Particles(Sparks) { TakesClicks = false, Sorting = sorting });
        new Sequence()
            .Pause(delay)
            .Call(sparks.Play)
            .Append(outline.FadeTo(1, FlashInSeconds).Ease(Ease.Linear))
            .Pause(FlashHoldSeconds)
            .Append(outline.FadeTo(0, FlashOutSeconds).Ease(Ease.Linear))
            .On(light)
            .OnCompleted(light.Destroy);
    }
}
