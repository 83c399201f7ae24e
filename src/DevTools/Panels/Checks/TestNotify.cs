using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Replaces all scheduled notifications by ten test ones, a minute apart.</summary>
public sealed class TestNotify(INotificationsScheduleFacade notifications) : Component
{
    public void Refresh() => notifications.Test();
}
