using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>Marks an element of an event screen, so that code outside the module can find it by an id.</summary>
public sealed class LiveOpsDetectableComponent(string id) : Component
{
    public const string PlayButton = "play_button";

    string Id => id;

    /// <summary>Returns the <typeparamref name="T"/> on the first element marked with <paramref name="id"/>, or null.</summary>
    public static T? GetComponent<T>(string id) where T : class =>
        Stage.Current.Get<Instances>().Find(marked => marked.Id == id)?.Get<T>();

    protected override void OnCreated() => Stage.Get<Instances>().Add(this);

    protected override void OnDestroyed() => Stage.Get<Instances>().Remove(this);

    /// <summary>The marked elements of one stage.</summary>
    sealed class Instances : List<LiveOpsDetectableComponent>;
}
