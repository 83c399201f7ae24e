/*
 * Defines the logging interface and two ways to fulfil it. EngineLog passes lines straight on to
 * the stage's log, while StringBuilderLog keeps one text per kind of line and joins them when
 * GetLog is called.
 */
using System.Text;

namespace Corvane.Core;

/// <summary>The kinds of lines that a logger takes.</summary>
public enum LogType
{
    Error,
    Assert,
    Warning,
    Log,
    Exception,
}

/// <summary>The logger that a module writes to.</summary>
public interface ILumoLogger
{
    void Log(object message);

    void LogWarning(object message);

    void LogError(object message);

    void LogAssert(object message);

    void LogException(Exception exception);
}

/// <summary>Writes to the stage's log, which has no level for asserts.</summary>
public sealed class EngineLog : ILumoLogger
{
    /// <summary>
    /// The full name is needed because plain Log means this method here. Interpolation turns a null
    /// message into empty text.
    /// </summary>
    public void Log(object message) => Corvane.Stages.Log.Here.Info($"{message}");

    public void LogWarning(object message) => Corvane.Stages.Log.Here.Warning($"{message}");

    public void LogError(object message) => Corvane.Stages.Log.Here.Error($"{message}");

    public void LogAssert(object message) { }

    public void LogException(Exception exception) => Corvane.Stages.Log.Here.Error(exception, this);
}

/// <summary>Collects lines in memory and lists the most severe first.</summary>
public sealed class StringBuilderLog : ILumoLogger
{
    /// <summary>
    /// Sets the order of GetLog and also which kinds get a text of their own; a kind left out here
    /// would make LinesOf throw.
    /// </summary>
    static readonly LogType[] ByGravity = [LogType.Exception, LogType.Error, LogType.Assert, LogType.Warning, LogType.Log];

    readonly Dictionary<LogType, StringBuilder> lines = ByGravity.ToDictionary(type => type, _ => new StringBuilder());

    public void Log(object message) => Log(message, LogType.Log);

    public void LogWarning(object message) => Log(message, LogType.Warning);

    public void LogError(object message) => Log(message, LogType.Error);

    public void LogAssert(object message) => Log(message, LogType.Assert);

    public void LogException(Exception exception) => Log(exception, LogType.Exception);

    public void Log(object message, LogType logType) => LinesOf(logType).AppendLine(message.ToString());

    /// <summary>
    /// Within a kind, lines keep the order of writing. A warning followed by an error is listed as
    /// the error, then the warning.
    /// </summary>
    public string GetLog() => string.Concat(ByGravity.Select(GetLog));

    public string GetLog(LogType logType) => LinesOf(logType).ToString();

    /// <summary>
    /// A number cast to LogType that matches no kind, such as 9, ends here.
    /// </summary>
    StringBuilder LinesOf(LogType logType) => lines.GetValueOrDefault(logType) ?? throw new ArgumentOutOfRangeException(nameof(logType));
}
