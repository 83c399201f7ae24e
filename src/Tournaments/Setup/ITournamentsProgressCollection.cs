namespace Corvane.Tournaments;

/// <summary>Stores a record for each tournament, by its id.</summary>
public interface ITournamentsProgressCollection
{
    /// <summary>Returns the stored record, or null.</summary>
    T? GetProgress<T>(string id) where T : class;

    void SetProgress<T>(string id, T progress) where T : class;

    /// <summary>Returns whether there was a record.</summary>
    bool DeleteProgress<T>(string id) where T : class;
}
