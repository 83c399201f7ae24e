using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Table;

/// <summary>Turns mouse and first finger into presses, drags and taps on the table; buttons and messages in front of it come first.</summary>
public sealed class GameplayInput(InputLocker inputLocker) : Component
{
    /// <summary>A press that moves less than this is a tap, however long it lasts. It is given in table units, with a minimum in points for small windows.</summary>
    const float ClickEpsilon = 0.2f, LeastClickEpsilon = 5;

    /// <summary>The second click of a double click comes within these seconds.</summary>
    const double DoubleClickSeconds = 0.25;

    /// <summary>How long a click is buffered while the table is busy.</summary>
    const double LongestWait = 0.3;

    Vector2 downPosition, clickPosition;
    Vector2? waitingPress;
    double downTime, clickTime = double.MinValue;
    bool isDrag;

    public required Camera Camera { get; init; }

    /// <summary>Raised with the pointer's place on the table when it goes down.</summary>
    public event Action<Vector2>? PointerDown;

    /// <summary>Raised while a pressed pointer moves.</summary>
    public event Action<Vector2>? PointerMoved;

    /// <summary>Raised when a press ends away from where it began.</summary>
    public event Action<Vector2>? PointerUp;

    /// <summary>Raised when a press ends where it began.</summary>
    public event Action<Vector2>? PointerClick;

    public bool IsPointerDown { get; private set; }

    /// <summary>Whether the last click was the second one of a double click.</summary>
    public bool IsDoubleClick { get; private set; }

    /// <summary>Whether the press ended only because the window lost focus, or because the deal was over.</summary>
    public bool IsAbandoned { get; private set; }

    /// <summary>The pointer's last place on the table.</summary>
    public Vector2 Position { get; private set; }

    /// <summary>Ends a press without a click or a drop.</summary>
    public void Abandon()
    {
        if (!IsPointerDown) return;
        IsAbandoned = true;
        End();
        IsAbandoned = false;
    }

    /// <summary>The table reads the pointer when everything else in the frame has happened.</summary>
    protected override int LateOrder => 100;

    protected override void OnLateUpdate()
    {
        var input = Stage.Input;
        var isDown = input.IsDown(MouseButton.Left);
        if (input.WentDown(MouseButton.Left))
        {
            waitingPress = input.IsOverInterface(input.PressPosition) ? null : input.PressPosition;
            downTime = Stage.Time.Real;
        }
        if (inputLocker.IsGamePlayInputLocked)
        {
            // A press made while a complete run waits to leave is buffered until the run has left.
            if (!isDown && Stage.Time.Real - downTime >= LongestWait) waitingPress = null;
            return;
        }
        if (waitingPress is { } place)
        {
            waitingPress = null;
            // The release of the one before came during a lock.
            if (IsPointerDown) End();
            MoveTo(place);
            Begin();
        }
        if (!IsPointerDown) return;
        // A drag that began on the table continues over the buttons: long piles end just above them.
        if (MoveTo(input.HeldPosition) && (isDown || isDrag)) PointerMoved?.Invoke(Position);
        if (!isDown) End();
    }

    protected override void OnFocusChanged(bool focused)
    {
        if (!focused) Abandon();
    }

    bool MoveTo(Vector2 screen)
    {
        var position = Camera.ToWorld(screen);
        if (position == Position) return false;
        Position = position;
        isDrag |= IsPointerDown && !IsNear(downPosition);
        return true;
    }

    void Begin()
    {
        IsPointerDown = true;
        isDrag = false;
        downPosition = Position;
        PointerDown?.Invoke(Position);
    }

    bool IsNear(Vector2 place)
    {
        var (way, most) = (Vector2.Abs(Position - place), MathF.Max(ClickEpsilon, LeastClickEpsilon * Stage.Screen.Density / Camera.PixelsPerUnit));
        return way.X < most && way.Y < most;
    }

    void End()
    {
        IsPointerDown = false;
        if (isDrag)
        {
            PointerUp?.Invoke(Position);
            return;
        }
        IsDoubleClick = !IsDoubleClick && downTime - clickTime < DoubleClickSeconds && IsNear(clickPosition);
        (clickPosition, clickTime) = (Position, downTime);
        PointerClick?.Invoke(Position);
    }
}
