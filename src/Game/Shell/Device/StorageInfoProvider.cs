using Corvane.Core;
using Corvane.Platform;

namespace Corvane.Game.Shell;

/// <summary>Tells the modules how much room is left on the disk.</summary>
public sealed class StorageInfoProvider(ILumoUtils utils) : IStorageInfoProvider
{
    public ulong GetAvailableSpace() => (ulong)Math.Max(0, utils.GetAvailableDiskMemoryBytes());
}
