using Corvane.Core;
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>A level to preview, its view, and the area within which the preview stays.</summary>
public sealed record LevelPreviewData(LiveOpsLevel Level, SceneObject Target, SceneObject AreaRt);

/// <summary>A small panel above the selected level that shows a picture of its deal, and starts it when clicked.</summary>
public class LiveOpsLevelPreviewController : Component
{
    const float Epsilon = 0.001f, LeastScale = 0.5f;
    const double HideSeconds = 0.2, ShowSeconds = 0.33;

    LevelPreviewData? target;
    Motion? fade;
    float alpha;
    bool isDirty;

    /// <summary>The panel; clicking it starts the level.</summary>
    public required Button Button { get; init; }

    public required SceneObject Arrow { get; init; }

    /// <summary>The bar with the event's title, which the panel never covers.</summary>
    public required SceneObject TitleBar { get; init; }

    public required Image PreviewImage { get; init; }

    public required Group Fade { get; init; }

    /// <summary>How far the panel reaches up from its level, with the arrow.</summary>
    public float Height => Button.Object.Height * (1 - Button.Object.Pivot.Y);

    /// <summary>Whether it is shown, or on its way in.</summary>
    public bool IsShown => Math.Abs(alpha - 1) < Epsilon;

    public LiveOpsLevel? Level => Current?.Level;

    /// <summary>The stage of the level, or -1.</summary>
    public int LevelStage => Level?.Stage ?? -1;

    LevelPreviewData? Current { get; set; }

    /// <summary>Hides it and makes it a child of the screen, so that it is not destroyed with the level views.</summary>
    public void OnScreenShow(SceneObject screen)
    {
        HideAnimation(animated: false);
        Object.SetParent(screen, keepWorld: false);
    }

    public void OnScreenHide()
    {
        Current = target = null;
        UnloadPreviews();
    }

    /// <summary>Names the level that the next <see cref="ChangeView"/> shows.</summary>
    public void SetData(LiveOpsLevel level, SceneObject area, SceneObject levelView)
    {
        target = new(level, levelView, area);
        isDirty = true;
    }

    /// <summary>Fades out, changes to the level that was named last, and fades in.</summary>
    public void ChangeView(bool animated, Action? callback = null) => HideAnimation(animated, () =>
    {
        isDirty = false;
        if (target != null && target != Current)
        {
            Current = target;
            Object.SetParent(target.AreaRt, keepWorld: false);
            SetPreviewData();
        }
        ShowAnimation(animated, callback);
    });

    /// <summary>Fades in, unless it has no level or another one is waiting for <see cref="ChangeView"/>.</summary>
    public void ShowAnimation(bool animated, Action? callback = null, double delay = 0)
    {
        if (isDirty || Current == null) return;
        SetAlpha(show: true, animated, delay, callback);
        UpdatePosition();
    }

    public void HideAnimation(bool animated, Action? callback = null) => SetAlpha(show: false, animated, 0, callback);

    /// <summary>Puts the panel above its level, now and in the next two frames, while layouts settle.</summary>
    public void UpdatePosition()
    {
        if (!IsActive || Current == null) return;
        for (var frames = 0; frames <= 2; frames++) this.DelayFrames(Place, frames);
    }

    protected virtual void SetPreviewData() { }

    protected virtual void UnloadPreviews() { }

    protected override void OnDisabled() => HideAnimation(animated: false);

    void SetAlpha(bool show, bool animated, double delay, Action? callback)
    {
        // Completing a fade runs its callback, which may start another fade.
        while (fade is { IsActive: true } running)
        {
            fade = null;
            running.Complete();
        }
        alpha = show ? 1 : 0;
        Fade.TakesClicks = false;
        if (animated) fade = Fade.FadeTo(alpha, show ? ShowSeconds : HideSeconds).Delay(delay).RealTime().OnCompleted(Arrive);
        else Arrive();

        void Arrive()
        {
            fade = null;
            Fade.Alpha = show ? 1 : 0;
            Fade.TakesClicks = show;
            callback?.Invoke();
        }
    }

    /// <summary>Places the panel between the title and its level, smaller where there is too little room.</summary>
    void Place()
    {
        if (Current is not { Target.IsGone: false } shown) return;
        var (panel, level) = (Button.Object, shown.Target.BoundsIn(Object));
        // A postcard is still shrunk while it slides into view: what counts is how far below the title it comes to rest.
        var window = shown.AreaRt.Parent!;
        var title = TitleBar.BoundsIn(window).Min.Y - window.ToLocal(Object.WorldPosition).Y;
        var scale = Math.Clamp((title - level.Max.Y) / Height, LeastScale, 1);
        var bottom = Math.Min(level.Max.Y, title - Height * scale);
        if (bottom < level.Center.Y)
        {
            // The map is scrolled so far that the level is behind the title itself. The panel stays with it, and both come back.
            scale = 1;
            bottom = level.Max.Y;
        }
        var room = Math.Max(0, Object.Width - panel.Width * scale) / 2;
        panel.Scale = new(scale);
        panel.Position = new(Math.Clamp(level.Center.X, -room, room), bottom);
        Arrow.X = (level.Center.X - panel.X) / scale;
    }
}
