using Corvane.Core;

namespace Corvane.Game.Session;

/// <summary>Counts how often each screen was opened. The stored value is the count plus 1.</summary>
public sealed class ScreenOpenedCountProvider(IDataProvider dataProvider)
{
    public int GetOpeningsNumberForScreen(string screenId) => dataProvider.GetValue(GetKey(screenId), 1);

    public void IncreaseOpeningsNumberForScreen(string screenId) =>
        dataProvider.SetValue(GetKey(screenId), GetOpeningsNumberForScreen(screenId) + 1);

    static string GetKey(string screenId) => screenId + "_openings_number";
}
