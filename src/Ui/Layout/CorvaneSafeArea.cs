using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Keeps a rectangle on a full-screen canvas inside the safe area at the top and the bottom.</summary>
public sealed class CorvaneSafeArea : SafeAreaBase
{
    Box fitted;

    /// <summary>Whether nothing happens before the owner calls <see cref="SafeAreaBase.Apply"/>.</summary>
    public bool ManualApply { get; init; }

    /// <summary>Whether the rectangle reaches the upper edge of the screen all the same.</summary>
    public bool IgnoreTop { get; set; }

    /// <summary>Whether the rectangle reaches the lower edge of the screen all the same.</summary>
    public bool IgnoreBottom { get; set; }

    public override void Apply()
    {
        var sheet = Object.Parent!.Size;
        var area = fitted = ScreenUtils.ScaledSafeArea(sheet);
        Object.AnchorMin = Object.AnchorMin with { Y = 0 };
        Object.AnchorMax = Object.AnchorMax with { Y = 1 };
        Object.LowerLeft = Object.LowerLeft with { Y = IgnoreBottom ? 0 : area.Min.Y };
        Object.UpperRight = Object.UpperRight with { Y = IgnoreTop ? 0 : area.Max.Y - sheet.Y };
        ReportApplied();
    }

    protected override void OnStarted()
    {
        if (!ManualApply) Apply();
    }

    protected override void OnLateUpdate()
    {
        if (IsApplied && fitted != ScreenUtils.ScaledSafeArea(Object.Parent!.Size)) Apply();
    }
}
