/*
 * Keeps a number within its bounds, shows it in a caption and tells listeners of changes. Both
 * buttons and outside callers go through CurrentValue, whose setter does all of this.
 */
using System.Globalization;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>A number between two bounds, with a minus and a plus button.</summary>
public sealed class CardAnimationDebugParameterView(Caption parameterValue, float step, float min, float max) : Component
{
    /// <summary>Keeps sums of steps from showing as 0.17999999.</summary>
    const int Decimals = 4;

    public event Action<float>? OnValueChanged;

    /// <summary>Not a number until it is first set.</summary>
    public float CurrentValue
    {
        get;
        set
        {
            var clamped = Math.Clamp(value, min, max);
            // Compared after clamping, so a press at a bound raises no event. NaN equals nothing,
            // so the first number set always gets through.
            if (clamped == field) return;
            field = clamped;
            parameterValue.Text = clamped.ToString(CultureInfo.InvariantCulture);
            OnValueChanged?.Invoke(clamped);
        }
    } = float.NaN;

    public static CardAnimationDebugParameterView Build(SceneObject row, float step, float min, float max)
    {
        var down = AddButton("−");
        var value = row.AddLabel(weight: 600);
        value.Align = new(0.5f);
        value.Object.Sized(44);
        var view = row.Add(new CardAnimationDebugParameterView(value, step, min, max));
        // The view needs the caption, which stands after the minus button, so that button is
        // connected only now.
        down.Clicked += view.OnValueDown;
        AddButton("+").Clicked += view.OnValueUp;
        return view;

        Button AddButton(string sign)
        {
            var button = row.AddToolButton(sign);
            button.Object.Sized(36, ToolLayout.ControlHeight);
            return button;
        }
    }

    /// <summary>
    /// Rounded before the setter clamps: with step 5 and maximum 200, 198 goes to 203 and ends at
    /// 200, and a minus then gives 195.
    /// </summary>
    public void OnValueUp() => CurrentValue = MathF.Round(CurrentValue + step, Decimals);

    public void OnValueDown() => CurrentValue = MathF.Round(CurrentValue - step, Decimals);
}
