using System.Globalization;

namespace Corvane.Tests;

/// <summary>Until it is disposed, the machine writes numbers and dates as people in another country do.</summary>
sealed class MachineIn : IDisposable
{
    readonly CultureInfo before = CultureInfo.CurrentCulture;

    public MachineIn(string language) => CultureInfo.CurrentCulture = new(language);

    public void Dispose() => CultureInfo.CurrentCulture = before;
}
