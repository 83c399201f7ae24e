using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>Fills its object's <see cref="SizeHint"/> from the first of its settings that fits the device and the orientation.</summary>
public sealed class LiveOpsDeviceDependedLayoutElement(params LiveOpsDeviceDependedLayoutElement.DeviceSetting[] settings) : Component
{
    WindowsManager? manager;

    public sealed record DeviceSetting(
        bool IsTablet, LayoutElementSettings Setting, LumoScreenOrientation Orientation = LumoScreenOrientation.Everything);

    protected override void OnEnabled()
    {
        manager = Object.GetAbove<WindowsManager>();
        if (manager == null) return;
        manager.OrientationChanged += Apply;
        Apply(manager.Orientation);
    }

    protected override void OnDisabled() => manager?.OrientationChanged -= Apply;

    /// <summary>A preferred length also resizes the object at once.</summary>
    void Apply(LumoScreenOrientation orientation)
    {
        if (Array.Find(settings, s => (s.Orientation & orientation) != 0 && s.IsTablet == manager?.IsTablet())?.Setting is not { } values) return;
        values.Apply(Get<SizeHint>() ?? Object.Add(new SizeHint()));
        if (values.PreferredWidth > 0) Object.Width = values.PreferredWidth;
        if (values.PreferredHeight > 0) Object.Height = values.PreferredHeight;
    }
}
