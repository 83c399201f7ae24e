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
        column.AddRemark("The running event loses its pictures and can't download them. A click on its banner in the menu shows the storage alert.");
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

        // The pack is deleted only in the menu, since the event's screens and deals use it.
        Deferred.WaitFor(() => CorvaneSceneManager.IsCurrentScene(CorvaneSceneManager.MenuScene) && events.WindowsManager.GetTop() == null, () =>
        {
            if (DevStorageInfoDecorator.IsDiskFull) events.DownloadCurrentEventAgain();
        });
    }
}
