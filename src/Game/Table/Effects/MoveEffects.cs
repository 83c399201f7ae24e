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
        var (first, last) = (cards[card], cards[move.Cards[^1]]);
        if (move.Target is { ColumnType: ColumnType.Foundation }) Cheer(last, (move.Count - 1) * move.MoveCardDelay + GetFlight(last));
        if (move.Source.TopCard is { } uncovered) scores?.VisualizePoints(cards[uncovered].Place, move.AdditionalScore, settings.OpenDelay);
        scores?.VisualizePoints(first.Place, move.Score, GetFlight(first));

        float GetFlight(CardView view) => settings.GetMoveTime(move.MoveType, view.Object.Position, view.Place);
    }

    /// <summary>Plays the sparks and flash. They stay on the foundation when the next card covers this one, and are left out of screenshots.</summary>
    static void Cheer(CardView view, float delay)
    {
        var light = view.Object.Parent!.AddChild("Cheer");
        light.Layer = TableLayers.InterfaceObjects;
        light.Size = CardView.SurroundingSize;
        light.Add(new FoundationLight(view));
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

/// <summary>Keeps a light on a card that has gone to a foundation, and ends it when the card is taken back.</summary>
sealed class FoundationLight(CardView view) : Component
{
    readonly int foundation = view.Card.ParentId;

    protected override void OnLateUpdate()
    {
        Object.Position = view.Place;
        if (view.Card.ParentId != foundation) Object.Destroy();
    }
}
