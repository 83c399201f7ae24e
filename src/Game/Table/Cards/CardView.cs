using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>A card on the table: face or back, with its shadow while it is lifted.</summary>
public sealed class CardView(Card card, CardAnimationSettings settings) : Component
{
    /// <summary>The size of every card in table units.</summary>
    public static readonly Vector2 Size = new(2, 2.8f);

    /// <summary>The size of what is drawn around a card: the pictures of shadow and outline reach 16 of 200 beyond it.</summary>
    public static readonly Vector2 SurroundingSize = Size + new Vector2(Size.X * 0.16f);

    /// <summary>The radius of its corners.</summary>
    public const float Corner = 0.18f;

    /// <summary>The drawing orders that one card takes up.</summary>
    const int OrdersPerCard = 4;

    static readonly Color StuckColor = new(0.84f, 0.86f, 0.86f);

    Motion? flight, flip, shake;
    bool? isOpened;
    int order;
    string layer = TableLayers.Cards;

    public required Image Face { get; init; }
    public required Image Back { get; init; }
    public required Image Shadow { get; init; }
    public required HitBox Box { get; init; }

    public Card Card => card;

    /// <summary>True from take-off to landing.</summary>
    public bool IsMoving => flight is { IsActive: true };

    /// <summary>Where the card lies, or will when it has landed.</summary>
    public Vector2 Place { get; private set; }

    /// <summary>True while the card rests in its pile.</summary>
    public bool IsLying => IsInPile && !IsMoving;

    /// <summary>True unless the card is lifted: it may still slide within its pile.</summary>
    public bool IsInPile => layer == TableLayers.Cards;

    /// <summary>The column in which the card was last seen.</summary>
    public int? Pile { get; set; }

    /// <summary>Builds a card without pictures.</summary>
    public static CardView Build(SceneObject o, Card card, CardAnimationSettings settings)
    {
        o.Size = Size;
        o.Layer = TableLayers.CardHits;
        var shadow = o.AddChild("Shadow");
        shadow.Size = SurroundingSize;
        var view = o.Add(new CardView(card, settings)
        {
            Shadow = shadow.Add(new Image("pictures/table/shadow") { TakesClicks = false, Enabled = false }),
            Back = o.AddChild("Back").Fill().Add(new Image { TakesClicks = false }),
            Face = o.AddChild("Face").Fill().Add(new Image { TakesClicks = false }),
            Box = o.Add(new HitBox { Size = Size }),
        });
        view.ShowFace(card.IsOpened);
        view.SetHeld(false);
        return view;
    }

    /// <summary>Builds another view of the same card, without pictures.</summary>
    public CardView BuildCopy(SceneObject o) => Build(o, card, settings);

    /// <summary>Gives the card its place in the drawing order. It is taken up when the card next takes off or lies down, so that a run leaves its pile in order.</summary>
    public void SetOrder(int slot) => order = slot * OrdersPerCard;

    /// <summary>Whether the card is drawn over another one.</summary>
    public bool IsOver(CardView other) => (!IsInPile, order).CompareTo((!other.IsInPile, other.order)) > 0;

    /// <summary>Lifts the card over all that lie, or lays it back.</summary>
    public void SetHeld(bool held)
    {
        layer = held ? TableLayers.Selection : TableLayers.Cards;
        Shadow.Enabled = held;
        ApplyOrder();
    }

    /// <summary>Shows the back even if the card is face up, for the start of a deal.</summary>
    public void ShowBack() => ShowFace(false);

    /// <summary>Turns the card to its side: up with a short turn, down at once.</summary>
    public void UpdateState(float delay = 0)
    {
        if (isOpened == Card.IsOpened) return;
        flip?.Kill();
        if (!Card.IsOpened || !Object.IsActive)
        {
            ShowFace(Card.IsOpened);
            return;
        }
        // It can be taken while it still turns.
        isOpened = Box.Enabled = true;
        var half = settings.OpenDuration / 2;
        flip = new Sequence()
            .Append(Object.TurnTo(90, half).Ease(Ease.InSine))
            .Call(() => ShowFace(true))
            .Append(Object.TurnTo(0, half).Ease(Ease.OutSine))
            .Delay(settings.OpenDelay + delay)
            .On(Object);
    }

    /// <summary>Darkens a face-up card that can't be moved because of the cards on it.</summary>
    public void SetStuck(bool stuck) => Face.Color = stuck ? StuckColor : Color.White;

    /// <summary>Flies to a place, or slides there; "ended" is reported once, whatever happens on the way.</summary>
    public Motion DoMove(Vector2 target, float duration, float delay = 0, bool lifts = true)
    {
        StopMove();
        Place = target;
        flight = Object.MoveTo(target, duration).Ease(settings.CardMoveEase).Delay(delay).OnStarted(() => SetHeld(lifts)).OnEnded(Land);
        if (delay == 0) SetHeld(lifts);
        return flight;
    }

    /// <summary>Lays the card down at once.</summary>
    public void PutAt(Vector2 place)
    {
        StopMove();
        Place = Object.Position = place;
        Land();
    }

    /// <summary>Ends a flight or a shake where it is.</summary>
    public void StopMove()
    {
        shake?.Complete();
        flight?.Kill();
    }

    /// <summary>Shakes the card to show that its move was refused.</summary>
    public void OnMoveFailed()
    {
        if (!IsLying) return;
        shake?.Complete();
        shake = Object.PunchPosition(settings.FailedShakeDirection, settings.FailedAnimationDuration, settings.Vibrato, settings.Elasticity);
    }

    void Land()
    {
        flight = null;
        SetHeld(false);
    }

    void ShowFace(bool opened)
    {
        isOpened = opened;
        (Face.Enabled, Back.Enabled) = (opened, !opened);
        Box.Enabled = opened;
        if (flip is not { IsActive: true }) Object.Turn = 0;
    }

    void ApplyOrder()
    {
        Shadow.Sorting = new(layer, order);
        Back.Sorting = Face.Sorting = new(layer, order + 1);
    }
}
