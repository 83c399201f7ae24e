namespace Corvane.Ui;

/// <summary>A component on a window's object that animates its disappearance.</summary>
public interface IHideAnimation
{
    /// <summary>Runs <paramref name="hideLogic"/> when the window shall become invisible, and <paramref name="onComplete"/> at the end.</summary>
    void PlayHide(Action hideLogic, Action? onComplete);
}
