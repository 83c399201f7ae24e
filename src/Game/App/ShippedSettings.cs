using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Game.App;

/// <summary>Answers for the service that sets values and groups: from the shipped file, another one, or the command line.</summary>
public sealed class ShippedSettings(StartOptions options) : IRemoteSettings
{
    readonly Dictionary<string, string> values =
        ResourcesLoader.LoadAsset<Dictionary<string, string>>(options.RemoteFile.Length > 0 ? options.RemoteFile : "Configs/RemoteValues") ?? [];

    public string? GetValue(string key) => values.GetValueOrDefault(key);

    public string GetGroup(string test) => options.TestGroups.GetValueOrDefault(test, "");
}
