using System.Runtime.CompilerServices;

namespace Corvane.Tests;

/// <summary>Tests hold their own threads while they wait for work on others, so there must be enough of those at once.</summary>
static class ThreadsForWork
{
    [ModuleInitializer]
    internal static void Prepare() => ThreadPool.SetMinThreads(64, 64);
}
