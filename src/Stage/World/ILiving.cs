namespace Corvane.Stages;

/// <summary>Something that can be destroyed while others still hold it.</summary>
public interface ILiving
{
    /// <summary>True once it is destroyed.</summary>
    bool IsGone { get; }
}

/// <summary>Reading references that may have been destroyed meanwhile.</summary>
public static class Living
{
    /// <summary>The same reference, or null when it is destroyed, so that <c>x.Alive()?.Do()</c> is always safe.</summary>
    public static T? Alive<T>(this T? living) where T : class, ILiving => living is { IsGone: false } ? living : null;
}
