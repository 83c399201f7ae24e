using Corvane.Stages;

namespace Corvane.Game.Adapters;

/// <summary>The main screen's row of banners: centred while they fit, and scrolling when they don't.</summary>
public sealed class BannersScroll : Component
{
    const int BannersCountForScroll = 3;
    const float Gap = 16;

    public required ScrollView ScrollRect { get; init; }

    /// <summary>The parent of the banners.</summary>
    public SceneObject Content => ScrollRect.Content;

    public int ActiveBannersCount => Content.Children.Count(banner => banner.Active);

    /// <summary>The room between two banners.</summary>
    public float Spacing => Gap;

    /// <summary>The room before the first banner.</summary>
    public float BannersOffset => Gap;

    public static BannersScroll Build(SceneObject row)
    {
        var scroll = row.Add(new BannersScroll { ScrollRect = row.Add(new ScrollView { Horizontal = true, Vertical = false }) });
        scroll.Content.Add(new Row { Spacing = Gap, Padding = new(Gap, 0, Gap, 0), Align = new(0.5f) });
        scroll.Content.Add(new ContentWatcher(scroll));
        return scroll;
    }

    /// <summary>Adds the place for one banner at the end of the row.</summary>
    public SceneObject AddSlot(string name)
    {
        var slot = Content.AddChild(name);
        slot.Add(new SizeHint { MinWidth = 0, PreferredWidth = BannerSlot.Size.X, MinHeight = BannerSlot.Size.Y, PreferredHeight = BannerSlot.Size.Y });
        return slot;
    }

    /// <summary>Aligns the row again. The row does so by itself whenever its width or that of its content changes.</summary>
    public void CheckTablet()
    {
        var isCentred = Stage.Screen.IsWide || ActiveBannersCount < BannersCountForScroll;
        var align = isCentred ? 0.5f : 0;
        Content.AnchorMin = new(align, 0);
        Content.AnchorMax = new(align, 1);
        Content.Pivot = Content.Pivot with { X = align };
        Content.X = 0;
        ScrollRect.Horizontal = Content.Width > Object.Width;
        if (ScrollRect.Horizontal) ScrollRect.Position = new(0, 1);
    }

    protected override void OnResized() => CheckTablet();

    sealed class ContentWatcher(BannersScroll row) : Component
    {
        protected override void OnResized() => row.CheckTablet();
    }
}
