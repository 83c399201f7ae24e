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
        Pages.GoTo(targetSlideIndex, animated: false);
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
        Pages.Turned += Turned;
        Manager.OnEscape = () => GoTo(page - 1);
    }

    protected override void OnUnsubscribe()
    {
        ActiveButton.Clicked -= GoOn;
        Pages.Turned -= Turned;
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
        Pages.GoTo(0, animated: false);
        ShowPage(0);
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
        Pages.GoTo(target, animated: true);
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
        ActiveButton.Says(page < activePages.Count - 1 ? "common_next" : "common_ok");
    }
}
