namespace Corvane.Tournaments;

/// <summary>An endpoint about one tournament, whose id takes the place of "{0}" in the path.</summary>
/// <param name="endpoint">The path.</param>
/// <param name="infoKey">Where the answer is stored.</param>
/// <param name="services">What all endpoints share.</param>
/// <param name="check">Given an answer and the requested id, returns the record to cache, or null to refuse it.</param>
public sealed class BackendCachingWithIdController<T>(string endpoint, string infoKey, BackendServices services, Func<T, string, T?>? check = null)
    : BackendCachingController<T>(endpoint, infoKey, services)
    where T : class
{
    readonly List<Action<bool>> waiting = [];

    /// <summary>The tournament that is being asked about; null between requests.</summary>
    public string? Id { get; private set; }

    protected override string Endpoint => base.Endpoint.Replace("{0}", Uri.EscapeDataString(Id ?? ""));

    /// <summary>
    /// Asks about a tournament and tells the callbacks in order. Those who ask about the same one meanwhile share
    /// the request; a question about another one fails at once.
    /// </summary>
    public void RequestAbout(string id, string? token, params Action<bool>?[] callbacks)
    {
        if (Id != null && Id != id)
        {
            foreach (var callback in callbacks) callback?.Invoke(false);
            return;
        }
        waiting.AddRange(callbacks.OfType<Action<bool>>().Except(waiting).ToList());
        if (Id != null) return;
        Id = id;
        Request(token, Answered);
    }

    // "." and ".." would lead to another path however they were escaped.
    protected override bool IsValidEndPoint(string path) => base.IsValidEndPoint(path) && Id is not (null or "" or "." or "..");

    protected override bool Accept(T record) => (check == null ? record : check(record, Id!)) is { } accepted && base.Accept(accepted);

    void Answered(bool success)
    {
        Action<bool>[] callbacks = [.. waiting];
        waiting.Clear();
        Id = null;
        foreach (var callback in callbacks) callback(success);
    }
}
