/*
 * Builds a report for each event and sends it once its parameters are added in list order; the
 * variant with consent adds none of its own.
 */
using Corvane.Platform;

namespace Corvane.Game.Shell;

/// <summary>Hands the events to the analytics plug-in.</summary>
public sealed class PluginAnalytics : IAnalytics
{
    public void Send(string eventName, IReadOnlyList<(string Name, object Value)> parameters)
    {
        var report = VantrelAnalytics.Create(eventName);
        foreach (var (name, value) in parameters)
            report.AddParam(name, value);
        report.Send();
    }

    public void SendWithConsent(string eventName) => VantrelAnalytics.Create(eventName).Send(withConsentParams: true);
}
