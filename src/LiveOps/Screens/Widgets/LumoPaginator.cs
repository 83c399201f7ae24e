/*
 * Lines up equal dots in a row and marks the current page by moving the one bright dot among its
 * siblings, not by recolouring. Initialize has to make the dots before SetActiveDot has an effect.
 */
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>A row of page dots, of which one is bright.</summary>
public sealed class LumoPaginator : Component
{
    const float DotSize = 8;

    Panel? activeDot;
    int? dotsHash;

    public Color ActiveColor
    {
        get;
        set
        {
            field = value;
            Recolour();
        }
    } = Color.White;

    public Color InactiveColor
    {
        get;
        set
        {
            field = value;
            Recolour();
        }
    } = Color.White.Alpha(115 / 255f);

    public static LumoPaginator Build(SceneObject row)
    {
        row.Add(new Row { Spacing = DotSize, Align = new(0.5f) });
        return row.Add(new LumoPaginator());
    }

    /// <summary>Makes the dots, unless those of the same <paramref name="hash"/> are there. A single page gets none.</summary>
    public void Initialize(int dotsCount, int hash)
    {
        // Only the hash is compared, so a new count under the old hash leaves the dots as they
        // are.
        if (hash == dotsHash) return;
        dotsHash = hash;
        while (Object.Children.Count > 0) Object.Children[0].Destroy();
        for (var i = 0; dotsCount > 1 && i < dotsCount; i++)
        {
            var dot = Object.AddChild("Dot");
            dot.Add(new SizeHint { MinWidth = DotSize, MinHeight = DotSize });
            dot.Add(new Panel { Corner = DotSize, TakesClicks = false });
        }
        // The first dot becomes the bright one; with a count of 0 or 1 there is none, and
        // SetActiveDot and Recolour then do nothing.
        activeDot = Object.GetBelow<Panel>(withInactive: true);
        Recolour();
    }

    public void SetActiveDot(int index) => activeDot?.Object.Index = index;

    void Recolour()
    {
        if (activeDot == null) return;
        foreach (var dot in Object.GetAllBelow<Panel>(withInactive: true)) dot.Color = dot == activeDot ? ActiveColor : InactiveColor;
    }
}
