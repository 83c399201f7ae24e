/*
 * Puts a button that throws on purpose above a text that shows the last report kept by
 * LastCrashReport.
 */
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Shows the last crash report as the plug-in gets it.</summary>
public sealed class CrashReportPanel(LastCrashReport report, Caption text) : Component
{
    int thrown;

    public static void Build(SceneObject column, LastCrashReport report)
    {
        var throwing = column.AddToolButton("Throw a test exception");
        column.AddRemark("Exceptions from one place are reported twice at most.");
        var panel = column.Add(new CrashReportPanel(report, column.AddLabel(size: 12)));
        throwing.Clicked += panel.Throw;
    }

    /// <summary>
    /// Read anew each frame, because LastCrashReport has no event to tell of a new report.
    /// </summary>
    protected override void OnUpdate() => text.Text = report.Text == "" ? "Nothing was reported yet." : report.Text;

    /// <summary>
    /// The rising number tells one test report from the next.
    /// </summary>
    void Throw() => throw new InvalidOperationException($"Test exception {++thrown}");
}
