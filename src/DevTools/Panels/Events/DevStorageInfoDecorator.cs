using Corvane.Core;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Reports the free space of another provider, or none while <see cref="IsDiskFull"/> is set.</summary>
public sealed class DevStorageInfoDecorator(IStorageInfoProvider provider) : IStorageInfoProvider
{
    readonly IStorageInfoProvider provider = provider ?? throw new ArgumentNullException(nameof(provider));

    /// <summary>Holds for all decorators of the stage.</summary>
    public static bool IsDiskFull
    {
        get => Stage.Current.Get<Disk>().IsFull;
        set => Stage.Current.Get<Disk>().IsFull = value;
    }

    public ulong GetAvailableSpace() => IsDiskFull ? 0 : provider.GetAvailableSpace();

    sealed class Disk
    {
        public bool IsFull { get; set; }
    }
}
