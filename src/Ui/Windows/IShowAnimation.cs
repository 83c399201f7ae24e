namespace Corvane.Ui;

/// <summary>A component on a window's object that animates its appearance.</summary>
public interface IShowAnimation
{
    /// <summary>Runs <paramref name="showLogic"/> when the window shall become visible, and <paramref name="onComplete"/> at the end.</summary>
    void PlayShow(Action showLogic, Action? onComplete);
}
