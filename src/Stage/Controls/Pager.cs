namespace Corvane.Stages;

/// <summary>Makes a horizontal <see cref="ScrollView"/> snap to whole pages, each as wide as the view.</summary>
public sealed class Pager : Component, IDraggable, IWheelable
{
    int pressedPage;
    Motion? snap;

    /// <summary>The page that counts as the current one. Writing it moves nothing: see <see cref="GoTo"/>.</summary>
    public int Page { get; set; }

    public int PageCount => Math.Max(1, (int)MathF.Round(View.ContentSize.X / View.ViewSize.X));

    /// <summary>Seconds in which a page comes to rest.</summary>
    public double SnapSeconds { get; set; } = 0.3;

    /// <summary>Whether even the shortest drag turns the page; otherwise it must be fast, or pass the middle.</summary>
    public bool TurnsAlways { get; set; }

    /// <summary>Whether a page is coming to rest.</summary>
    public bool IsSnapping => snap is { IsActive: true };

    /// <summary>Raised when the player has turned to another page, as soon as that is clear.</summary>
    public event Action<int>? PageChanged;

    /// <summary>Raised when a drag begins, with the page that it begins on.</summary>
    public event Action<Pointer, int>? DragBegan;

    /// <summary>Makes a page the current one and moves there; 0 seconds is at once.</summary>
    public Motion GoTo(int page, double seconds = 0)
    {
        Page = Math.Clamp(page, 0, PageCount - 1);
        var place = View.Content.Position with { X = View.Content.Position.X + Shown * View.ViewSize.X - Page * View.ViewSize.X };
        snap = View.Move(place, seconds).Ease(Ease.OutCubic).RealTime();
        if (seconds <= 0) snap.Complete();
        return snap;
    }

    /// <summary>Leaves the content where it is.</summary>
    public void StopSnapping() => snap?.Kill();

    ScrollView View => Get<ScrollView>() ?? throw new InvalidOperationException($"{this} needs a scroll view beside it.");

    /// <summary>How many pages lie before the view's left edge.</summary>
    float Shown => (View.View.Bounds.Min.X - View.Content.BoundsIn(View.View).Min.X) / View.ViewSize.X;

    /// <summary>The view must neither glide nor follow the wheel by itself, or it would rest between two pages.</summary>
    protected override void OnCreated()
    {
        View.Inertia = false;
        View.WheelStep = 0;
    }

    protected override void OnResized()
    {
        if (PageCount > 1) GoTo(Page);
    }

    bool IWheelable.Wheeled(Pointer pointer)
    {
        if (PageCount < 2 || !View.Enabled) return false;
        var pages = pointer.PagesIn(Object);
        if (pages != 0) TurnTo(Page + pages);
        return true;
    }

    void IDraggable.DragStarted(Pointer pointer)
    {
        if (pointer.Button != MouseButton.Left) return;
        StopSnapping();
        pressedPage = Page;
        DragBegan?.Invoke(pointer, Page);
    }

    void IDraggable.DragEnded(Pointer pointer)
    {
        if (pointer.Button != MouseButton.Left) return;
        if (TurnsAlways && View.Enabled)
        {
            // The place of the content doesn't tell the direction: a page may still have been coming to rest when the drag began.
            TurnTo(Page - Math.Sign(pointer.WayIn(View.View).X));
            return;
        }
        const float flick = 300;
        var (shown, speed) = (Shown, View.Speed.X);
        var page = Math.Abs(speed) < flick ? MathF.Round(shown) : speed < 0 ? MathF.Floor(shown) + 1 : MathF.Ceiling(shown) - 1;
        TurnTo((int)Math.Clamp(page, pressedPage - 1, pressedPage + 1));
    }

    void TurnTo(int page)
    {
        var before = Page;
        GoTo(page, SnapSeconds);
        if (Page != before) PageChanged?.Invoke(Page);
    }
}
