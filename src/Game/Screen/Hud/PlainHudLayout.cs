using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>The HUD of a single deal for players outside the new loop: its bar is as wide as the table, and its numbers can be switched off.</summary>
public sealed class PlainHudLayout(GameHud hud, TableCamera camera, bool showsStats) : Component
{
    protected override void OnCreated() => hud.Stats.Object.Active = showsStats;

    /// <summary>The camera fits the table anew whenever the window's size changes.</summary>
    protected override void OnLateUpdate()
    {
        if (!camera.IsFitted) return;
        var width = MathF.Round(MathF.Abs(hud.Object.ToLocal(camera.Table.Max).X - hud.Object.ToLocal(camera.Table.Min).X));
        if (width != hud.TableWidth) hud.TableWidth = width;
    }
}
