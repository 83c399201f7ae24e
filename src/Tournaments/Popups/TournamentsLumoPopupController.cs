using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>The module's messages. Escape presses the first button, and they close without animation.</summary>
public sealed class TournamentsLumoPopupController : LumoPopupController
{
    protected override void OnSubscribe()
    {
        base.OnSubscribe();
        Manager.OnEscape = View.Button1.Click;
    }

    protected override void OnHide(bool playAnimation, Action? onComplete) => base.OnHide(playAnimation: false, onComplete);
}
