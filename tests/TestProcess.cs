using System.Globalization;
using System.Runtime.CompilerServices;

namespace Corvane.Tests;

/// <summary>Prepares the process that all tests run in.</summary>
static class TestProcess
{
    [ModuleInitializer]
    internal static void Prepare()
    {
        // Tests hold their own threads while they wait for work on others, so there must be enough of those at once.
        ThreadPool.SetMinThreads(64, 64);
        // The machine's language would change minus signs, calendars and comparisons.
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
    }
}
