using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>The templates from which a windows manager makes its windows and other parts, for phones and for tablets.</summary>
public abstract class UiSceneSettingsBase
{
    /// <summary>The template of a window that is its own view.</summary>
    public abstract UiTemplate? GetViewController(Type type, bool isTablet);

    /// <summary>The template of a view for an orientation; one for the other orientation if there is no better.</summary>
    public abstract UiTemplate? GetView(Type type, bool isTablet, LumoScreenOrientation orientation);

    /// <summary>The template of any other part.</summary>
    public abstract UiTemplate? GetPrefab<T>(bool isTablet);
}

/// <summary>Fills an empty object with a component of a class and all that belongs to it.</summary>
public sealed record UiTemplate(Type Type, Func<SceneObject, Component> Build, LumoScreenOrientation Orientation = LumoScreenOrientation.Everything)
{
    /// <summary>Makes a copy under a parent.</summary>
    public Component MakeUnder(SceneObject parent, bool active = true)
    {
        Component? made = null;
        parent.AddChild(Type.Name, o =>
        {
            o.Active = active;
            made = Build(o);
        });
        return made!;
    }
}

/// <summary>The templates of one scene or module.</summary>
public sealed class UiSceneSettings : UiSceneSettingsBase
{
    readonly List<(UiTemplate Template, bool Phone, bool Tablet)> templates = [];

    /// <summary>Adds a template: a method that fills an object and answers its main component.</summary>
    public UiSceneSettings Add<T>(
        Func<SceneObject, T> build,
        bool phone = true,
        bool tablet = true,
        LumoScreenOrientation orientation = LumoScreenOrientation.Everything) where T : Component
    {
        templates.Add((new(typeof(T), build, orientation), phone, tablet));
        return this;
    }

    public override UiTemplate? GetViewController(Type type, bool isTablet) => Find(type, isTablet, LumoScreenOrientation.Everything);

    public override UiTemplate? GetView(Type type, bool isTablet, LumoScreenOrientation orientation) => Find(type, isTablet, orientation);

    public override UiTemplate? GetPrefab<T>(bool isTablet) => Find(typeof(T), isTablet, LumoScreenOrientation.Everything);

    /// <summary>All templates, for whoever prints them.</summary>
    public IEnumerable<UiTemplate> All => templates.Select(t => t.Template);

    /// <summary>The device's own template for the orientation, then for any; then the other device's.</summary>
    UiTemplate? Find(Type type, bool isTablet, LumoScreenOrientation orientation)
    {
        var fitting = templates.Where(t => type.IsAssignableFrom(t.Template.Type)).ToList();
        return fitting
            .OrderByDescending(t => isTablet ? t.Tablet : t.Phone)
            .ThenByDescending(t => (t.Template.Orientation & orientation) != 0)
            .FirstOrDefault().Template;
    }
}

/// <summary>Several settings asked in order.</summary>
public sealed class UiSceneSettingsAggregate(params UiSceneSettingsBase[] members) : UiSceneSettingsBase
{
    public override UiTemplate? GetViewController(Type type, bool isTablet) => First(m => m.GetViewController(type, isTablet));

    public override UiTemplate? GetView(Type type, bool isTablet, LumoScreenOrientation orientation) =>
        First(m => m.GetView(type, isTablet, orientation));

    public override UiTemplate? GetPrefab<T>(bool isTablet) => First(m => m.GetPrefab<T>(isTablet));

    UiTemplate? First(Func<UiSceneSettingsBase, UiTemplate?> ask) => members.Select(ask).FirstOrDefault(t => t != null);
}
