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

    /// <summary>The device's own templates of windows that are their own views.</summary>
    public IEnumerable<UiTemplate> GetAllVc(bool isTablet) => GetAll(isTablet).Where(template => template.Is<AbstractWindowViewController>());

    /// <summary>The device's own templates of views.</summary>
    public IEnumerable<UiTemplate> GetAllView(bool isTablet) => GetAll(isTablet).Where(template => template.Is<AbstractWindowView>());

    /// <summary>The device's own templates of all other parts.</summary>
    public IEnumerable<UiTemplate> GetAllPrefabs(bool isTablet) =>
        GetAll(isTablet).Where(template => !template.Is<AbstractWindowViewController>() && !template.Is<AbstractWindowView>());

    /// <summary>Replaces the device's first template of a class or of one derived from it; false when it has none.</summary>
    public bool ReplaceViewController<T>(UiTemplate template, bool isTablet) where T : AbstractWindowViewController =>
        Replace(old => old.Is<T>(), template, isTablet);

    /// <inheritdoc cref="ReplaceViewController"/>
    public bool ReplaceView<T>(UiTemplate template, bool isTablet) where T : AbstractWindowView => Replace(old => old.Is<T>(), template, isTablet);

    /// <summary>Replaces the device's first template of exactly this class; false when it has none.</summary>
    public bool ReplacePrefab<T>(UiTemplate template, bool isTablet) => Replace(old => old.Type == typeof(T), template, isTablet);

    internal abstract IEnumerable<UiTemplate> GetAll(bool isTablet);

    internal abstract bool Replace(Predicate<UiTemplate> isReplaced, UiTemplate template, bool isTablet);
}
