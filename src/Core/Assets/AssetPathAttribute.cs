using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Marks a string as the path of a picture, a clip or an object's template, for editing tools.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AssetPathAttribute(Type type) : Attribute
{
    public Type TargetType { get; } = typeof(ILiving).IsAssignableFrom(type) || type == typeof(Clip) ? type : throw new ArgumentException(null, nameof(type));
}
