/*
 * Shows a run's results against the all-time record and chooses between two openings. With a
 * widget it uses the shared PlayOpening; otherwise a transition runs first, and its callback hides
 * the table and starts the screen's own animation. The outcome decides the confetti and the sound.
 */
using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>The results of a run where there is only the all-time record.</summary>
public sealed class EndlessModeWinScreenVc(ResultsServices services, ResultsLayout layout)
    : EndlessModeWinScreenVcBase(services, layout, RunOutcome.OfAllTime(services.HighScore))
{
    public static EndlessModeWinScreenVc Build(SceneObject window, ResultsServices services)
    {
        var layout = ResultsLayout.Build(window, services.TableColors, services.Device.IsTablet());
        var screen = window.Add(new EndlessModeWinScreenVc(services, layout) { IsOneOff = true });
        screen.AddNewGameButton();
        // In game-scene-only mode there is no way to the menu, so the new game button stands
        // alone.
        if (!services.GameSceneOnly.GameSceneOnlyModeEnabled) screen.AddMainMenuButton();
        return screen;
    }

    public override void PlayAnimations(bool instant)
    {
        if (HasWidget)
        {
            PlayOpening(instant, Outcome.IsRecord, PlaySound);
            return;
        }
        var opening = new EndlessModeWinScreenAnimation(Layout, Services.Animations.Highscore, Services.Device.IsTablet());
        new WinScreenTransitionAnimation(Layout.Background.Group, opening.Copy, Services.Animations.Transition).Play(instant, () =>
        {
            Services.Table.HideCardsAndColumns();
            var sequence = opening.Run(OnOpened);
            if (instant)
            {
                // An instant opening jumps to its end and leaves here, so it has neither confetti
                // nor sound.
                sequence.Complete();
                return;
            }
            if (Outcome.IsRecord) Layout.Celebrate();
            PlaySound();
        });
    }

    void PlaySound() => Services.Audio.PlaySound(Outcome.Sound);
}
