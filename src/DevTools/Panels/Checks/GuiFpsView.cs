using System.Globalization;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Writes the frames per second into the caption on its object, every tenth frame. It begins switched off.</summary>
public sealed class GuiFpsView : Component
{
    const int Frames = 10;

    int count;
    float sum;

    /// <summary>Switches the measuring on or off, and with it all that its object draws.</summary>
    public void Show(bool isShown)
    {
        Enabled = isShown;
        foreach (var graphic in Object.GetAllBelow<Graphic>()) graphic.Enabled = isShown;
    }

    protected override void OnCreated() => Show(false);

    protected override void OnUpdate()
    {
        // A resting stage makes only a few frames a second, which would say nothing of what it can do.
        Stage.FrameWithin(0);
        sum += Stage.Time.RealDelta;
        if (++count < Frames) return;

        Get<Caption>()!.Text = (Frames / sum).ToString("F2", CultureInfo.InvariantCulture);
        count = 0;
        sum = 0;
    }
}
