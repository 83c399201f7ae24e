using System.Reflection;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Switches for the log tags of the modules, like "[liveops]". As shipped, no module writes its lines, whatever its switch says.</summary>
public sealed class ELog
{
    readonly Dictionary<string, bool> switches = [];

    /// <summary>Whether lines with this tag are to be written.</summary>
    public static bool IsLog(string tag) => false;

    /// <summary>The stage's switches. They are not stored, so all begin off.</summary>
    public static ELog GetCurrent() => Stage.Current.Get<ELog>();

    public static void SetLog(string tag, bool isEnable) => GetCurrent().SetLogEnabled(tag, isEnable);

    /// <summary>Refills a list with the tags that the game's loaded assemblies declare, sorted.</summary>
    public static void UpdateLogTags(List<string> tags)
    {
        var types = AppDomain.CurrentDomain.GetAssemblies()
            .Where(assembly => assembly.FullName?.StartsWith("Corvane.", StringComparison.Ordinal) == true)
            .SelectMany(assembly => assembly.GetTypes());
        tags.Clear();
        tags.AddRange(types.SelectMany(TagsOf).Distinct().Order(StringComparer.InvariantCulture));
    }

    public bool IsLogEnabled(string tag) => switches.GetValueOrDefault(tag);

    public void SetLogEnabled(string tag, bool isEnabled) => switches[tag] = isEnabled;

    static string[] TagsOf(Type type) =>
        type.IsDefined(typeof(ELogsEnumAttribute)) ? Enum.GetNames(type) : type.GetCustomAttribute<ELogAttribute>()?.Tags ?? [];
}

/// <summary>Names the log tags that a type writes under.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class ELogAttribute(string tag, params string[] additionalTags) : Attribute
{
    public string[] Tags { get; } = [tag, .. additionalTags];
}

/// <summary>Marks an enumeration whose names are all log tags.</summary>
[AttributeUsage(AttributeTargets.Enum)]
public sealed class ELogsEnumAttribute : Attribute;
