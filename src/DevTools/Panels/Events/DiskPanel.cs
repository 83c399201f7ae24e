using Corvane.Core;
using Corvane.Game.Shell;
using Corvane.LiveOps;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Pretends that the disk is full, and gives the running event something to download.</summary>
static class DiskPanel
{
    public static void Build(SceneObject column)
    {
        column.AddCheck("Disk full", DevStorageInfoDecorator.IsDiskFull, SetDiskFull);
        column.AddRemark("In the menu the running event then loses its pictures and can't download them, so that a click on its banner shows the storage alert.");
    }

    static void SetDiskFull(bool isFull)
    {
        DevStorageInfoDecorator.IsDiskFull = isFull;
        if (ProjectContext.GetInstance<LiveOpsController>() is not { } events) return;
        if (!isFull)
        {
            events.ResourceManager.StartDownloadOnNewSession();
            return;
        }

        // The event's own screens and deals need it whole.
        Deferred.WaitFor(() => CorvaneSceneManager.IsCurrentScene(CorvaneSceneManager.MenuScene) && events.WindowsManager.GetTop() == null, () =>
        {
            if (DevStorageInfoDecorator.IsDiskFull) events.DownloadCurrentEventAgain();
        });
    }
}
