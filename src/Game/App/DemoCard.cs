/*
 * Turns, drags and throws one card by starting motions on its object. OnCreated builds the shadow,
 * the face and the sound source that the other methods need. During a drag, Dragged keeps a
 * running speed, and DragEnded uses it to decide whether the card flies on or stays where it was
 * let go.
 */
using System.Numerics;
using Corvane.Stages;

namespace Corvane.Game.App;

/// <summary>A card that can be dragged, thrown, and turned over with a click.</summary>
public sealed class DemoCard(Picture face) : Component, IDraggable, IClickable
{
    Image image = null!;
    SoundSource sound = null!;
    Vector2 grip, speed;
    double movedAt;

    /// <summary>Its number in the pack.</summary>
    public int Place { get; set; }

    public bool IsFaceUp { get; private set; } = true;

    public void TurnOver(double delay = 0)
    {
        IsFaceUp = !IsFaceUp;
        Picture picture = IsFaceUp ? face : "pictures/backs/17";
        // The picture changes while the card stands edge-on, and the jump from 90 to -90 lets the
        // new side open unmirrored.
        new Sequence()
            .Append(Object.TurnTo(90, 0.1).Ease(Ease.InSine))
            .Call(() => (image.Picture, Object.Turn) = (picture, -90))
            .Append(Object.TurnTo(0, 0.1).Ease(Ease.OutSine))
            .Delay(delay);
    }

    public void Clicked(Pointer pointer)
    {
        Play("Flip");
        TurnOver();
    }

    public void DragStarted(Pointer pointer)
    {
        Stage.Motions.Kill(Object);
        Object.MoveToFront();
        speed = Vector2.Zero;
        grip = Object.Position - pointer.In(Object.Parent!);
    }

    public void Dragged(Pointer pointer)
    {
        var before = Object.Position;
        Object.Position = pointer.In(Object.Parent!) + grip;
        // The floor of 0.005 s keeps a very short or zero frame from giving a huge or infinite
        // speed.
        var now = (Object.Position - before) / Math.Max(0.005f, Stage.Time.Delta);
        speed = Vector2.Lerp(speed, now, 0.5f);
        movedAt = Stage.Time.Game;
    }

    public void DragEnded(Pointer pointer)
    {
        const float thrown = 300;
        // Only a drag updates the speed, so a card held still for over 0.1 s has an old one and
        // must not fly.
        if (speed.Length() < thrown || Stage.Time.Game - movedAt > 0.1) return;
        Play("Cards1");
        var room = (Object.Parent!.Size - Object.Size) / 2;
        // A speed of 800 carries the card 200 further, unless the parent's edge stops it sooner.
        var end = Vector2.Clamp(Object.Position + speed * 0.25f, -room, room);
        Object.MoveTo(end, 0.6).Ease(Ease.OutQuart);
        Object.AngleTo(Math.Clamp(speed.X * -0.02f, -30, 30), 0.6).Ease(Ease.OutQuart);
    }

    protected override void OnCreated()
    {
        Object.AddChild("Shadow").Fill(-3, -5, -3, -1).Add(new Panel(Color.Black.Alpha(0.12f), 12) { TakesClicks = false });
        image = Object.AddChild("Face").Fill().Add(new Image(face));
        sound = Object.Add(new SoundSource());
    }

    void Play(string name)
    {
        sound.Clip = Clip.Load("sounds/" + name);
        sound.Play();
    }
}
