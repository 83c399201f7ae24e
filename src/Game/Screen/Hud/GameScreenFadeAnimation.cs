using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>Fades the HUD out and then covers the table with black, or brings both back.</summary>
/// <param name="hud">The group of the whole HUD.</param>
/// <param name="cover">The image between the table and the HUD.</param>
public sealed class GameScreenFadeAnimation(Group hud, Panel cover) : Component
{
    const double HudSeconds = 0.5, CoverSeconds = 0.5, PauseSeconds = 0.1;

    Motion? running;

    /// <summary>False from the start of a fade-out until the HUD begins to come back.</summary>
    public bool IsHudShown => hud.TakesClicks;

    /// <summary>Starts the fade-out. A fade that is still running completes first.</summary>
    public Motion Hide()
    {
        Begin(isShown: false);
        return running = new Sequence()
            .Append(hud.FadeTo(0, HudSeconds).Ease(Ease.Linear))
            .Append(cover.FadeTo(1, CoverSeconds).Ease(Ease.Linear))
            .Pause(PauseSeconds)
            .On(this);
    }

    /// <summary>Uncovers the table and starts to fade the HUD in. A fade that is still running completes first.</summary>
    public Motion Show()
    {
        Begin(isShown: true);
        HideFadeImage();
        return running = hud.FadeTo(1, HudSeconds).Ease(Ease.Linear);
    }

    public void HideInstant()
    {
        Begin(isShown: false);
        hud.Alpha = 0;
        cover.Color = Color.Black;
    }

    public void ShowInstant()
    {
        Begin(isShown: true);
        hud.Alpha = 1;
        HideFadeImage();
    }

    public void HideFadeImage() => cover.Color = Color.Clear;

    protected override void OnDestroyed() => running?.Complete();

    void Begin(bool isShown)
    {
        running?.Complete();
        hud.TakesClicks = isShown;
    }
}
