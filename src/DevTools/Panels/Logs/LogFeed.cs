using Corvane.Core;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Takes one message of the log, on the main thread.</summary>
public delegate void LogHandler(string condition, string stacktrace, LogType type);

/// <summary>Hands what any thread writes to the log to a handler on the main thread, until it is destroyed.</summary>
public sealed class LogFeed(LogHandler handler) : Component
{
    protected override void OnCreated() => Stage.Log.Written += OnWritten;

    protected override void OnDestroyed() => Stage.Log.Written -= OnWritten;

    void OnWritten(LogEntry entry) => Stage.Post(() =>
    {
        if (IsGone) return;
        if (entry.Exception is { } error) handler($"{error.GetType().Name}: {error.Message}", entry.StackTrace, LogType.Exception);
        else handler(entry.Text, "", entry.Level switch { LogLevel.Error => LogType.Error, LogLevel.Warning => LogType.Warning, _ => LogType.Log });
    });
}
