/*
 * Puts one number field for each timing value into the column. Every field writes straight into
 * the settings object it was given, so a change is there for whatever reads those settings next.
 */
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Edits the timing of automatic card moves while the game runs.</summary>
public static class CardAnimationDebugPanel
{
    public static void Build(SceneObject column, CardAnimationSettings settings)
    {
        var timing = settings.AutoMove;
        column.AddRemark("How a finished run flies home. The values hold until the program ends.");
        Add("Speed", step: 5, min: 5, max: 200, timing.AnimationSpeed, value => timing.AnimationSpeed = value);
        Add("Shortest time", step: 0.02f, min: 0, max: 2, timing.MinAnimationDuration, value => timing.MinAnimationDuration = value);
        Add("Longest time", step: 0.02f, min: 0, max: 2, timing.MaxAnimationDuration, value => timing.MaxAnimationDuration = value);

        void Add(string label, float step, float min, float max, float current, Action<float> write)
        {
            var field = CardAnimationDebugParameterView.Build(column.AddFormRow(label), step, min, max);
            // Subscribed before the value is set, so the first value is written back too, clamped:
            // a speed of 250 would become 200 in the settings at once.
            field.OnValueChanged += write;
            field.CurrentValue = current;
        }
    }
}
