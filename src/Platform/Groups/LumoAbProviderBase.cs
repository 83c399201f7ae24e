namespace Corvane.Platform;

/// <summary>Starts A/B tests whose groups arrive one by one, and reports when the last has arrived.</summary>
public abstract class LumoAbProviderBase : ILumoAbProvider
{
    readonly Dictionary<string, string?> groups = [];
    readonly HashSet<string> notStarted = [];
    bool isAllStarted;

    /// <summary>Called with a test and the player's group in it.</summary>
    public Action<string, string>? GroupUpdated { get; set; }

    /// <summary>Called once, when every test has its group.</summary>
    public Action? AllTestsStarted { get; set; }

    /// <inheritdoc/>
    public string? GetGroup(string test) => groups.TryGetValue(test, out var group) ? group : groups[test] = InternalGetGroup(test);

    /// <summary>Starts the tests whose groups are known, and waits for the others.</summary>
    public void StartAbTests(IReadOnlyList<string> tests)
    {
        notStarted.UnionWith(tests);
        foreach (var test in tests)
        {
            if (GetGroup(test) is { Length: > 0 } group) OnTestStarted(test, group);
            else WaitForGroup(test);
        }
        ReportIfAllStarted();
    }

    /// <summary>Returns the player's group, or null while it is not known.</summary>
    protected abstract string? InternalGetGroup(string test);

    /// <summary>Requests a group, and calls <see cref="OnTestStarted"/> when it has arrived.</summary>
    protected abstract void WaitForGroup(string test);

    protected void OnTestStarted(string test, string group)
    {
        groups[test] = group;
        GroupUpdated?.Invoke(test, group);
        notStarted.Remove(test);
        ReportIfAllStarted();
    }

    void ReportIfAllStarted()
    {
        if (isAllStarted || notStarted.Count > 0) return;
        isAllStarted = true;
        AllTestsStarted?.Invoke();
    }
}
