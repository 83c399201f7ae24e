using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>An animated transition from one window to the next.</summary>
public interface IWindowTransition
{
    void Transition(SceneObject oldWindow, SceneObject newWindow, Action onComplete);
}
