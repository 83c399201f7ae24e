using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>A <see cref="RuleValue"/> as two check boxes: yes, no, both for either, or neither while it isn't set.</summary>
public sealed class GuiRuleValue
{
    public GuiRuleValue(SceneObject parent, string label, RuleValue value)
    {
        var row = parent.AddFormRow(label);
        foreach (var bit in Enum.GetValues<RuleValue>())
        {
            row.AddCheck(bit.ToString(), value.HasFlag(bit), isOn =>
            {
                value = isOn ? value | bit : value & ~bit;
                ValueChanged?.Invoke(value);
            });
        }
    }

    public event Action<RuleValue>? ValueChanged;
}
