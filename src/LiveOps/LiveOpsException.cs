namespace Corvane.LiveOps;

/// <summary>The module was used before it had started.</summary>
public sealed class LiveOpsException(string message) : InvalidOperationException(message)
{
    public const string NotInitialized = "Module is not initialized completely";
}
