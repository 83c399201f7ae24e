using System.Diagnostics.CodeAnalysis;
using System.Text.Json;
using Corvane.Stages;

namespace Corvane.Platform;

/// <summary>Thrown when a group is requested before the tests have started.</summary>
public sealed class LumoAbInitializationException(string message) : InvalidOperationException(message);

/// <summary>
/// Gets the player's group in each A/B test from the plug-in.
/// A group's name begins with its test's.
/// </summary>
public class LumoAbController : ILumoAbProvider
{
    const string VersionKey = "LumoAbController.Version";

    readonly List<string> tests = [];
    readonly OrderedDictionary<string, string> groups = [];
    bool isInitialized;

    /// <summary>Raised with a test and the player's group in it, "" for none.</summary>
    public event Action<string, string>? GroupUpdated;

    /// <summary>Raised with all groups that the player is in.</summary>
    public event Action<IReadOnlyList<string>>? ActualGroupsUpdated;

    /// <summary>Raised once, when the player's groups are known.</summary>
    public event Action? AllTestsStarted;

    /// <summary>A version text that is stored with the preferences; "" until one is set.</summary>
    public static string Version
    {
        get => Stage.Current.Preferences.GetText(VersionKey);
        set => Stage.Current.Preferences.SetText(VersionKey, value);
    }

    public bool IsAllTestsStarted { get; private set; }

    /// <summary>The groups that the player is in.</summary>
    public IReadOnlyList<string> ActualGroups => [.. groups.Values.Where(group => group.Length > 0)];

    /// <summary>All groups by their tests, "" for none.</summary>
    public IReadOnlyDictionary<string, string> TestsAndGroups => groups;

    /// <summary>Starts the tests, once; after an update not before the plug-ins have been started.</summary>
    public void Initialize()
    {
        if (isInitialized) return;
        isInitialized = true;
        if (LumoAppInfo.AllowRequests) StartTests();
        else LumoAppInfo.ModuleInitialized += StartTests;
    }

    /// <inheritdoc/>
    /// <exception cref="LumoAbInitializationException">The groups aren't known yet.</exception>
    public string? GetGroup(string test)
    {
        if (!IsAllTestsStarted) throw new LumoAbInitializationException("Application needs to wait for event AllTestsStarted");
        if (groups.TryGetValue(test, out var group)) return group;
        group = LumoNativeAndroid.CallStatic<string>(AndroidModule.Ab, "GetAbTestGroup", test);
        if (string.IsNullOrEmpty(group)) return null;
        groups[test] = group;
        ActualGroupsUpdated?.Invoke(ActualGroups);
        return group;
    }

    /// <summary>The player's group in the test that is named like <typeparamref name="T"/>; its first member outside of the test.</summary>
    public T GetGroup<T>() where T : struct, Enum => TryGetGroup<T>(out var group) ? group : default;

    /// <summary>Whether the player is in a group of a test, and in which.</summary>
    public bool TryGetGroup(string test, [NotNullWhen(true)] out string? group)
    {
        group = GetGroup(test);
        return !string.IsNullOrEmpty(group);
    }

    /// <summary>Whether the player is in a group that is a member of <typeparamref name="T"/>, and in which.</summary>
    public bool TryGetGroup<T>(out T value) where T : struct, Enum
    {
        value = default;
        return TryGetGroup(typeof(T).Name, out var group) && Enum.IsDefined(typeof(T), group) && Enum.TryParse(group, out value);
    }

    /// <summary>Whether the player is in any group of a test.</summary>
    public bool IsGroup(string test) => TryGetGroup(test, out _);

    /// <summary>Registers a test before the start; one that the plug-in doesn't report gets the group "".</summary>
    protected void AddTest(string test) => tests.Add(test);

    /// <summary>Registers a test by the enumeration of its groups.</summary>
    protected void AddTest<T>() where T : struct, Enum => AddTest(typeof(T).Name);

    /// <summary>Registers the tests of this game.</summary>
    protected virtual void OnInitialize() { }

    /// <summary>Runs when the groups are known, before <see cref="AllTestsStarted"/> is raised.</summary>
    protected virtual void OnAllTestsStarted() { }

    void StartTests()
    {
        LumoAppInfo.ModuleInitialized -= StartTests;
        OnInitialize();
        LumoDispatcherAndroid.RegisterListener(OnNativeMessage);
        LumoNativeAndroid.CallStatic(AndroidModule.Ab, "AbTestInit", LumoDispatcherAndroid.IsAtLeast("3.16") ? [] : [LumoDispatcherAndroid.LogsOff]);
    }

    void OnNativeMessage(string message, string data)
    {
        if (message != "EABTestUpdated") return;
        // Parsed whole first, so that a malformed message doesn't apply half of the groups.
        foreach (var (test, group) in JsonSerializer.Deserialize<OrderedDictionary<string, string?>>(data)!) Update(test, group ?? "");
        foreach (var test in Enumerable.Reverse(tests))
            if (!groups.ContainsKey(test))
                Update(test, "");
        if (IsAllTestsStarted) return;
        IsAllTestsStarted = true;
        OnAllTestsStarted();
        AllTestsStarted?.Invoke();
    }

    void Update(string test, string group)
    {
        groups[test] = group;
        GroupUpdated?.Invoke(test, group);
        ActualGroupsUpdated?.Invoke(ActualGroups);
    }
}
