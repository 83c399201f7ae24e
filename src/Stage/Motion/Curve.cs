namespace Corvane.Stages;

/// <summary>A point of a drawn curve, with the slopes on both sides of it.</summary>
public readonly record struct CurveKey(float Time, float Value, float SlopeIn = 0, float SlopeOut = 0);

/// <summary>A smooth line through points that someone drew; before the first and after the last it stays level.</summary>
public sealed record Curve(params CurveKey[] Keys)
{
    public float At(float time)
    {
        if (Keys.Length == 0) return 0;
        if (time <= Keys[0].Time) return Keys[0].Value;
        for (var i = 1; i < Keys.Length; i++)
        {
            if (time > Keys[i].Time) continue;
            var (from, to) = (Keys[i - 1], Keys[i]);
            var span = to.Time - from.Time;
            var t = (time - from.Time) / span;
            var (t2, t3) = (t * t, t * t * t);
            return (2 * t3 - 3 * t2 + 1) * from.Value + (t3 - 2 * t2 + t) * span * from.SlopeOut
                + (3 * t2 - 2 * t3) * to.Value + (t3 - t2) * span * to.SlopeIn;
        }
        return Keys[^1].Value;
    }
}
