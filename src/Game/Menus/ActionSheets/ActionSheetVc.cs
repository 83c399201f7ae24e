using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>A short list of choices that slides up over the current window. The game's clock stands while it is shown.</summary>
public abstract class ActionSheetVc(MenuServices menu, SceneObject content) : AbstractWindowViewController, IOpen<string>
{
    const float Width = 344, Margin = 16;

    protected MenuServices Menu { get; } = menu;

    SceneObject Panel => content.Children[0];

    public void Open(string placement) { }

    /// <summary>Puts the sheet above a place in the world, as far as the window has room for it there.</summary>
    public void SetPosition(Vector2 position)
    {
        Panel.Arrange();
        var room = content.Parent!;
        var least = room.Bounds.Min + new Vector2(Width / 2 + Margin, 0);
        var most = room.Bounds.Max - new Vector2(Width / 2 + Margin, Panel.Height + 2 * Margin);
        content.LocalPosition = Vector2.Max(least, Vector2.Min(most, room.ToLocal(position)));
    }

    public void Close()
    {
        Menu.SetCurrentPlacement(this);
        Manager.Back();
    }

    /// <summary>Dims the window, and returns the point at its lower edge that the sheet stands on.</summary>
    protected static SceneObject AddContent(SceneObject window)
    {
        var all = window.Fill().AddChild("All").Fill();
        all.AddChild("Back").Fill().Add(new Panel()).Themed(UiElementsThemeColorKey.modal_blackout_full).Shaded();
        var frame = all.AddChild("Frame").Fill();
        frame.Add(new CorvaneSafeArea());
        var content = frame.AddChild("Content");
        content.Anchor = new(0.5f, 0);
        content.Size = Vector2.Zero;
        var panel = content.AddChild("Sheet");
        panel.Pivot = new(0.5f, 0);
        panel.Width = Width;
        panel.Add(new Panel(Color.White, 20)).Themed(UiElementsThemeColorKey.popup_background);
        panel.Add(new Column { StretchesWidth = true, Spacing = 10, Padding = new(20, 12, 20, 20) });
        panel.Add(new Fit { Height = FitTo.Preferred });
        window.Add(new MoveWindowAnimationController { Group = all.Add(new Group()), MovedPanel = panel });
        return content;
    }

    /// <summary>Adds the choices, the first one filled, and below them the button that cancels.</summary>
    protected void AddChoices(params (string Key, Action Chosen)[] choices)
    {
        Panel.AddFilledButton(choices[0].Key, Object.Click(choices[0].Chosen));
        foreach (var (key, chosen) in choices.Skip(1))
            Panel.AddSoftButton(key, Object.Click(chosen));
        Panel.AddPlainButton("common_cancel", Object.Click(Cancel));
        Object.Find("All/Back")!.Add(new Backdrop(Object.Click(Cancel)));
    }

    protected void SendActionSheetAction(string action) => Menu.Events.SendAlertAction(ScreenId, action);

    protected override void OnSubscribe() => Manager.OnEscape = Object.Click(Cancel);

    protected override void ShowLogic(Action? onComplete)
    {
        Menu.Clock.SetPauseState(true);
        base.ShowLogic(onComplete);
    }

    protected override void HideLogic(Action? onComplete)
    {
        Menu.Clock.SetPauseState(false);
        base.HideLogic(onComplete);
    }

    void Cancel()
    {
        SendActionSheetAction("cancel");
        Close();
    }
}
