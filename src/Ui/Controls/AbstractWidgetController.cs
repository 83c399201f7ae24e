using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>A part of a window that another module brings along; the window shows it and gives it input.</summary>
public abstract class AbstractWidgetController : Component
{
    public abstract event Action? OnShow;
    public abstract event Action? OnHide;

    /// <summary>Fades the whole widget.</summary>
    public abstract Group Group { get; }

    /// <summary>What holds its content.</summary>
    public abstract SceneObject ContentParent { get; }

    public abstract void Init();
    public abstract void Subscribe();
    public abstract void Unsubscribe();
    public abstract void Show();
    public abstract void Hide();
}
