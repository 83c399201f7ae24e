using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>The theme's colour for one state of a button.</summary>
/// <param name="State">The state.</param>
/// <param name="Key">The colour's name in the theme.</param>
/// <param name="UseAlpha">Whether the theme decides about the alpha too.</param>
public sealed record ThemeButtonProperty(ControlState State, ThemeKey Key, bool UseAlpha = true);

/// <summary>Gives the button on its object the tints of the theme. A state that the theme doesn't know keeps its own.</summary>
public sealed class ThemedButton(params ThemeButtonProperty[] properties) : ThemedComponent
{
    protected override void OnApply()
    {
        if (Get<Button>() is not { } button) return;
        foreach (var (state, key, useAlpha) in properties)
        {
            if (!ThemeManager.GetColorStatic(key, out var color)) continue;
            var colors = button.Colors;
            if (!useAlpha) color = color.Alpha(colors[state].A);
            button.Colors = state switch
            {
                ControlState.Normal => colors with { Normal = color },
                ControlState.Over => colors with { Over = color },
                ControlState.Pressed => colors with { Pressed = color },
                ControlState.Selected => colors with { Selected = color },
                ControlState.Disabled => colors with { Disabled = color },
                _ => throw new ArgumentOutOfRangeException(nameof(properties), state, null),
            };
        }
    }
}
