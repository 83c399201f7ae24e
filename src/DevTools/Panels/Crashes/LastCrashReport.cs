using Corvane.Platform;

namespace Corvane.DevTools;

/// <summary>Keeps the last report on its way to the crash plug-in, which a desktop doesn't have.</summary>
public sealed class LastCrashReport(ILumoExceptionLogger next) : ILumoExceptionLogger
{
    /// <summary>The message and the stack trace; "" before the first report.</summary>
    public string Text { get; private set; } = "";

    public void LogException(string message, string stacktrace)
    {
        Text = $"{message}\n{stacktrace}";
        next.LogException(message, stacktrace);
    }
}
