using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>On the content of a scroll view: keeps the last line in sight as lines are added, unless the reader has scrolled away from it.</summary>
sealed class FollowsEnd : Component
{
    const float Slack = 4;

    float lastHeight;

    protected override void OnResized()
    {
        var scroll = Object.GetAbove<ScrollView>()!;
        if (Object.Y + scroll.ViewSize.Y >= Math.Min(lastHeight, Object.Height) - Slack) scroll.Position = new(0, 0);
        lastHeight = Object.Height;
    }
}
