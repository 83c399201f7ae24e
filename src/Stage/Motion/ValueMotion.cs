namespace Corvane.Stages;

/// <summary>Moves one value of a target from where it is to an end.</summary>
sealed class ValueMotion<TTarget, TValue>(
    Stage stage,
    TTarget target,
    double seconds,
    Func<TTarget, TValue> read,
    Action<TTarget, TValue> write,
    Func<TValue, TValue> end,
    Func<TValue, TValue, float, TValue> between) : Motion(stage, target, seconds)
    where TTarget : class
{
    TValue from = default!;
    TValue to = default!;

    private protected override void Begin()
    {
        from = read(target);
        to = end(from);
    }

    private protected override void Show(float share, int round) => write(target, between(from, to, share + round));
}

/// <summary>Pushes a value away and lets it swing back.</summary>
sealed class PunchMotion<TTarget, TValue>(
    Stage stage,
    TTarget target,
    double seconds,
    int swings,
    float elasticity,
    Func<TTarget, TValue> read,
    Action<TTarget, TValue, float> write) : Motion(stage, target, seconds)
    where TTarget : class
{
    TValue from = default!;

    private protected override void Begin() => from = read(target);

    private protected override void Show(float share, int round)
    {
        var swing = MathF.Sin(share * MathF.PI * Math.Max(1, swings)) * (1 - share);
        write(target, from, share >= 1 ? 0 : swing < 0 ? swing * elasticity : swing);
    }
}

/// <summary>Runs a number, or only time, and tells it to a call.</summary>
sealed class CountMotion(Stage stage, double seconds, float from, float to, Action<float>? step) : Motion(stage, null, seconds)
{
    private protected override void Begin() { }

    private protected override void Show(float share, int round) => step?.Invoke(from + (to - from) * (share + round));
}
