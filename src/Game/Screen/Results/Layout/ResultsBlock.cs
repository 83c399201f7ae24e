using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>A column of a results screen that can fade and slide without moving its neighbours.</summary>
public sealed class ResultsBlock(Column column, Group group) : Component
{
    public static ResultsBlock Build(SceneObject parent, string name, bool isActive = true)
    {
        var o = parent.AddChild(name);
        o.Active = isActive;
        return o.Add(new ResultsBlock(o.Add(new Column { StretchesWidth = true }), o.Add(new Group())));
    }

    /// <summary>Hides the block until it slides in; meanwhile it takes no clicks.</summary>
    public void Hide()
    {
        group.Alpha = 0;
        group.TakesClicks = false;
    }

    /// <summary>Fades the block in while it comes to its place.</summary>
    /// <param name="offset">How far above its place it begins.</param>
    /// <param name="seconds">How long it takes.</param>
    public Motion SlideIn(float offset, double seconds) => Moves.Count(0, 1, seconds, share =>
    {
        var left = offset * (1 - share);
        column.Padding = new(Bottom: left, Top: -left);
        group.Alpha = share;
        group.TakesClicks = share > 0;
    });
}
