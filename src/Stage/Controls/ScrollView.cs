using System.Numerics;

namespace Corvane.Stages;

/// <summary>Scrolls a larger content by drag and wheel, with inertia and elastic ends. While disabled it ignores input, but code can still scroll it.</summary>
public sealed class ScrollView : Component, IDraggable, IWheelable
{
    readonly Queue<(double Time, Vector2 Place)> trail = [];
    SceneObject? content, view;
    Approach spring;
    Vector2 wheel, grip, gripped;
    (Vector2, Vector2, Vector2) told;
    Motion? moving;
    float keptSpeed = 0.135f;
    bool dragging;

    /// <summary>Whether the player can move it from side to side.</summary>
    public bool Horizontal { get; set; }

    /// <summary>Whether the player can move it up and down.</summary>
    public bool Vertical { get; set; } = true;

    /// <summary>Whether it glides on after a drag.</summary>
    public bool Inertia { get; set; } = true;

    /// <summary>The share of its speed that it keeps for a second, below 1.</summary>
    public float KeptSpeed
    {
        get => keptSpeed;
        set => keptSpeed = Math.Clamp(value, 0, 0.99f);
    }

    /// <summary>The seconds in which it springs back at its ends.</summary>
    public float Elasticity { get; set; } = 0.1f;

    /// <summary>Units per notch of the wheel, about one row. With 0 the wheel goes to the parents.</summary>
    public float WheelStep { get; set; } = 64;

    /// <summary>The rectangle that shows the content and cuts it; the own object unless another is set.</summary>
    public SceneObject View
    {
        get => view ?? Object;
        set => view = value;
    }

    /// <summary>The object that moves. Unless one is set, it is made when first asked for: it fills the view across the way that it scrolls, and is as long as what is in it.</summary>
    public SceneObject Content
    {
        get => content ??= MakeContent();
        set => content = value;
    }

    /// <summary>Raised when the place or the size of the content has changed.</summary>
    public event Action? Scrolled;

    public Vector2 ContentSize => Content.BoundsIn(View).Size;

    public Vector2 ViewSize => View.Size;

    /// <summary>Units a second that the content moves.</summary>
    public Vector2 Speed { get; private set; }

    /// <summary>Which part is shown, from 0 to 1 on each axis: 0 is the left end, and 1 the top.</summary>
    public Vector2 Position
    {
        get
        {
            var (hidden, before) = (Hidden, View.Bounds.Min - Content.BoundsIn(View).Min);
            return new(hidden.X > 0 ? before.X / hidden.X : 0, hidden.Y > 0 ? before.Y / hidden.Y : 1);
        }
        set
        {
            var way = (Position - value) * Hidden;
            Stop();
            MoveContent(Content.Position + way);
        }
    }

    /// <summary>Ends its own movement where it is.</summary>
    public void Stop()
    {
        Speed = wheel = Vector2.Zero;
        moving?.Kill();
    }

    /// <summary>Scrolls to a <see cref="Position"/>; the player can't move it meanwhile.</summary>
    public Motion ScrollTo(Vector2 position, double seconds) =>
        Move(Content.Position + (Position - position) * Hidden, seconds);

    /// <summary>Scrolls as a key asks for; returns whether it can.</summary>
    internal bool Scroll(Key key)
    {
        const float page = 0.9f;
        var way = key switch
        {
            Key.Up => -WheelStep,
            Key.Down => WheelStep,
            Key.PageUp => -page * ViewSize.Y,
            Key.PageDown => page * ViewSize.Y,
            Key.Home => -ContentSize.Y,
            Key.End => ContentSize.Y,
            _ => 0,
        };
        if (way == 0 || !CanTurn || !Takes(Vector2.UnitY)) return false;
        Turn(wheel + new Vector2(0, way));
        return true;
    }

    /// <summary>Whether an object is out of view, but the player could scroll to it.</summary>
    internal bool Hides(SceneObject part) => CanTurn && Scrollable(Vector2.One) != Vector2.Zero && !View.Bounds.Contains(part.BoundsIn(View).Center);

    /// <summary>Scrolls as little as it takes to show an object with some room around it.</summary>
    internal void Reveal(SceneObject part)
    {
        if (!CanTurn) return;
        var (room, shown, place) = (new Vector2(12), View.Bounds, part.BoundsIn(View));
        Turn(Vector2.Max(shown.Min + room - place.Min, Vector2.Zero) + Vector2.Min(shown.Max - room - place.Max, Vector2.Zero));
    }

    /// <summary>Moves the content to a place of its own object; the player can't move it meanwhile.</summary>
    internal Motion Move(Vector2 place, double seconds)
    {
        Stop();
        return moving = new ValueMotion<ScrollView, Vector2>(
            Stage, this, seconds, static s => s.Content.Position, static (s, p) => s.MoveContent(p), _ => place, Vector2.Lerp);
    }

    /// <summary>Puts the content in its place, whoever moves it.</summary>
    internal void MoveContent(Vector2 place)
    {
        Content.Position = place;
        Tell();
    }

    /// <summary>Whether wheel and keys scroll it.</summary>
    bool CanTurn => IsActive && WheelStep > 0;

    /// <summary>How much longer the content is than the view.</summary>
    Vector2 Hidden
    {
        get
        {
            // Sizes that are equal may differ by a rounding error.
            const float least = 0.01f;
            var hidden = ContentSize - ViewSize;
            return new(hidden.X > least ? hidden.X : 0, hidden.Y > least ? hidden.Y : 0);
        }
    }

    protected override void OnCreated()
    {
        if (View.Get<Mask>() == null) View.Add(new Mask());
        // An invisible panel lets a drag begin in the gaps between the children.
        if (Get<Graphic>() == null) Object.Add(new Panel(Color.Clear));
    }

    protected override void OnDisabled() => dragging = false;

    protected override void OnResized()
    {
        if (!dragging && moving is not { IsActive: true }) MoveContent(Content.Position + Outside(Vector2.Zero));
    }

    protected override void OnLateUpdate()
    {
        var seconds = Math.Min(Stage.Time.RealDelta, (float)Clock.LongestStep);
        if (seconds <= 0) return;
        if (dragging)
        {
            Follow();
        }
        else if (moving is not { IsActive: true })
        {
            Glide(seconds);
        }
        Tell();
    }

    void IDraggable.Touched(Pointer pointer)
    {
        const float visiblyMoving = 100;
        // A press that stops a fast scroll must not click what happens to be under it.
        if (Speed.Length() > visiblyMoving) pointer.Clicked = null;
        Speed = wheel = Vector2.Zero;
        trail.Clear();
        trail.Enqueue((Stage.Time.Real, Content.Position));
    }

    bool IDraggable.Takes(Pointer pointer) => Takes(pointer.Position - pointer.PressPosition);

    void IDraggable.DragStarted(Pointer pointer)
    {
        if (pointer.Button != MouseButton.Left) return;
        dragging = true;
        Grip(pointer);
    }

    void IDraggable.Dragged(Pointer pointer)
    {
        if (!dragging) return;
        if (moving is { IsActive: true })
        {
            Grip(pointer);
            return;
        }
        var way = Scrollable(pointer.In(View) - grip);
        var outside = Outside(gripped + way - Content.Position);
        MoveContent(gripped + way + outside - new Vector2(Stretched(outside.X, ViewSize.X), Stretched(outside.Y, ViewSize.Y)));

        // The further it is pulled past its end, the less it follows.
        static float Stretched(float pulled, float room) =>
            room <= 0 ? 0 : MathF.Sign(pulled) * (1 - 1 / (Math.Abs(pulled) * 0.55f / room + 1)) * room;
    }

    void IDraggable.DragEnded(Pointer pointer)
    {
        // In a slow frame, most of a swipe comes together with its end.
        if (dragging && Content.Position != trail.LastOrDefault().Place) Follow();
        dragging = false;
    }

    bool IWheelable.Wheeled(Pointer pointer)
    {
        var turned = pointer.WheelIn(View, WheelStep);
        // A vertical wheel also scrolls a horizontal view: down is forward.
        if (Horizontal && !Vertical && Math.Abs(turned.Y) > Math.Abs(turned.X)) turned = new(-turned.Y, 0);
        if (!CanTurn || !Takes(turned)) return false;
        Turn(wheel - turned);
        return true;
    }

    /// <summary>Lets the content glide so far from where it is now.</summary>
    void Turn(Vector2 way)
    {
        if (dragging || moving is { IsActive: true }) return;
        Speed = Vector2.Zero;
        wheel = Scrollable(way);
        wheel += Outside(wheel);
    }

    void Grip(Pointer pointer) => (grip, gripped) = (pointer.In(View), Content.Position);

    /// <summary>Measures the speed of a drag over its last moments, so that a pause before letting go means no throw.</summary>
    void Follow()
    {
        const double moments = 0.1;
        var now = Stage.Time.Real;
        while (trail.Count > 1 && now - trail.Peek().Time > moments) trail.Dequeue();
        if (trail.TryPeek(out var first) && first.Time < now) Speed = (Content.Position - first.Place) / (float)(now - first.Time);
        trail.Enqueue((now, Content.Position));
    }

    void Glide(float seconds)
    {
        var place = Content.Position;
        var outside = Outside(Vector2.Zero);
        if (outside == Vector2.Zero && Speed == Vector2.Zero && wheel == Vector2.Zero) return;

        spring.Speed = Speed;
        var sprung = spring.Step(place, place + outside, Elasticity, seconds);
        var kept = MathF.Pow(KeptSpeed, seconds);
        var (speed, next) = (Speed, place);
        for (var axis = 0; axis < 2; axis++)
        {
            if (outside[axis] != 0)
            {
                (next[axis], speed[axis]) = (sprung[axis], spring.Speed[axis]);
            }
            else if (Inertia)
            {
                // The exact distance for an exponentially decaying speed, so that it doesn't depend on the frame rate.
                next[axis] += speed[axis] * (kept - 1) / MathF.Log(KeptSpeed);
                speed[axis] *= kept;
            }
            else
            {
                speed[axis] = 0;
            }
            if (Math.Abs(speed[axis]) >= 1) continue;
            speed[axis] = 0;
            if (Math.Abs(outside[axis]) < 0.1f) next[axis] = place[axis] + outside[axis];
        }
        Speed = speed;
        var turned = wheel.Length() < 0.5f ? wheel : wheel * (1 - MathF.Exp(-18 * seconds));
        wheel -= turned;
        MoveContent(next + turned);
    }

    /// <summary>Whether the player can scroll it in the direction of the longer part of a way.</summary>
    bool Takes(Vector2 way) => Scrollable(Math.Abs(way.X) > Math.Abs(way.Y) ? Vector2.UnitX : Vector2.UnitY) != Vector2.Zero;

    /// <summary>The part of a way that the player can scroll. What fits into the view stays where it is.</summary>
    Vector2 Scrollable(Vector2 way)
    {
        var hidden = Hidden;
        return Allowed(new(hidden.X > 0 ? way.X : 0, hidden.Y > 0 ? way.Y : 0));
    }

    Vector2 Allowed(Vector2 way) => new(Horizontal ? way.X : 0, Vertical ? way.Y : 0);

    /// <summary>How far the content, once moved, must come back so that no gap is seen at its ends.</summary>
    Vector2 Outside(Vector2 moved)
    {
        var (shown, whole) = (View.Bounds, Content.BoundsIn(View));
        var back = Vector2.Zero;
        for (var axis = 0; axis < 2; axis++)
        {
            // A content that is too short stays at the end where its pivot is.
            var spare = Math.Max(0, shown.Size[axis] - whole.Size[axis]);
            var low = whole.Min[axis] + moved[axis] - spare * Content.Pivot[axis];
            var above = shown.Max[axis] - (low + whole.Size[axis] + spare);
            var below = shown.Min[axis] - low;
            back[axis] = above > 0.001f ? above : below < -0.001f ? below : 0;
        }
        return Allowed(back);
    }

    void Tell()
    {
        var now = (Content.Position, ContentSize, ViewSize);
        if (now == told) return;
        told = now;
        Scrolled?.Invoke();
    }

    SceneObject MakeContent()
    {
        var made = View.AddChild("Content");
        made.AnchorMin = new(0, Vertical ? 1 : 0);
        made.AnchorMax = new(Horizontal ? 0 : 1, 1);
        made.Pivot = new(0, 1);
        made.Add(new Fit { Width = Horizontal ? FitTo.Preferred : FitTo.Nothing, Height = Vertical ? FitTo.Preferred : FitTo.Nothing });
        return made;
    }
}
