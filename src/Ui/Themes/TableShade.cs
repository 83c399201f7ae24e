using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>While a table top is in view, gives a graphic that table's shade in place of its own colour. The alpha stays the graphic's.</summary>
public sealed class TableShade(Graphic graphic) : Component
{
    Color? own;

    /// <summary>Sets the shade of the table top in view, or null when there is none.</summary>
    public static void Set(Color? shade) => Stage.Current.Get<InView>().Set(shade);

    protected override void OnEnabled()
    {
        own ??= graphic.Color;
        var table = Stage.Get<InView>();
        table.Changed += Apply;
        Apply(table.Shade);
    }

    protected override void OnDisabled() => Stage.Get<InView>().Changed -= Apply;

    void Apply(Color? shade) => graphic.Color = (shade ?? own!.Value).Alpha(graphic.Color.A);

    sealed class InView
    {
        public event Action<Color?>? Changed;

        public Color? Shade { get; private set; }

        public void Set(Color? shade)
        {
            Shade = shade;
            Changed?.Invoke(shade);
        }
    }
}
