using Corvane.Stages;

namespace Corvane.DailyChallenges;

/// <summary>A part of a page that stays in its place on the card while the page moves: only its content slides through it.</summary>
sealed class SlidingPanel
{
    readonly SceneObject frame;
    Box place;

    public SlidingPanel(SceneObject page, string name)
    {
        frame = page.AddChild(name);
        frame.Add(new Mask());
        Content = frame.AddChild("Content").Fill();
    }

    public SceneObject Content { get; }

    public void PlaceAt(Box box)
    {
        place = box;
        frame.PlaceAt(box);
    }

    /// <summary>Lays a child of the content on a rectangle of the card.</summary>
    public void Place(SceneObject child, Box onCard) => child.PlaceAt(Box.At(onCard.Center - place.Min, onCard.Size));

    /// <summary>Follows a page that has moved aside by a share of its width.</summary>
    public void Slide(float share)
    {
        frame.X = place.Center.X - share * frame.Parent!.Width;
        Content.X = share * place.Width;
    }
}
