namespace Corvane.Stages;

/// <summary>How serious a line in the log is.</summary>
public enum LogLevel
{
    Info,
    Warning,
    Error,
}

/// <summary>One line of the log.</summary>
public sealed record LogEntry(LogLevel Level, string Text, Exception? Exception = null)
{
    /// <summary>Where an exception came from, or "".</summary>
    public string StackTrace => Exception?.StackTrace ?? "";

    public override string ToString() => Exception == null ? Text : $"{Text}: {Exception}";
}

/// <summary>What the stage and the game have to say; any thread may write.</summary>
public sealed class Log
{
    static readonly Log ErrorStream = new();

    static Log() => ErrorStream.Written += Console.Error.WriteLine;

    /// <summary>The log of the stage that runs on this thread; elsewhere one that goes to the error stream.</summary>
    public static Log Here => Stage.Running?.Log ?? ErrorStream;

    /// <summary>Called for each line, on the thread that wrote it.</summary>
    public event Action<LogEntry>? Written;

    public void Info(string text) => Write(new(LogLevel.Info, text));

    public void Warning(string text) => Write(new(LogLevel.Warning, text));

    public void Error(string text) => Write(new(LogLevel.Error, text));

    /// <summary>An error that ended a callback of <paramref name="source"/>.</summary>
    public void Error(Exception error, object source) => Write(new(LogLevel.Error, source.ToString() ?? "", error));

    public void Write(LogEntry entry)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(Written))
        {
            try
            {
                listener(entry);
            }
            catch (Exception error)
            {
                // Errors end here: whoever logs one is often just dealing with another.
                Console.Error.WriteLine($"The log can't be kept: {error}");
            }
        }
    }
}
