using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>Fills its object's <see cref="SizeHint"/> from the first of its settings that fits the device and the orientation.</summary>
public sealed class LiveOpsDeviceDependedLayoutElement(params LiveOpsDeviceDependedLayoutElement.DeviceSetting[] settings) : Component
{
    WindowsManager? manager;

    public sealed record DeviceSetting(
        bool IsTablet, LiveOpsLayoutElementSetting Setting, LumoScreenOrientation Orientation = LumoScreenOrientation.Everything);

    protected override void OnEnabled()
    {
        manager = Object.GetAbove<WindowsManager>();
        if (manager == null) return;
        manager.OrientationChanged += Apply;
        Apply(manager.Orientation);
    }

    protected override void OnDisabled() => manager?.OrientationChanged -= Apply;

    void Apply(LumoScreenOrientation orientation) =>
        Array.Find(settings, s => (s.Orientation & orientation) != 0 && s.IsTablet == manager?.IsTablet())
            ?.Setting.Apply(Get<SizeHint>() ?? Object.Add(new SizeHint()));
}

/// <summary>The values of a <see cref="SizeHint"/>; -1 leaves one to the layout.</summary>
public sealed record LiveOpsLayoutElementSetting(
    float MinWidth = -1,
    float MinHeight = -1,
    float PreferredWidth = -1,
    float PreferredHeight = -1,
    float FlexibleWidth = -1,
    float FlexibleHeight = -1,
    int LayoutPriority = 1)
{
    /// <summary>Writes the values; a preferred length also resizes the object at once.</summary>
    public void Apply(SizeHint hint)
    {
        hint.MinWidth = MinWidth;
        hint.MinHeight = MinHeight;
        hint.PreferredWidth = PreferredWidth;
        hint.PreferredHeight = PreferredHeight;
        hint.FlexibleWidth = FlexibleWidth;
        hint.FlexibleHeight = FlexibleHeight;
        hint.Priority = LayoutPriority;
        if (PreferredWidth > 0) hint.Object.Width = PreferredWidth;
        if (PreferredHeight > 0) hint.Object.Height = PreferredHeight;
    }
}
