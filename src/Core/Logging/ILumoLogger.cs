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

/// <summary>What a module writes its lines to.</summary>
public interface ILumoLogger
{
    void Log(object message);

    void LogWarning(object message);

    void LogError(object message);

    void LogAssert(object message);

    void LogException(Exception exception);
}

/// <summary>Writes to the stage's log, which has no place for asserts.</summary>
public sealed class EngineLog : ILumoLogger
{
    public void Log(object message) => Corvane.Stages.Log.Here.Info($"{message}");

    public void LogWarning(object message) => Corvane.Stages.Log.Here.Warning($"{message}");

    public void LogError(object message) => Corvane.Stages.Log.Here.Error($"{message}");

    public void LogAssert(object message) { }

    public void LogException(Exception exception) => Corvane.Stages.Log.Here.Error(exception, this);
}

/// <summary>Collects lines in memory, to be read with the gravest first.</summary>
public sealed class StringBuilderLog : ILumoLogger
{
    static readonly LogType[] ByGravity = [LogType.Exception, LogType.Error, LogType.Assert, LogType.Warning, LogType.Log];

    readonly Dictionary<LogType, StringBuilder> lines = ByGravity.ToDictionary(type => type, _ => new StringBuilder());

    public void Log(object message) => Add(LogType.Log, message);

    public void LogWarning(object message) => Add(LogType.Warning, message);

    public void LogError(object message) => Add(LogType.Error, message);

    public void LogAssert(object message) => Add(LogType.Assert, message);

    public void LogException(Exception exception) => Add(LogType.Exception, exception);

    public string GetLog() => string.Concat(ByGravity.Select(GetLog));

    public string GetLog(LogType logType) =>
        lines.TryGetValue(logType, out var own) ? own.ToString() : throw new ArgumentOutOfRangeException(nameof(logType));

    void Add(LogType type, object message) => lines[type].AppendLine(message.ToString());
}
