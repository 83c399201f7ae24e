using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>Keeps the whole table in view between the score above and the buttons below, with cards as large as the window allows.</summary>
public sealed class TableCamera(CorvaneGame game, GameViewDataProvider layouts, IGameScreenProvider screens, bool isPhone) : Component
{
    /// <summary>How far piles may grow below their places before they close up, in table units.</summary>
    const float TallGrowth = 15, WideGrowth = 8;

    /// <summary>The same in one row: room for the compact top rows of 20 face-up cards over 5 face-down ones.</summary>
    const float OneRowGrowth = 12.5f;

    /// <summary>The share of the room's width that stays free on each side of the table.</summary>
    const float NarrowMargin = 0.015f, WideMargin = 0.045f;

    (Vector2 Screen, Box Room) fittedTo;

    public required Camera Camera { get; init; }

    /// <summary>Raised when the table was brought into view again.</summary>
    public event Action? Fitted;

    public bool IsFitted { get; private set; }

    /// <summary>Whether the finished runs and the stock stand beside the piles, which leaves those the whole height.</summary>
    public bool IsOneRow { get; private set; }

    /// <summary>The layout that suits the window and the player's hand.</summary>
    public GameViewData Layout => layouts.GetViewData(IsOneRow);

    /// <summary>The rectangle around the places of all piles.</summary>
    public Box Table => Layout.Places;

    /// <summary>The lowest place that cards may reach.</summary>
    public float Bottom { get; private set; }

    /// <summary>The part of the table in view.</summary>
    public Box View => Camera.View;

    public Vector2 Center => Camera.Object.WorldPosition;

    /// <summary>Runs before the pointer is read, so that hit tests match the table as it will be drawn.</summary>
    protected override int LateOrder => 50;

    /// <summary>A phone on its side and the tutorial have too little height to give up the size of their cards for long piles.</summary>
    float Growth => !Stage.Screen.IsWide ? TallGrowth : IsOneRow && !isPhone && game.GameMode != GameMode.Tutorial ? OneRowGrowth : WideGrowth;

    protected override void OnLateUpdate()
    {
        if (screens.CurrentGameScreen is not { ScreenReady: true } screen) return;
        var (top, bottom) = (Camera.ToScreen(screen.TopPoint.WorldPosition), Camera.ToScreen(screen.BottomPoint.WorldPosition));
        // A screen that reads from right to left is mirrored, the table isn't.
        var (left, right) = (MathF.Min(top.X, bottom.X), MathF.Max(top.X, bottom.X));
        var room = new Box(new(MathF.Round(left), MathF.Round(bottom.Y)), new(MathF.Round(right), MathF.Round(top.Y)));
        if (fittedTo.Screen == Stage.Screen.Size && IsSame(fittedTo.Room, room)) return;
        fittedTo = (Stage.Screen.Size, room);
        Fit(room);
        IsFitted = true;
        Fitted?.Invoke();
    }

    /// <summary>Compares with a tolerance: pixel rounding depends on the camera's position, so an exact comparison would refit for ever.</summary>
    static bool IsSame(Box fitted, Box room) =>
        Vector2.Distance(fitted.Min, room.Min) < 2 && Vector2.Distance(fitted.Max, room.Max) < 2;

    void Fit(Box room)
    {
        IsOneRow = Stage.Screen.IsWide && layouts.HasOneRow;
        var pixelsPerUnit = GetPixelsPerUnit(room);
        var aside = Stage.Screen.Size / 2 - new Vector2(room.Center.X, room.Max.Y);
        Camera.Height = Stage.Screen.Size.Y / pixelsPerUnit;
        Camera.Object.WorldPosition = new Vector2(Table.Center.X, Table.Max.Y) + aside / pixelsPerUnit;
        Bottom = Table.Max.Y - room.Height / pixelsPerUnit;
    }

    float GetPixelsPerUnit(Box room)
    {
        var margin = Stage.Screen.IsWide && !IsOneRow ? WideMargin : NarrowMargin;
        var lowestPile = game.ColumnProvider.GetColumns(ColumnType.Tableau).Min(pile => Layout.ColumnPositions[pile.Id].Y);
        var height = MathF.Max(Table.Max.Y - lowestPile + CardView.Size.Y / 2 + Growth, Table.Height);
        return MathF.Max(MathF.Min(room.Width * (1 - 2 * margin) / Table.Width, room.Height / height), 1);
    }
}
