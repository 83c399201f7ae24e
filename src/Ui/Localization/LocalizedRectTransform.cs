using System.Numerics;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>
/// Mirrors its object in languages written from right to left. In a window, which is mirrored as a whole, that keeps
/// a picture as it is: put it on clocks, question marks and playing cards. Texts need nothing.
/// </summary>
public sealed class LocalizedRectTransform : Component
{
    Vector2 scale, pivot, position;

    /// <summary>Whether it also changes to the other side of its anchor.</summary>
    public bool NeedInversePosition { get; init; }

    protected override void OnCreated()
    {
        scale = Object.Scale;
        pivot = Object.Pivot;
        position = Object.Position;
        if (LocalizationController.Instance is not { } localization) return;
        localization.OnLanguageChange += Apply;
        Apply();
    }

    protected override void OnDestroyed()
    {
        if (LocalizationController.Instance is { } localization) localization.OnLanguageChange -= Apply;
    }

    void Apply()
    {
        var mirrored = LocalizationController.Instance!.IsArabic();
        Object.Scale = mirrored ? scale * new Vector2(-1, 1) : scale;
        Object.Pivot = mirrored ? pivot with { X = 1 - pivot.X } : pivot;
        if (NeedInversePosition) Object.Position = mirrored ? position with { X = -position.X } : position;
    }
}
