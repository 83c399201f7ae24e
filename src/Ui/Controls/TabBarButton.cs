/*
 * Builds one tab of the bar, an icon above a text, and repaints it as it is selected or left.
 * TabBarController calls Build for each type and then sets State on all its tabs, so that one type
 * is lit. Build gives the icon no picture, so a new tab needs State set once before it looks
 * right.
 */
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>The screens that a tab can lead to.</summary>
public enum TabBarButtonType
{
    Empty,
    Main,
    DailyChallenge,
    Statistic,
    CustomButton1,
    CustomButton2,
    CustomButton3,
}

/// <summary>The look of a tab: an icon from "pictures/icons", another one while it is selected, and a text.</summary>
public sealed record TabBarButtonLook(TabBarButtonType Type, string Icon, string ActiveIcon, string TextKey);

/// <summary>One tab.</summary>
public sealed class TabBarButton : Component
{
    bool state;

    public required TabBarButtonLook Look { get; init; }
    public required Button Button { get; init; }
    public required Image Icon { get; init; }
    public required Caption Text { get; init; }

    public TabBarButtonType Type => Look.Type;

    /// <summary>Whether it is the current tab.</summary>
    public bool State
    {
        get => state;
        // Repaints even when the value stays the same: a new tab already holds false, and setting
        // false is what first gives it its colour and picture.
        set
        {
            state = value;
            ThemeManager.GetColorStatic(value ? UiElementsThemeColorKey.tab_bar_enable : UiElementsThemeColorKey.tab_bar_disable, out var color);
            (Icon.Color, Text.Color) = (color, color);
            Icon.Picture = $"pictures/icons/{(value ? Look.ActiveIcon : Look.Icon)}";
        }
    }

    internal static TabBarButton Build(SceneObject bar, TabBarButtonLook look)
    {
        var tab = bar.AddChild(look.Type.ToString());
        tab.Add(new EmptyGraphic());
        // On a tablet the tab takes no spare width, which goes to the controller's spacers;
        // elsewhere there are no spacers, and the tabs share it equally.
        tab.Add(new SizeHint { MinWidth = 96, FlexibleWidth = ScreenUtils.IsTablet ? 0 : 1 });
        tab.Add(new Column { Align = new(0.5f), Spacing = 2 });
        var icon = tab.AddChild("Icon").Add(new Image { TakesClicks = false });
        icon.Object.Add(new SizeHint { PreferredWidth = 26, PreferredHeight = 26 });
        var text = tab.AddChild("Text").Add(new Caption { Wraps = false, LeastSize = 10, TakesClicks = false }).In(ProjectFontStyle.Caption1Bold).Says(look.TextKey).Centred();
        return tab.Add(new TabBarButton { Look = look, Button = tab.Add(new Button()), Icon = icon, Text = text });
    }
}
