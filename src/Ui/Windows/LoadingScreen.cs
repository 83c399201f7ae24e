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
        var page = window.AddPage();
        page.AddTitleBar(back: screen.Leave);
        var middle = page.AddChild("Middle");
        middle.Add(new SizeHint { FlexibleHeight = 1 });
        middle.Add(new Column { Align = new(0.5f), Spacing = 16, Padding = new(0, 64, 0, 0) });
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
