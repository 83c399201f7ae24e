using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Something whose colour others can take over.</summary>
public interface IColorProvider
{
    Color GetColor { get; }
}

/// <summary>Provides the colour of a graphic, by default the one on its own object; clear when there is none.</summary>
public sealed class ColorProviderGraphic(Graphic? graphic = null) : Component, IColorProvider
{
    public Color GetColor => (graphic.Alive() ?? Get<Graphic>())?.Color ?? Color.Clear;
}
