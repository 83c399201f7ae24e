namespace Corvane.Stages;

/// <summary>The severity of a log entry.</summary>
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

    /// <summary>The line for the terminal. The mark of a warning or an error tells it from what drivers and libraries print there.</summary>
    public override string ToString() => $"{(Level == LogLevel.Info ? "" : $"[{Level}] ")}{Text}{(Exception == null ? "" : $": {Exception}")}";
}

/// <summary>The log of the stage and the game; any thread may write to it.</summary>
public sealed class Log
{
    static readonly Log ErrorStream = new();

    static Log() => ErrorStream.Written += entry => Print(Console.Error, entry);

    /// <summary>The log of the stage that runs on this thread; elsewhere one that goes to the error stream.</summary>
    public static Log Here => Stage.Running?.Log ?? ErrorStream;

    /// <summary>Raised for each line, on the thread that wrote it.</summary>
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
                // Never throws: the caller is often handling another error.
                Print(Console.Error, new LogEntry(LogLevel.Error, "The log can't be kept", error));
            }
        }
    }

    /// <summary>Writes a line to one of the program's standard streams. Returns false if it can't: the stream may be closed, or a terminal that is gone.</summary>
    internal static bool Print(TextWriter stream, object line)
    {
        try
        {
            stream.WriteLine(line);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
