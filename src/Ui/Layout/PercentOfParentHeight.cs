using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Keeps its object at a part of its parent's height, counted from the lower edge or from the safe area's edge.</summary>
public sealed class PercentOfParentHeight : Component
{
    float percent;
    float? percentOnLandscape;

    public float Percent
    {
        get => percent;
        set
        {
            percent = value;
            Calculate();
        }
    }

    /// <summary>The percentage in a wide window; null is the same as in a tall one.</summary>
    public float? PercentOnLandscape
    {
        get => percentOnLandscape;
        set
        {
            percentOnLandscape = value;
            Calculate();
        }
    }

    public SafeAreaBorders? SafeArea { get; init; }

    protected override void OnStarted()
    {
        if (SafeArea != null) SafeArea.Applied += Calculate;
        Calculate();
    }

    protected override void OnResized() => Calculate();

    protected override void OnDestroyed()
    {
        if (SafeArea != null) SafeArea.Applied -= Calculate;
    }

    void Calculate()
    {
        if (Object?.Parent is not { } parent) return;
        var share = Stage.Screen.IsWide ? percentOnLandscape ?? percent : percent;
        var covered = SafeArea is { IsApplied: true, Bottom: { } bottom } ? bottom.Height : 0;
        Object.Y = parent.Height * (share / 100 - Object.AnchorMin.Y) + covered;
    }
}
