/*
 * Reads the draw mode from the store once, at construction, then answers from memory and writes
 * each new choice straight through.
 */
using Corvane.Core;
using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <inheritdoc cref="IDrawModeProvider"/>
public sealed class DrawModeProvider(IDataProvider dataProvider) : IDrawModeProvider
{
    const string ModeKey = "last_started_draw_mode";

    /// <summary>
    /// Draw1 holds until a mode has been stored.
    /// </summary>
    public DrawMode SelectedDrawMode { get; private set; } = dataProvider.GetValue(ModeKey, DrawMode.Draw1);

    public void SetDrawMode(DrawMode drawMode)
    {
        SelectedDrawMode = drawMode;
        dataProvider.SetValue(ModeKey, drawMode);
    }
}
