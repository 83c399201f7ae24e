using System.Numerics;

namespace Corvane.Stages;

/// <summary>The motions of all that a screen moves: <c>card.MoveTo(place, 0.2).Ease(Ease.OutBack)</c>.</summary>
public static class Moves
{
    /// <summary>Moves the pivot relative to the anchors.</summary>
    public static Motion MoveTo(this SceneObject moved, Vector2 position, double seconds) =>
        Vector(moved, seconds, static o => o.Position, static (o, v) => o.Position = v, _ => position);

    public static Motion MoveXTo(this SceneObject moved, float x, double seconds) =>
        Number(moved, seconds, static o => o.X, static (o, v) => o.X = v, x);

    public static Motion MoveYTo(this SceneObject moved, float y, double seconds) =>
        Number(moved, seconds, static o => o.Y, static (o, v) => o.Y = v, y);

    /// <summary>Moves relative to where the object is when it begins.</summary>
    public static Motion MoveBy(this SceneObject moved, Vector2 way, double seconds) =>
        Vector(moved, seconds, static o => o.Position, static (o, v) => o.Position = v, from => from + way);

    /// <summary>Moves in the parent's space.</summary>
    public static Motion MoveLocalTo(this SceneObject moved, Vector2 position, double seconds) =>
        Vector(moved, seconds, static o => o.LocalPosition, static (o, v) => o.LocalPosition = v, _ => position);

    public static Motion SizeTo(this SceneObject moved, Vector2 size, double seconds) =>
        Vector(moved, seconds, static o => o.Size, static (o, v) => o.Size = v, _ => size);

    public static Motion ScaleTo(this SceneObject moved, Vector2 scale, double seconds) =>
        Vector(moved, seconds, static o => o.Scale, static (o, v) => o.Scale = v, _ => scale);

    public static Motion ScaleTo(this SceneObject moved, float scale, double seconds) => moved.ScaleTo(new Vector2(scale), seconds);

    /// <summary>Rotates to an angle, the shortest way round.</summary>
    public static Motion AngleTo(this SceneObject moved, float degrees, double seconds) =>
        Make(moved, seconds, static o => o.Angle, static (o, v) => o.Angle = v,
            from => from + MathF.IEEERemainder(degrees - from, 360), float.Lerp);

    /// <summary>Rotates by an angle, several times round if it is large.</summary>
    public static Motion AngleBy(this SceneObject moved, float degrees, double seconds) =>
        Make(moved, seconds, static o => o.Angle, static (o, v) => o.Angle = v, from => from + degrees, float.Lerp);

    /// <summary>Turns about the vertical axis, as a card is turned over.</summary>
    public static Motion TurnTo(this SceneObject moved, float degrees, double seconds) =>
        Number(moved, seconds, static o => o.Turn, static (o, v) => o.Turn = v, degrees);

    public static Motion ColorTo(this Graphic graphic, Color color, double seconds) =>
        Make(graphic, seconds, static g => g.Color, static (g, v) => g.Color = v, _ => color, Color.Lerp);

    public static Motion FadeTo(this Graphic graphic, float alpha, double seconds) =>
        Number(graphic, seconds, static g => g.Color.A, static (g, v) => g.Color = g.Color.Alpha(v), alpha);

    public static Motion FadeTo(this Group group, float alpha, double seconds) =>
        Number(group, seconds, static g => g.Alpha, static (g, v) => g.Alpha = v, alpha);

    /// <summary>Pushes the object away by a distance and lets it swing back.</summary>
    public static Motion PunchPosition(this SceneObject moved, Vector2 push, double seconds, int swings = 10, float elasticity = 1) =>
        new PunchMotion<SceneObject, Vector2>(moved.Stage, moved, seconds, swings, elasticity,
            static o => o.Position, (o, from, swing) => o.Position = from + push * swing);

    /// <summary>Swells the object by a share of its scale and lets it swing back.</summary>
    public static Motion PunchScale(this SceneObject moved, Vector2 push, double seconds, int swings = 10, float elasticity = 1) =>
        new PunchMotion<SceneObject, Vector2>(moved.Stage, moved, seconds, swings, elasticity,
            static o => o.Scale, (o, from, swing) => o.Scale = from + push * swing);

    /// <summary>Moves any number of a target.</summary>
    public static Motion Number<T>(T target, double seconds, Func<T, float> read, Action<T, float> write, float to) where T : class =>
        Make(target, seconds, read, write, _ => to, float.Lerp);

    /// <summary>Counts from one number to another and tells each step.</summary>
    public static Motion Count(float from, float to, double seconds, Action<float> step) =>
        new CountMotion(Stage.Current, seconds, from, to, step);

    /// <summary>Calls something later; killing the motion cancels it.</summary>
    public static Motion Later(double seconds, Action call) => new CountMotion(Stage.Current, 0, 0, 1, null).Delay(seconds).OnCompleted(call);

    static Motion Vector<T>(T target, double seconds, Func<T, Vector2> read, Action<T, Vector2> write, Func<Vector2, Vector2> end)
        where T : class => Make(target, seconds, read, write, end, Vector2.Lerp);

    static Motion Make<TTarget, TValue>(
        TTarget target,
        double seconds,
        Func<TTarget, TValue> read,
        Action<TTarget, TValue> write,
        Func<TValue, TValue> end,
        Func<TValue, TValue, float, TValue> between) where TTarget : class =>
        new ValueMotion<TTarget, TValue>(StageOf(target), target, seconds, read, write, end, between);

    static Stage StageOf(object target) => target switch
    {
        SceneObject moved => moved.Stage,
        Component { Object: not null } component => component.Stage,
        _ => Stage.Current,
    };
}
