using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>Lets its object survive scene changes, if <paramref name="keep"/> is set.</summary>
public sealed class Keeper(bool keep) : Component
{
    protected override void OnCreated()
    {
        if (keep) Object.KeepAcrossScenes();
    }
}
