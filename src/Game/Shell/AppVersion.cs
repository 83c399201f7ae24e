using Corvane.Core;

namespace Corvane.Game.Shell;

/// <summary>The version that runs, and the one that the player began with.</summary>
public sealed class AppVersion
{
    const string InstalledKey = "installed_version";

    /// <summary>The first version assumed for players who installed before it was stored.</summary>
    const string OldVersion = "2.9.0";

    public AppVersion(IDataProvider dataProvider, string runningVersion)
    {
        if (!dataProvider.HasKey<string>(InstalledKey))
            dataProvider.SetValue(InstalledKey, dataProvider.HasKey<int>(SessionCounter.Key) ? OldVersion : runningVersion);
        CurrentVersion = Version.Parse(runningVersion);
        InstalledVersion = Version.TryParse(dataProvider.GetValue(InstalledKey, OldVersion), out var installed) ? installed : Version.Parse(OldVersion);
    }

    /// <summary>The first version with the current results screens.</summary>
    public Version WinScreenNewVersion { get; } = new(2, 10, 0);

    public Version InstalledVersion { get; }

    public Version CurrentVersion { get; }
}
