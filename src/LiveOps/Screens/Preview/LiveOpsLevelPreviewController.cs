using Corvane.Core;
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>A level to preview, its view, and the area within which the preview stays.</summary>
public sealed record LevelPreviewData(LiveOpsLevel Level, SceneObject Target, SceneObject AreaRt);

/// <summary>A small panel above the selected level that shows a picture of its deal, and starts it when clicked.</summary>
public class LiveOpsLevelPreviewController : Component
{
    const float Epsilon = 0.001f;
    const double HideSeconds = 0.2, ShowSeconds = 0.33;

    LevelPreviewData? target;
    Motion? fade;
    float alpha;
    bool isDirty;

    /// <summary>The panel; clicking it starts the level.</summary>
    public required Button Button { get; init; }

    public required SceneObject Arrow { get; init; }

    public required Image PreviewImage { get; init; }

    public required Group Fade { get; init; }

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

    void Place()
    {
        if (Current is not { Target.IsGone: false } shown) return;
        var panel = Button.Object;
        var room = Math.Max(0, shown.AreaRt.Width - panel.Width) / 2;
        panel.WorldPosition = shown.Target.WorldPosition;
        panel.Position = new(Math.Clamp(panel.X, -room, room), panel.Y + shown.Target.Height / 2);
        Arrow.WorldPosition = Arrow.WorldPosition with { X = shown.Target.WorldPosition.X };
    }
}
