using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>Lets an event's top and bottom colour run over the graphic on its object.</summary>
public class LiveOpsGradient(LiveOpsBundleData? bundle) : Component
{
    public bool IsReverse { get; init; }

    /// <summary>Returns the colours from top to bottom, or null when there are none.</summary>
    protected virtual (Color First, Color Second)? GetColors() => bundle == null ? null : (bundle.EventTopColor, bundle.EventBottomColor);

    protected override void OnCreated()
    {
        if (GetColors() is var (first, second)) Get<Graphic>()?.Gradient = IsReverse ? Gradient.Linear(second, first) : Gradient.Linear(first, second);
    }
}

/// <summary>As <see cref="LiveOpsGradient"/>, but with two colours of the theme if it has both.</summary>
public sealed class LiveOpsThemedGradient(LiveOpsBundleData? bundle, string key1, string key2) : LiveOpsGradient(bundle)
{
    protected override (Color First, Color Second)? GetColors() =>
        ThemeManager.GetColorStatic(key1, out var first) && ThemeManager.GetColorStatic(key2, out var second) ? (first, second) : base.GetColors();
}
