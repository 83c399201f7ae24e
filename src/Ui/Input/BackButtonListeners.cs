using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Tells a windows manager of the back key.</summary>
interface IBackButtonListener
{
    Action? BackClick { get; set; }
}

/// <summary>Tells of every press of the back key that is meant for the manager on its object.</summary>
public sealed class DefaultBackButtonListener : Component, IBackButtonListener
{
    public Action? BackClick { get; set; }

    protected override void OnUpdate()
    {
        if (Stage.Get<EscapeKey>().WentDownFor(Object)) BackClick?.Invoke();
    }
}

/// <summary>Tells of the back key only when the current window wants it and no input is locked.</summary>
public sealed class BackBtnListener : Component, IBackButtonListener
{
    public Action? BackClick { get; set; }

    protected override void OnUpdate()
    {
        if (!Stage.Get<EscapeKey>().WentDownFor(Object)) return;
        if (ProjectContext.GetInstance<InputLocker>() is { IsLocked: true }) return;
        if (Get<WindowsManager>()?.OnEscape != null) BackClick?.Invoke();
    }
}
