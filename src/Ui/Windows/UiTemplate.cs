using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Fills an empty object with a component of a class and all that belongs to it.</summary>
public sealed record UiTemplate(Type Type, Func<SceneObject, Component> Build, LumoScreenOrientation Orientation = LumoScreenOrientation.Everything)
{
    /// <summary>Whether it builds a class, or one derived from it.</summary>
    public bool Is<T>() => typeof(T).IsAssignableFrom(Type);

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
