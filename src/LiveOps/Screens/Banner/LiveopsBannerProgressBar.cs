using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>A counter and a bar that show on a banner how far the player has come.</summary>
/// <param name="progressText">The counter.</param>
/// <param name="progressLine">The filled part of the bar; its parent is the whole bar.</param>
public sealed class LiveopsBannerProgressBar(EventText progressText, SceneObject progressLine) : Component
{
    public void UpdateValue(int current, int target)
    {
        var shown = Math.Clamp(current, 0, Math.Max(0, target));
        progressText.Show(shown, target);
        progressLine.Active = true;
        progressLine.Width = target > 0 ? progressLine.Parent!.Width * shown / target : 0;
    }
}
