namespace Corvane.Core;

/// <summary>Keeps one value in a file of the caller's choice.</summary>
public interface IPathDataProvider
{
    void SetValueByFullPath<T>(string fullPath, T value);

    /// <summary>The value in the file, or <paramref name="defaultValue"/> when there is no such file.</summary>
    T GetValueByFullPath<T>(string fullPath, T defaultValue);
}
