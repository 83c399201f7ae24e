using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Shell;

/// <summary>A white overlay that hides changes of scene and screen. It blocks input from the start of the fade in to the end of the fade out.</summary>
public sealed class WhiteUI : Component, IEscapeBlocker
{
    /// <summary>Its sorting layer, in front of all others.</summary>
    public const string SortingLayer = "White";

    /// <summary>The layer mask that only its own camera sees.</summary>
    public const uint Layer = 1u << 31;

    /// <summary>The depth of its camera, in front of those of all scenes and modules.</summary>
    public const int Depth = 1_000_000;

    const double FadeInSeconds = 0.25;
    const double FadeOutSeconds = 0.5;

    readonly Panel sheet = new(Color.White) { TakesClicks = false };
    Motion? fade;

    /// <summary>The stage's overlay; null before the game has started.</summary>
    public static WhiteUI? Instance => Stage.Current.Scenes.Lasting.Root.GetBelow<WhiteUI>();

    /// <summary>Whether it is fading in or out. Starting another fade would drop this one's callback.</summary>
    public bool IsFading => fade is { IsActive: true };

    public bool BlocksEscape => sheet.TakesClicks;

    /// <summary>Creates the overlay with a camera of its own, so that it outlives the scenes.</summary>
    public static WhiteUI Create(Stage stage)
    {
        stage.Screen.SortingLayers.Add(SortingLayer);
        var white = new WhiteUI();
        stage.Scenes.Lasting.Root.AddChild(nameof(WhiteUI), o =>
        {
            o.Layer = Layer;
            var camera = o.AddChild("Camera").Add(new Camera { Depth = Depth, Sees = Layer });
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
