using System.Numerics;
using Corvane.Core;
using Corvane.Game.Screen;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>Keeps the whole table in view between the score above and the buttons below, whatever shape the window has.</summary>
public sealed class TableCamera : Component
{
    /// <summary>How far piles may grow below their places before they close up, in table units.</summary>
    const float TallGrowth = 15, WideGrowth = 8;

    /// <summary>The share of the window's width that stays free beside the table.</summary>
    const float TallMargin = 0.015f, WideMargin = 0.045f;

    (Vector2 Screen, float Top, float Bottom) fittedTo;

    public required Camera Camera { get; init; }

    /// <summary>Called when the table was brought into view anew.</summary>
    public event Action? Fitted;

    public bool IsFitted { get; private set; }

    /// <summary>The rectangle around the places of all piles.</summary>
    public Box Piles { get; private set; }

    /// <summary>The lowest place that cards may reach.</summary>
    public float Bottom { get; private set; }

    /// <summary>The part of the table in view.</summary>
    public Box View => Camera.View;

    /// <summary>The places of all piles, where they begin.</summary>
    public Box Table { get; private set; }

    public Vector2 Center => Camera.Object.WorldPosition;

    /// <summary>Before the pointer is read, so that it is on the table as it will be drawn.</summary>
    protected override int LateOrder => 50;

    protected override void OnCreated()
    {
        var positions = ProjectContext.GetInstance<GameViewDataProvider>()!.GetViewData().ColumnPositions;
        var half = CardView.Size / 2;
        var upper = positions.Max(position => position.Y);
        var lower = positions.Min(position => position.Y);
        Table = new(new(positions.Min(position => position.X) - half.X, lower - half.Y), new(positions.Max(position => position.X) + half.X, upper + half.Y));
    }

    protected override void OnLateUpdate()
    {
        if (ProjectContext.GetInstance<GameScreenProvider>()?.CurrentGameScreen is not { ScreenReady: true } screen)
            return;
        var top = Camera.ToScreen(screen.TopPoint.WorldPosition).Y;
        var bottom = Camera.ToScreen(screen.BottomPoint.WorldPosition).Y;
        var now = (Stage.Screen.Size, MathF.Round(top), MathF.Round(bottom));
        if (now == fittedTo)
            return;
        fittedTo = now;
        Fit(top, bottom);
        IsFitted = true;
        Fitted?.Invoke();
    }

    void Fit(float top, float bottom)
    {
        var (size, wide) = (Stage.Screen.Size, Stage.Screen.IsWide);
        var width = size.X * (1 - 2 * (wide ? WideMargin : TallMargin));
        var height = Table.Height + (wide ? WideGrowth : TallGrowth);
        var pixelsPerUnit = MathF.Min(width / Table.Width, MathF.Max(top - bottom, 1) / height);
        Camera.Height = size.Y / pixelsPerUnit;
        Camera.Object.WorldPosition = new(Table.Center.X, Table.Max.Y - (top - size.Y / 2) / pixelsPerUnit);
        Bottom = Table.Max.Y - (top - bottom) / pixelsPerUnit;
    }
}
