namespace Corvane.Ui;

/// <summary>A window that takes data when it is opened.</summary>
public interface IOpen<in T>
{
    /// <summary>Takes the data, before the window is shown.</summary>
    void Open(T data);
}
