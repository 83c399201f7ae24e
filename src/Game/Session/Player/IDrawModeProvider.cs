using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>The draw mode that the player chose for new deals.</summary>
public interface IDrawModeProvider
{
    DrawMode SelectedDrawMode { get; }

    void SetDrawMode(DrawMode drawMode);
}
