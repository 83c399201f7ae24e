using Corvane.Stages;
using Corvane.Workshop.Sheets;

namespace Corvane.Tests;

public class EveryWindowTests
{
    public static TheoryData<string> Names => [.. WindowSheets.All.Select(w => w.Name)];

    /// <summary>A text or picture that isn't there is an error in the log, which fails the test.</summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void Every_window_opens_with_all_that_it_names(string name)
    {
        using var host = new HeadlessHost(768, 1024, WindowSheets.All.Single(w => w.Name == name).Open);
        host.Advance(4);
        host.Picture().Dispose();
    }
}
