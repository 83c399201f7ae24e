namespace Corvane.LiveOps;

/// <summary>The module's version and its fixed times.</summary>
public static class LiveOpsConstants
{
    /// <summary>The version of a stored record that names none.</summary>
    public const string FirstModuleVersion = "1.0.0";
    public const string Version = "2.4.6";

    /// <summary>The A/B test whose group is sent with the configuration request.</summary>
    public const string AbTest = "ab_liveops_event";

    /// <summary>The hour of the install day from which days since install are counted.</summary>
    public const int EventStartHour = 7;

    /// <summary>Seconds that an event stays on display after its end.</summary>
    public const int ShowFinishUiTime = 172800;

    /// <summary>Seconds after install during which a player counts as new.</summary>
    public const int OldUserTime = 1209600;

    /// <summary>The format of the server's dates. The Z is quoted because they are local times, not UTC.</summary>
    public const string DateTimeServerFormat = "yyyy-MM-dd'T'HH:mm:ss'Z'";

    /// <summary>Seconds before each further try of a failed request.</summary>
    public static IReadOnlyList<int> RetryDelays { get; } = [30, 60, 120, 300];

    /// <summary>For each older version, the versions that can go on with its cached configuration.</summary>
    static readonly Dictionary<string, string> CommonCompatibility = new()
    {
        ["1.0"] = "",
        ["1.2"] = "1.2,1.3",
        ["1.3"] = "1.2,1.3",
        ["2.0"] = "2.0",
        ["2.1"] = "2.0,2.1",
        ["2.2"] = "2.2",
        ["2.3"] = "2.2,2.3",
    };

    /// <summary>Whether the configuration that an older module cached is still usable.</summary>
    public static bool IsCommonVersionCompatible(string? previousVersion) => IsVersionCompatible(previousVersion, CommonCompatibility);

    public static bool IsVersionCompatible(string? previousVersion, IReadOnlyDictionary<string, string> versions) =>
        previousVersion is { Length: > 2 } && versions.TryGetValue(previousVersion[..3], out var upgrades) && upgrades.Contains(Version[..3]);

    /// <summary>The first steps of a player in an event, as analytics count them.</summary>
    public static class OnBoardingStep
    {
        public const string Banner = "1";
        public const string GeScreen = "2";
        public const string Tutorial = "3";
        public const string TutorialPrefix = "3.";
        public const string GameStart = "4";
        public const string GameFinish = "5";
        public const string GeScreenAgain = "6";
        public const int TotalSteps = 6;
    }
}
