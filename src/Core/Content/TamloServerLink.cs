namespace Corvane.Core;

/// <summary>The address, timeouts and retry delays of the content service.</summary>
public sealed class TamloServerLink : BaseServerLink
{
    public const string ModuleNameConst = "Tamlo";

    /// <summary>The service's address, with a slash at the end.</summary>
    public string Link { get; set; } = "";

    /// <summary>The timeout in seconds for a whole request, for waiting in the queue and for reading a file; 0 for no limit.</summary>
    public int TimeOut { get; set; }

    /// <summary>Seconds before each retry.</summary>
    public List<int> RequestDelays { get; set; } = [30, 60, 120, 240, 300];

    /// <summary>Seconds until the first byte.</summary>
    public float RequestStartedTimeOutSeconds { get; set; } = 5;

    /// <summary>Seconds without a new byte.</summary>
    public float RequestDoesntProgressTimeOutSeconds { get; set; } = 10;

    public override string ModuleName => ModuleNameConst;

    public override string GetLink() => Link;

    public override int GetTimeout() => TimeOut;

    public override IReadOnlyList<int> GetRequestDelays() => RequestDelays;
}
