using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Tells a windows manager of the back key.</summary>
interface IBackButtonListener
{
    Action? BackClick { get; set; }
}

/// <summary>Tells of every press of the back key.</summary>
public sealed class DefaultBackButtonListener : Component, IBackButtonListener
{
    public Action? BackClick { get; set; }

    protected override void OnUpdate()
    {
        if (Stage.Input.WentDown(Key.Escape)) BackClick?.Invoke();
    }
}

/// <summary>Tells of the back key only when the present window wants it and no input is locked.</summary>
public sealed class BackBtnListener : Component, IBackButtonListener
{
    public Action? BackClick { get; set; }

    protected override void OnUpdate()
    {
        if (!Stage.Input.WentDown(Key.Escape)) return;
        if (ProjectContext.GetInstance<InputLocker>() is { IsLocked: true }) return;
        if (ProjectContext.GetInstance<WindowsManager>()?.OnEscape != null) BackClick?.Invoke();
    }
}
