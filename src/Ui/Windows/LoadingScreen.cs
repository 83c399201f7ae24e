using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Shown while another screen is being prepared. It is opened with the action to run when it closes.</summary>
public sealed class LoadingScreen : AbstractWindowViewController, IOpen<Action?>
{
    Action? screenClosed;

    public override string ScreenId => "loading_screen";

    public static LoadingScreen Build(SceneObject window)
    {
        var screen = window.Add(new LoadingScreen());
        window.Fill().Add(new Panel()).Themed(CommonThemeColor.Background);
        var frame = window.AddChild("Frame").Fill();
        frame.Add(new CorvaneSafeArea());
        frame.AddCornerButton("back", Edge.Left, screen.Leave);
        var middle = frame.AddChild("Middle").Fill();
        middle.Add(new Column { Align = new(0.5f), Spacing = 16 });
        middle.AddSpinner();
        middle.AddText("common_loading", color: UiElementsThemeColorKey.screen_loader_text);
        return screen;
    }

    public void Open(Action? closed) => screenClosed = closed;

    protected override void OnSubscribe() => Manager.OnEscape = Leave;

    protected override void HideLogic(Action? onComplete)
    {
        var closed = screenClosed;
        screenClosed = null;
        closed?.Invoke();
        base.HideLogic(onComplete);
    }

    void Leave() => Manager.Back();
}
