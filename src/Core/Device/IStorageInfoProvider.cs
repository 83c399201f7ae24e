namespace Corvane.Core;

public interface IStorageInfoProvider
{
    /// <summary>Free bytes where the app keeps its files.</summary>
    ulong GetAvailableSpace();
}
