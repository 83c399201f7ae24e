/*
 * Sends every severity through one Write, which puts the tag before the message; while the switch
 * is off, errors are dropped too.
 */
namespace Corvane.LiveOps;

/// <summary>Writes the module's own log lines while <see cref="LiveOpsSettings.IsLog"/> is on.</summary>
public static class LiveOpsLog
{
    public static void Log(string message, string tag = LiveOpsSettings.Tag) => Write(Stages.LogLevel.Info, tag, message);

    public static void LogWarning(string message, string tag = LiveOpsSettings.Tag) => Write(Stages.LogLevel.Warning, tag, message);

    public static void LogError(string message, string tag = LiveOpsSettings.Tag) => Write(Stages.LogLevel.Error, tag, message);

    static void Write(Stages.LogLevel level, string tag, string message)
    {
        // The switch checked is that of LiveOpsSettings.Tag, whatever tag the caller passes.
        if (LiveOpsSettings.IsLog) Stages.Log.Here.Write(new(level, $"{tag} {message}"));
    }
}
