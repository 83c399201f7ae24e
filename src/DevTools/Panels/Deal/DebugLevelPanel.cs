/*
 * Edits one DebugLevelData record in place: the check writes Enabled, and the field goes through
 * Select, which clamps the level and writes the accepted number back. SetDebugLevelData must
 * follow Build, since edits land in a private record until then.
 */
using System.Globalization;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Switches the level override of random deals, and chooses its level.</summary>
public sealed class DebugLevelPanel(Toggle toggle, TextField inputField) : Component
{
    DebugLevelData data = new();

    public static DebugLevelPanel Build(SceneObject row)
    {
        var toggle = row.AddCheck("Always this level");
        toggle.Object.Stretched();
        return row.Add(new DebugLevelPanel(toggle, row.AddToolField()));
    }

    public void SetDebugLevelData(DebugLevelData levelData)
    {
        data = levelData;
        toggle.IsOn = data.Enabled;
        // The record begins with 0, which is no level.
        Select(data.SelectedLevel);
    }

    protected override void OnCreated()
    {
        toggle.Changed += isOn => data.Enabled = isOn;
        // Text that is no integer selects the present level again, which puts its number back in
        // the field.
        inputField.Edited += text => Select(int.TryParse(text, CultureInfo.InvariantCulture, out var level) ? level : data.SelectedLevel);
    }

    void Select(int level)
    {
        data.SelectedLevel = Math.Clamp(level, 1, SpiderLevelsConstants.NumOfLevels);
        inputField.Text = data.SelectedLevel.ToString(CultureInfo.InvariantCulture);
    }
}
