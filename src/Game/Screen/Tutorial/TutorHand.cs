using System.Numerics;
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>The hand that shows on the table what the player is to do. Its places are those of the cards, so it keeps up with the window.</summary>
public sealed class TutorHand : Component
{
    const double FadeSeconds = 0.2, PressSeconds = 0.25;

    /// <summary>From the middle of a card to where the finger touches it, clear of rank and suit.</summary>
    static readonly Vector2 Touch = new(0.15f, -0.35f);

    Motion? motion;

    public required Image Image { get; init; }

    public static TutorHand Build(SceneObject o)
    {
        o.Size = new(1.62f, 1.89f);
        o.Pivot = new(0.38f, 0.9f);
        var image = new Image("pictures/table/hand") { Color = Color.White.Alpha(0), TakesClicks = false, Sorting = new(TableLayers.Selection, 1000) };
        return o.Add(new TutorHand { Image = o.Add(image) });
    }

    /// <summary>Goes along with a card from one place to another.</summary>
    public void Drag(Vector2 from, Vector2 to, double seconds) =>
        Begin(from).Join(Object.MoveTo(to + Touch, seconds)).Pause(PressSeconds).Append(Image.FadeTo(0, FadeSeconds));

    /// <summary>Presses a card twice.</summary>
    public void Tap(Vector2 place) =>
        Begin(place).Append(Object.ScaleTo(0.85f, PressSeconds).Repeat(4, Repeat.ThereAndBack)).Pause(PressSeconds).Append(Image.FadeTo(0, FadeSeconds));

    /// <summary>Rests on a card.</summary>
    public void Point(Vector2 place) => Begin(place);

    public void Hide()
    {
        motion?.Kill();
        motion = Image.FadeTo(0, FadeSeconds / 2);
    }

    Sequence Begin(Vector2 place)
    {
        motion?.Kill();
        Object.Position = place + Touch;
        Object.Scale = Vector2.One;
        var sequence = new Sequence().Append(Image.FadeTo(1, FadeSeconds));
        motion = sequence;
        return sequence;
    }
}
