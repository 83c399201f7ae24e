using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Keeps a window's content inside the safe area.</summary>
public abstract class SafeAreaBase : Component
{
    /// <summary>Raised each time the content was fitted.</summary>
    public event Action? Applied;

    public bool IsApplied { get; private set; }

    /// <summary>Fits the content to the current safe area.</summary>
    public abstract void Apply();

    /// <summary>Called when the window has become tall or wide.</summary>
    public virtual void OnRotate(LumoScreenOrientation orientation) { }

    protected void ReportApplied()
    {
        IsApplied = true;
        Applied?.Invoke();
    }
}
