using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.App;

/// <summary>
/// Ends a start that an exception has cut off. The stage only logs an exception in a callback, and most cost nothing but their own feature;
/// so one is fatal only when no window follows it.
/// </summary>
static class StartWatch
{
    /// <summary>How long a window may take. The frames count as well, since a busy machine can spend seconds on one.</summary>
    const int PatienceSeconds = 3, PatienceFrames = 60;

    public static void Begin(Stage stage) => stage.Routines.Run(Watch(stage));

    static IEnumerator<Wait> Watch(Stage stage)
    {
        Exception? latest = null;
        void Remember(LogEntry entry) => latest = entry.Exception ?? latest;

        stage.Log.Written += Remember;
        yield return Wait.Until(() => latest != null || CanBePlayed(stage));
        var end = stage.Time.Real + PatienceSeconds;
        for (var frames = 0; !CanBePlayed(stage); frames++)
        {
            if (frames >= PatienceFrames && stage.Time.Real >= end)
            {
                stage.Host.Fail($"{latest}");
                break;
            }
            yield return Wait.NextFrame;
        }
        stage.Log.Written -= Remember;
    }

    static bool CanBePlayed(Stage stage) =>
        !LoadingController.IsCovering && stage.Scenes.FindAll<WindowsManager>().Exists(windows => windows.GetTop() is { IsSubscribed: true });
}
