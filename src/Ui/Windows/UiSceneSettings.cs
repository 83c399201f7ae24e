/*
 * Finds the template for a requested type, device and orientation. UiSceneSettings keeps one list
 * for phones and one for tablets and falls back from one to the other; UiSceneSettingsAggregate
 * asks its members in order and takes the first answer. The order of adding matters, because
 * earlier templates win ties.
 */
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>The templates of one scene or module.</summary>
public sealed class UiSceneSettings : UiSceneSettingsBase
{
    readonly List<UiTemplate> forPhones = [], forTablets = [];

    /// <summary>Adds a template: a method that fills an object and returns its main component.</summary>
    public UiSceneSettings Add<T>(
        Func<SceneObject, T> build,
        bool phone = true,
        bool tablet = true,
        LumoScreenOrientation orientation = LumoScreenOrientation.Everything) where T : Component
    {
        // Both lists share this one object, so the union in All yields it once.
        var template = new UiTemplate(typeof(T), build, orientation);
        if (phone) forPhones.Add(template);
        if (tablet) forTablets.Add(template);
        return this;
    }

    public override UiTemplate? GetViewController(Type type, bool isTablet) => Find(type, isTablet, LumoScreenOrientation.Everything);

    public override UiTemplate? GetView(Type type, bool isTablet, LumoScreenOrientation orientation) => Find(type, isTablet, orientation);

    public override UiTemplate? GetPrefab<T>(bool isTablet) => Find(typeof(T), isTablet, LumoScreenOrientation.Everything);

    /// <summary>All templates, for the workshop's picture sheets.</summary>
    public IEnumerable<UiTemplate> All => forPhones.Union(forTablets);

    /// <summary>Appends all templates of other settings.</summary>
    public void CopyFrom(UiSceneSettingsBase? settings)
    {
        // The spread takes a snapshot before the list grows, so the source may be an aggregate
        // that contains these settings. Null settings add nothing.
        forPhones.AddRange([.. settings?.GetAll(isTablet: false) ?? []]);
        forTablets.AddRange([.. settings?.GetAll(isTablet: true) ?? []]);
    }

    internal override List<UiTemplate> GetAll(bool isTablet) => isTablet ? forTablets : forPhones;

    /// <summary>
    /// Swaps only the first match in one device's list and keeps its position, and with it its
    /// precedence. A template registered for both devices needs a call for each.
    /// </summary>
    internal override bool Replace(Predicate<UiTemplate> isReplaced, UiTemplate template, bool isTablet)
    {
        var templates = GetAll(isTablet);
        var index = templates.FindIndex(isReplaced);
        if (index >= 0) templates[index] = template;
        return index >= 0;
    }

    /// <summary>The device's own template for the orientation, then for any; then the other device's.</summary>
    UiTemplate? Find(Type type, bool isTablet, LumoScreenOrientation orientation)
    {
        // Any match in the device's own list, even one for another orientation, comes before the
        // other device's list.
        return FindIn(GetAll(isTablet)) ?? FindIn(GetAll(!isTablet));

        UiTemplate? FindIn(List<UiTemplate> templates) =>
            templates.Where(template => type.IsAssignableFrom(template.Type)).MaxBy(template => (template.Orientation & orientation) != 0);
    }
}

/// <summary>Several settings asked in order.</summary>
public sealed class UiSceneSettingsAggregate(params UiSceneSettingsBase[] members) : UiSceneSettingsBase
{
    public override UiTemplate? GetViewController(Type type, bool isTablet) => First(m => m.GetViewController(type, isTablet));

    public override UiTemplate? GetView(Type type, bool isTablet, LumoScreenOrientation orientation) =>
        First(m => m.GetView(type, isTablet, orientation));

    public override UiTemplate? GetPrefab<T>(bool isTablet) => First(m => m.GetPrefab<T>(isTablet));

    internal override IEnumerable<UiTemplate> GetAll(bool isTablet) => members.SelectMany(m => m.GetAll(isTablet));

    /// <summary>
    /// Stops at the first member that replaced something; later members keep their matches.
    /// </summary>
    internal override bool Replace(Predicate<UiTemplate> isReplaced, UiTemplate template, bool isTablet) =>
        members.Any(m => m.Replace(isReplaced, template, isTablet));

    /// <summary>
    /// Members are asked lazily, up to the first answer. An earlier member's fallback to the other
    /// device therefore beats a later member's exact match.
    /// </summary>
    UiTemplate? First(Func<UiSceneSettingsBase, UiTemplate?> ask) => members.Select(ask).FirstOrDefault(t => t != null);
}
