using Corvane.Platform;

namespace Corvane.Game.Shell;

/// <summary>Takes what is reported about how the game is played.</summary>
public interface IAnalytics
{
    void Send(string eventName, IReadOnlyList<(string Name, object Value)> parameters);
}

/// <summary>Hands the reports to the analytics plug-in.</summary>
public sealed class PluginAnalytics : IAnalytics
{
    public void Send(string eventName, IReadOnlyList<(string Name, object Value)> parameters)
    {
        var report = VantrelAnalytics.Create(eventName);
        foreach (var (name, value) in parameters)
            report.AddParam(name, value);
        report.Send();
    }
}
