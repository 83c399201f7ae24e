namespace Corvane.Tournaments;

/// <summary>An endpoint whose answers have no body worth reading.</summary>
public sealed class BackendTimeStampController(string endpoint, BackendServices services) : BackendBaseController(endpoint, services)
{
    protected override bool ProceedResponseData(byte[]? bytes) => true;
}
