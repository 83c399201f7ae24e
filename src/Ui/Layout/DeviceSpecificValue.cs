using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>A value that is one on phones, and on tablets another for a tall window than for a wide one.</summary>
public sealed record DeviceSpecificValue<T>(T PhoneValue, T TabletPortraitValue, T TabletLandscapeValue)
{
    public T Value => !ScreenUtils.IsTablet ? PhoneValue : ScreenUtils.IsLandscape ? TabletLandscapeValue : TabletPortraitValue;
}

/// <summary>Applies such a value to its object, at once and whenever the window has become tall or wide: <c>o.Add(new DeviceSpecificComponent&lt;float&gt;(gaps, (o, gap) => o.Get&lt;Row&gt;()!.Spacing = gap))</c>.</summary>
public sealed class DeviceSpecificComponent<T>(DeviceSpecificValue<T> value, Action<SceneObject, T> apply) : Component
{
    WindowsManager? manager;

    protected override void OnCreated()
    {
        manager = Object.GetAbove<WindowsManager>();
        if (manager != null) manager.OrientationChanged += Apply;
        Apply(default);
    }

    protected override void OnDestroyed()
    {
        if (manager != null) manager.OrientationChanged -= Apply;
    }

    void Apply(LumoScreenOrientation orientation) => apply(Object, value.Value);
}
