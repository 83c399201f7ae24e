using Corvane.Stages;

namespace Corvane.Game.Menus;

/// <summary>Asks whether to continue an event level that was begun, or to start it over.</summary>
public sealed class ActionSheetLiveOpsVc(MenuServices menu, SceneObject content) : ActionSheetVc(menu, content)
{
    static readonly Color PlayButtonTint = new(0.75f, 0.75f, 0.75f);

    SceneObject? anchor;
    Color defaultColor;

    /// <summary>Called with true for a restart, and with false to continue. The caller sets it.</summary>
    public Action<bool>? GameButtonClicked { get; set; }

    public override string ScreenId => "action_sheet_live_ops";

    public static ActionSheetLiveOpsVc Build(SceneObject window, MenuServices menu)
    {
        var sheet = window.Add(new ActionSheetLiveOpsVc(menu, AddContent(window)));
        sheet.AddChoices(("common_continue", () => sheet.Choose(restart: false)), ("game_screen_restart", () => sheet.Choose(restart: true)));
        return sheet;
    }

    /// <summary>Keeps the sheet above the level's play button, and tints that button, until the sheet is closed.</summary>
    public void SetAnchor(SceneObject playButton)
    {
        ReleaseAnchor();
        anchor = playButton;
        if (anchor.Get<Graphic>() is { } graphic)
        {
            defaultColor = graphic.Color;
            graphic.Color = defaultColor * PlayButtonTint;
        }
        FollowAnchor();
    }

    protected override void OnLateUpdate() => FollowAnchor();

    protected override void OnDisabled() => ReleaseAnchor();

    void FollowAnchor()
    {
        if (anchor.Alive() is { } button) SetPosition(button.ToWorld(new(button.Bounds.Center.X, button.Bounds.Max.Y)));
    }

    void ReleaseAnchor()
    {
        anchor.Alive()?.Get<Graphic>()?.Color = defaultColor;
        anchor = null;
    }

    void Choose(bool restart)
    {
        GameButtonClicked?.Invoke(restart);
        Close();
    }
}
