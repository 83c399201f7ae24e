namespace Corvane.Tournaments;

/// <summary>An endpoint about one tournament, whose id takes the place of "{0}" in the path.</summary>
/// <param name="endpoint">The path.</param>
/// <param name="infoKey">Where the answer is stored.</param>
/// <param name="services">What all endpoints share.</param>
/// <param name="answers">Whether a record answers the question about an id; no other record is kept.</param>
public sealed class BackendCachingWithIdController<T>(string endpoint, string infoKey, BackendServices services, Func<T, string, bool> answers)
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

    // No escaping keeps "." and ".." from leading to another path.
    protected override bool IsValidEndPoint(string path) => base.IsValidEndPoint(path) && Id is not (null or "" or "." or "..");

    protected override bool Accept(T record) => answers(record, Id!) && base.Accept(record);

    void Answered(bool success)
    {
        Action<bool>[] callbacks = [.. waiting];
        waiting.Clear();
        Id = null;
        foreach (var callback in callbacks) callback(success);
    }
}
