using System.Diagnostics;
using Corvane.Stages;

namespace Corvane.Platform;

/// <summary>Receives reports of unhandled errors.</summary>
public interface ILumoExceptionLogger
{
    /// <param name="message">The kind of error, a colon, and what went wrong.</param>
    /// <param name="stacktrace">The calls that led there, the innermost first, each like "Corvane.Game.Deal.Begin () (at Deal.cs:12)".</param>
    void LogException(string message, string stacktrace);
}

/// <summary>Reports the errors in the log, each only a limited number of times.</summary>
public static class LumoCrashlytics
{
    /// <summary>The receiver of the reports.</summary>
    public static ILumoExceptionLogger Implementation
    {
        get => Current.Logger;
        set => Current.Logger = value;
    }

    static Kept Current => Stage.Current.Get<Kept>();

    /// <summary>Begins to report, once.</summary>
    /// <param name="spamCount">How often the same error is reported at most.</param>
    /// <param name="errorAsNonFatal">Whether errors count that were only written to the log.</param>
    public static void Start(int spamCount = 2, bool errorAsNonFatal = false)
    {
        if (Current.IsStarted) return;
        Current.IsStarted = true;
        Current.SpamCount = spamCount;
        var stage = Stage.Current;
        // Any thread may write to the log, even while the plug-ins are at work.
        stage.Log.Written += entry =>
        {
            if (entry.Exception is { } error) stage.Post(() => LogException($"{error.GetType().Name}: {error.Message}", Describe(error)));
            else if (errorAsNonFatal && entry.Level == LogLevel.Error) stage.Post(() => LogException(entry.Text, ""));
        };
    }

    public static void LogException(string message, string stacktrace)
    {
        const int telling = 100;
        var key = stacktrace.Length > 0 ? stacktrace[..Math.Min(telling, stacktrace.Length)] : message;
        var count = Current.Counts[key] = Current.Counts.GetValueOrDefault(key) + 1;
        if (count == 1) Implementation.LogException(message, stacktrace);
        else if (count == Current.SpamCount) Implementation.LogException("[spam] " + message, stacktrace);
    }

    static string Describe(Exception error) => string.Join(Environment.NewLine, new StackTrace(error, fNeedFileInfo: true).GetFrames().Select(frame =>
    {
        var call = $"{frame.GetMethod()?.DeclaringType?.FullName ?? "Unknown"}.{frame.GetMethod()?.Name ?? "Unknown"} ()";
        return $"{call} (at {frame.GetFileName() ?? "/<filename unknown>"}:{frame.GetFileLineNumber()})";
    }));

    sealed class Kept
    {
        public ILumoExceptionLogger Logger { get; set; } = new LumoExceptionLoggerAndroid();
        public Dictionary<string, int> Counts { get; } = [];
        public int SpamCount { get; set; } = 2;
        public bool IsStarted { get; set; }
    }
}
