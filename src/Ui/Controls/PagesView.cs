using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Pages side by side, of which one is seen, with a dot for each below them. The view is as high as its highest page.</summary>
public sealed class PagesView : Component, IWishesSize
{
    public required Pager Pager { get; init; }
    public required SceneObject Dots { get; init; }
    public required ThemeKey PresentDotColor { get; init; }
    public required ThemeKey OtherDotColor { get; init; }

    public IReadOnlyList<SceneObject> Pages => Strip.Children;

    /// <summary>Raised when the player has turned to another page.</summary>
    public event Action<int>? Turned;

    SceneObject Strip => Get<ScrollView>()!.Content;

    /// <summary>Adds a page, which is as wide as the view; <see cref="GoTo"/> then shows the first one.</summary>
    public SceneObject AddPage(Action<SceneObject> build) => Strip.AddChild("Page", page =>
    {
        page.Add(new SizeHint { FlexibleHeight = 1 });
        page.Add(new Column { StretchesWidth = true, Align = new(0.5f), Spacing = 10 });
        build(page);
    });

    Wish IWishesSize.GetWish(Axis axis) => axis == Axis.Vertical ? new(0, Strip.GetWish(axis).Preferred) : Wish.None;

    public void GoTo(int page, bool animated)
    {
        if (!animated)
        {
            // The view may never have been laid out yet.
            Object.Arrange();
            FitPages();
            Object.Arrange();
        }
        Pager.GoTo(page, animated ? Pager.SnapSeconds : 0);
        ShowDots(page);
    }

    protected override void OnCreated() => Pager.PageChanged += page =>
    {
        ShowDots(page);
        Turned?.Invoke(page);
    };

    protected override void OnResized() => FitPages();

    void FitPages()
    {
        foreach (var page in Pages) page.Get<SizeHint>()!.PreferredWidth = Object.Width;
    }

    void ShowDots(int present)
    {
        Dots.Active = Pages.Count > 1;
        while (Dots.Children.Count > Pages.Count) Dots.Children[^1].DestroyNow();
        while (Dots.Children.Count < Pages.Count)
        {
            var dot = Dots.AddChild("Dot");
            dot.Add(new SizeHint { PreferredWidth = 8, PreferredHeight = 8 });
            dot.Add(new Panel(Color.White, 4)).Themed(OtherDotColor);
            dot.AddChild("Present").Fill().Add(new Panel(Color.White, 4)).Themed(PresentDotColor);
        }
        for (var i = 0; i < Pages.Count; i++) Dots.Children[i].Children[0].Active = i == present;
    }
}

/// <summary>The pages of popups.</summary>
public static class PagesInSheets
{
    /// <summary>Adds room for pages of at least some height, with dots below.</summary>
    public static PagesView AddPages(this SceneObject sheet, float height, ThemeKey? presentDot = null, ThemeKey? otherDots = null)
    {
        var view = sheet.AddChild("Pages");
        view.Add(new SizeHint { MinHeight = height });
        view.Add(new ScrollView { Horizontal = true, Vertical = false }).Content.Add(new Row());
        var pager = view.Add(new Pager { SnapSeconds = 0.33, TurnsAlways = true });
        var dots = sheet.AddChild("Dots");
        dots.Add(new Row { Spacing = 8, Align = new(0.5f), Padding = new(0, 8, 0, 4) });
        return view.Add(new PagesView
        {
            Pager = pager,
            Dots = dots,
            PresentDotColor = presentDot ?? CommonThemeColor.MainColor,
            OtherDotColor = otherDots ?? CommonThemeColor.Separator,
        });
    }
}
