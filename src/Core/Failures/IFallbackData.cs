namespace Corvane.Core;

/// <summary>The reason for a failure. Modules pass it to their callers instead of throwing.</summary>
public interface IFallbackData
{
    int Code { get; }
}
