using System.Numerics;
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>The shadow under the cards that the player drags.</summary>
public sealed class HandShadow(SceneObject field)
{
    /// <summary>It fades before the fastest flight ends; otherwise it would be drawn over the card that has landed.</summary>
    const double RiseSeconds = 0.12, FallSeconds = 0.1;

    readonly Panel panel = field.AddChild("Hand shadow").Add(new Panel(Color.White.Alpha(0), CardView.Corner)
    {
        TakesClicks = false,
        Sorting = new(TableLayers.Selection, -2),
        Shadow = new(0.7f, 0.3f, Color.Black.Alpha(0.4f)),
    });

    CardView? lowest;
    Motion? fade;

    /// <summary>Puts it under a run; it stays with the run until the cards lie again.</summary>
    public void Rise(CardView[] run)
    {
        lowest = run[0];
        var (shadow, length) = (panel.Object, run[^1].Object.Position - run[0].Object.Position);
        shadow.SetParent(run[0].Object, keepWorld: false);
        // A little smaller than the cards, so that only what falls beside them is seen.
        shadow.Size = CardView.Size + Vector2.Abs(length) - new Vector2(0.1f);
        shadow.Position = length / 2;
        Fade(1, RiseSeconds);
    }

    public void Fall()
    {
        if (lowest != null) Fade(0, lowest.IsLying ? 0 : FallSeconds);
        lowest = null;
    }

    void Fade(float alpha, double seconds)
    {
        fade?.Kill();
        fade = panel.FadeTo(alpha, seconds);
    }
}
