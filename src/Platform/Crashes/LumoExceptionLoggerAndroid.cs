using System.Globalization;
using System.Text.RegularExpressions;

namespace Corvane.Platform;

/// <summary>One frame of a stack trace.</summary>
public sealed record CrashFrame(string Class, string Method, string File, int Line);

/// <summary>An error as the stability plug-in takes it.</summary>
public sealed record CrashReport(string Message, IReadOnlyList<CrashFrame> Frames);

/// <summary>Hands errors to the stability plug-in.</summary>
public sealed partial class LumoExceptionLoggerAndroid : ILumoExceptionLogger
{
    const string MissingFile = "<filename unknown>";

    public void LogException(string message, string stacktrace)
    {
        var parts = message.Split(':', 2, StringSplitOptions.TrimEntries);
        var (name, reason) = parts.Length == 2 ? (parts[0], parts[1]) : ("Exception", message);
        CrashFrame[] frames = [.. Frame().Matches(stacktrace).Select(Read)];
        LumoNativeAndroid.CallStatic(AndroidModule.EngineUtils, "LogEngineException", new CrashReport($"{name} : {reason}. {stacktrace}", frames));
    }

    static CrashFrame Read(Match match)
    {
        var (type, file) = (match.Groups["class"].Value, match.Groups["file"].Value);
        _ = int.TryParse(match.Groups["line"].Value, CultureInfo.InvariantCulture, out var line);
        return new(type, match.Groups["method"].Value, file is "" or MissingFile ? type : file, line);
    }

    /// <summary>A line like "Corvane.Game.Deal.Begin () (at src/Deal.cs:12)"; the place may be missing.</summary>
    [GeneratedRegex(@"^(?<class>\S+)\.(?<method>[^\s.]+)\s?\(.*?\)(?: .*[/\\](?<file>.+):(?<line>\d+))?", RegexOptions.Multiline)]
    private static partial Regex Frame();
}
