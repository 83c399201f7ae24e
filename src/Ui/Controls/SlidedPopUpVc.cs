using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>The pages of a paged popup, in order.</summary>
public sealed record SlidedPages(params SlidedPages.TutorialPage[] Pages)
{
    /// <summary>A page and the number by which it is known, so that it is kept when the popup is opened again.</summary>
    public sealed record TutorialPage(int Id, Action<SceneObject> Build);
}

/// <summary>What a paged popup is opened with.</summary>
public record PagesSettings(SlidedPages Pages);

/// <summary>A popup whose pages the player turns by a drag, with the button, and back with Escape.</summary>
public abstract class SlidedPopUpVc<T> : AbstractWindowViewController, IOpen<T> where T : PagesSettings
{
    readonly Dictionary<int, SceneObject> activePages = [];
    int page;

    public required PagesView Pages { get; init; }

    /// <summary>Says "next", and on the last page "OK".</summary>
    public required Button ActiveButton { get; init; }

    protected T? Settings { get; private set; }

    protected virtual bool IsSettingsValid => Settings != null;

    public virtual void Open(T settings)
    {
        Settings = settings;
        OnOpen();
    }

    /// <summary>Goes to a page at once.</summary>
    public void Snap(int targetSlideIndex)
    {
        Pages.Pager.GoTo(targetSlideIndex);
        Arrive(targetSlideIndex, targetSlideIndex);
    }

    protected virtual void OnOpen() { }

    protected virtual void ClosePopUp() => Manager.Back();

    protected abstract void RequestButtonSound();

    /// <summary>Reports a page and the one before, both counted from 1.</summary>
    protected abstract void SendOnBoardingStep(int step, int from);

    protected override void AfterHide()
    {
        base.AfterHide();
        Settings = null;
    }

    protected override void OnSubscribe()
    {
        ActiveButton.Clicked += GoOn;
        Pages.Pager.PageChanged += Turned;
        Manager.OnEscape = () => GoTo(page - 1);
    }

    protected override void OnUnsubscribe()
    {
        ActiveButton.Clicked -= GoOn;
        Pages.Pager.PageChanged -= Turned;
    }

    protected override void ShowLogic(Action? onComplete)
    {
        if (IsSettingsValid) ShowPages(Settings!.Pages.Pages);
        base.ShowLogic(onComplete);
    }

    void ShowPages(SlidedPages.TutorialPage[] pages)
    {
        foreach (var id in activePages.Keys.Except(pages.Select(p => p.Id)).ToList())
        {
            activePages[id].DestroyNow();
            activePages.Remove(id);
        }
        foreach (var (id, build) in pages)
        {
            if (!activePages.TryGetValue(id, out var shown)) activePages[id] = shown = Pages.AddPage(build);
            shown.MoveToFront();
        }
        ShowPage(0);
        Pages.ShowFirst();
    }

    void GoOn()
    {
        if (page < activePages.Count - 1)
        {
            GoTo(page + 1);
            return;
        }
        RequestButtonSound();
        ClosePopUp();
    }

    void GoTo(int target)
    {
        if (target < 0) return;
        Pages.Pager.GoTo(target, Pages.Pager.SnapSeconds);
        Turned(target);
    }

    void Turned(int target)
    {
        RequestButtonSound();
        Arrive(target, page);
    }

    void Arrive(int target, int from)
    {
        ShowPage(target);
        SendOnBoardingStep(target + 1, from + 1);
    }

    void ShowPage(int shown)
    {
        page = shown;
        Pages.ShowDots(activePages.Count, page);
        ActiveButton.Says(page < activePages.Count - 1 ? "common_next" : "common_ok");
    }
}

/// <summary>Pages side by side, of which one is seen, and a dot for each below them.</summary>
public sealed class PagesView : Component
{
    public required Pager Pager { get; init; }
    public required SceneObject Dots { get; init; }

    internal SceneObject AddPage(Action<SceneObject> build) => Get<ScrollView>()!.Content.AddChild("Page", page =>
    {
        page.Add(new SizeHint { FlexibleHeight = 1 });
        page.Add(new Column { StretchesWidth = true, Align = new(0.5f), Spacing = 10 });
        build(page);
    });

    internal void ShowDots(int count, int page)
    {
        Dots.Active = count > 1;
        while (Dots.Children.Count > count) Dots.Children[^1].DestroyNow();
        while (Dots.Children.Count < count)
        {
            var dot = Dots.AddChild("Dot");
            dot.Add(new SizeHint { PreferredWidth = 8, PreferredHeight = 8 });
            dot.Add(new Panel(Color.White, 4)).Themed(CommonThemeColor.Separator);
            dot.AddChild("Present").Fill().Add(new Panel(Color.White, 4)).Themed(CommonThemeColor.MainColor);
        }
        for (var i = 0; i < count; i++) Dots.Children[i].Children[0].Active = i == page;
    }

    /// <summary>Goes to the first page, though the popup was never laid out yet.</summary>
    internal void ShowFirst()
    {
        Object.Arrange();
        FitPages();
        Object.Arrange();
        Pager.GoTo(0);
    }

    protected override void OnResized() => FitPages();

    void FitPages()
    {
        foreach (var page in Get<ScrollView>()!.Content.Children) page.Get<SizeHint>()!.PreferredWidth = Object.Width;
    }
}

/// <summary>The pages of popups.</summary>
public static class PagesInSheets
{
    /// <summary>Adds room for pages of one height, with dots below.</summary>
    public static PagesView AddPages(this SceneObject sheet, float height)
    {
        var view = sheet.AddChild("Pages");
        view.Add(new SizeHint { MinHeight = height, PreferredHeight = height });
        view.Add(new ScrollView { Horizontal = true, Vertical = false }).Content.Add(new Row());
        var pager = view.Add(new Pager { SnapSeconds = 0.33, TurnsAlways = true });
        var dots = sheet.AddChild("Dots");
        dots.Add(new Row { Spacing = 8, Align = new(0.5f), Padding = new(0, 8, 0, 4) });
        return view.Add(new PagesView { Pager = pager, Dots = dots });
    }
}
