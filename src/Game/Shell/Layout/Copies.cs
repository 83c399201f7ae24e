using System.Numerics;
using Corvane.Stages;

namespace Corvane.Game.Shell;

/// <summary>Gives the caption on its object the font size that another one has shrunk to, in every frame or each time it is shown.</summary>
public sealed class CopyFontSize(Caption copyFrom, bool copyOnUpdate = true) : Component
{
    bool isDue;

    protected override void OnEnabled() => isDue = true;

    protected override void OnLateUpdate()
    {
        if (isDue) Get<Caption>()!.Size = copyFrom.ShownSize;
        isDue = copyOnUpdate;
    }
}

/// <summary>Puts its object where another one is, each time it is shown or in every frame.</summary>
public sealed class CopyPosition(SceneObject copyFrom, Vector2 offset = default, bool copyOnUpdate = false) : Component
{
    bool isDue;

    protected override void OnEnabled() => isDue = true;

    protected override void OnLateUpdate()
    {
        if (isDue) Object.WorldPosition = copyFrom.WorldPosition + offset;
        isDue = copyOnUpdate;
    }
}
