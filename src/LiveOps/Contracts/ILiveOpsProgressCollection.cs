using System.Globalization;

namespace Corvane.LiveOps;

/// <summary>Stores the records of events. Records of different types live side by side under one id.</summary>
public interface ILiveOpsProgressCollection
{
    T? GetProgress<T>(string id) where T : class;

    void SetProgress<T>(string id, T progress) where T : class;

    /// <summary>Returns the record of each stored id, and null for an id without one of this type.</summary>
    IReadOnlyList<T?> GetAll<T>() where T : class;

    /// <summary>Returns whether anything was removed.</summary>
    bool DeleteProgress<T>(string id) where T : class;

    /// <inheritdoc cref="DeleteProgress{T}(string)"/>
    bool DeleteAll<T>() where T : class;

    T? GetProgress<T>(int id) where T : class => GetProgress<T>(id.ToString(CultureInfo.InvariantCulture));

    void SetProgress<T>(int id, T progress) where T : class => SetProgress(id.ToString(CultureInfo.InvariantCulture), progress);

    /// <inheritdoc cref="DeleteProgress{T}(string)"/>
    bool DeleteProgress<T>(int id) where T : class => DeleteProgress<T>(id.ToString(CultureInfo.InvariantCulture));
}
