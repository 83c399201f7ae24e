using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>Keeps the whole table in view between the score above and the buttons below, with cards as large as the window allows.</summary>
public sealed class TableCamera(CorvaneGame game, GameViewDataProvider layouts, IGameScreenProvider screens, bool isPhone) : Component
{
    /// <summary>How far piles may grow below their places before they close up, in table units.</summary>
    const float TallGrowth = 15, WideGrowth = 8;

    /// <summary>The share of the room's width that stays free on each side of the table.</summary>
    const float NarrowMargin = 0.015f, WideMargin = 0.045f;

    /// <summary>How much larger the cards must become before all piles are laid out in one row.</summary>
    const float LeastGain = 1.1f;

    /// <summary>A higher threshold for the tutorial, which has less height but should show the layout of later deals.</summary>
    const float LeastGainInTutorial = 1.27f;

    bool isOneRow;
    (Vector2 Screen, Box Room) fittedTo;

    public required Camera Camera { get; init; }

    /// <summary>Raised when the table was brought into view again.</summary>
    public event Action? Fitted;

    public bool IsFitted { get; private set; }

    /// <summary>The layout that suits the window and the player's hand.</summary>
    public GameViewData Layout => layouts.GetViewData(isOneRow);

    /// <summary>The rectangle around the places of all piles.</summary>
    public Box Table => Layout.Places;

    /// <summary>The lowest place that cards may reach.</summary>
    public float Bottom { get; private set; }

    /// <summary>The part of the table in view.</summary>
    public Box View => Camera.View;

    public Vector2 Center => Camera.Object.WorldPosition;

    /// <summary>Runs before the pointer is read, so that hit tests match the table as it will be drawn.</summary>
    protected override int LateOrder => 50;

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
        var (twoRows, oneRow) = (GetPixelsPerUnit(room, false), GetPixelsPerUnit(room, true));
        isOneRow = Stage.Screen.IsWide && (isPhone || oneRow > twoRows * (game.GameMode == GameMode.Tutorial ? LeastGainInTutorial : LeastGain));
        var pixelsPerUnit = isOneRow ? oneRow : twoRows;
        var aside = Stage.Screen.Size / 2 - new Vector2(room.Center.X, room.Max.Y);
        Camera.Height = Stage.Screen.Size.Y / pixelsPerUnit;
        Camera.Object.WorldPosition = new Vector2(Table.Center.X, Table.Max.Y) + aside / pixelsPerUnit;
        Bottom = Table.Max.Y - room.Height / pixelsPerUnit;
    }

    float GetPixelsPerUnit(Box room, bool inOneRow)
    {
        var layout = layouts.GetViewData(inOneRow);
        var (margin, growth) = !Stage.Screen.IsWide ? (NarrowMargin, TallGrowth) : (inOneRow ? NarrowMargin : WideMargin, WideGrowth);
        var lowestPile = game.ColumnProvider.GetColumns(ColumnType.Tableau).Min(pile => layout.ColumnPositions[pile.Id].Y);
        var height = MathF.Max(layout.Places.Max.Y - lowestPile + CardView.Size.Y / 2 + growth, layout.Places.Height);
        return MathF.Max(MathF.Min(room.Width * (1 - 2 * margin) / layout.Places.Width, room.Height / height), 1);
    }
}
