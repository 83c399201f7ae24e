using System.Globalization;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Writes the frames per second into the caption on its object, every tenth frame. It begins switched off.</summary>
public sealed class GuiFpsView : Component
{
    const int Frames = 10;

    int count;
    float sum;

    Caption Text => Get<Caption>()!;

    /// <summary>Switches the measuring and its caption on or off.</summary>
    public void Show(bool isShown) => Enabled = Text.Enabled = isShown;

    protected override void OnCreated() => Show(false);

    protected override void OnUpdate()
    {
        // A resting stage makes only a few frames a second, which would say nothing of what it can do.
        Stage.FrameWithin(0);
        sum += Stage.Time.RealDelta;
        if (++count < Frames) return;

        Text.Text = (Frames / sum).ToString("F2", CultureInfo.InvariantCulture);
        count = 0;
        sum = 0;
    }
}
