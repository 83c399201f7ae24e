using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Shell;

/// <summary>A white sheet over everything, behind which scenes and screens change. While it comes and stays, nothing can be clicked.</summary>
public sealed class WhiteUI : Component, IEscapeBlocker
{
    /// <summary>The layer of the screen that it is drawn in, in front of all others.</summary>
    public const string SortingLayer = "White";

    /// <summary>What only its own camera sees.</summary>
    public const uint Layer = 1u << 31;

    const double FadeInSeconds = 0.25;
    const double FadeOutSeconds = 0.5;

    readonly Panel sheet = new(Color.White) { TakesClicks = false };
    Motion? fade;

    /// <summary>The stage's one sheet; null before the game has started.</summary>
    public static WhiteUI? Instance => Stage.Current.Scenes.Lasting.Root.GetBelow<WhiteUI>();

    /// <summary>Whether it is on its way in or out. Another fade would drop what waits for this one.</summary>
    public bool IsFading => fade is { IsActive: true };

    public bool BlocksEscape => sheet.TakesClicks;

    /// <summary>Makes the sheet with a camera of its own, so that it outlives the scenes.</summary>
    public static WhiteUI Create(Stage stage)
    {
        stage.Screen.SortingLayers.Add(SortingLayer);
        var white = new WhiteUI();
        stage.Scenes.Lasting.Root.AddChild(nameof(WhiteUI), o =>
        {
            o.Layer = Layer;
            var camera = o.AddChild("Camera").Add(new Camera { Depth = int.MaxValue, Sees = Layer });
            o.AddChild("Canvas", canvas =>
            {
                canvas.Add(new Canvas { Camera = camera, Sorting = new(SortingLayer) });
                canvas.Add(canvas.Add(white).sheet);
            });
        });
        return white;
    }

    public void FadeIn(Action? onFade = null)
    {
        sheet.TakesClicks = true;
        fade = sheet.FadeTo(1, FadeInSeconds).OnCompleted(() => onFade?.Invoke());
    }

    public void FadeOut(Action? onFadeOut = null)
    {
        var own = fade = sheet.FadeTo(0, FadeOutSeconds);
        own.OnCompleted(() =>
        {
            onFadeOut?.Invoke();
            // The callback may have started the next fade in.
            sheet.TakesClicks = fade != own;
        });
    }

    /// <summary>Ends the running fade: where it is and without its callback, or completed.</summary>
    public void Kill(bool complete)
    {
        if (complete) fade?.Complete();
        else fade?.Kill();
    }

    /// <summary>Plays a running fade from its beginning, so that it hides the new layout of a window that was turned.</summary>
    public void RestartFade()
    {
        if (fade is { IsActive: true }) fade.Restart();
    }
}
