using Corvane.Core;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>Q, held while Escape leaves the game screen, switches to the next language. Z, let go, replays the crown's flight on a phone on its side.</summary>
public sealed class DeveloperKeys(ILocalizationController texts) : Component
{
    int number;
    bool wasOnGameScreen, isZDown;

    protected override void OnLateUpdate()
    {
        var input = Stage.Input;
        var isLeft = ProjectContext.GetInstance<DealFlow>()?.IsLeft ?? true;
        if (wasOnGameScreen && isLeft && input.WentDown(Key.Escape) && (input.IsDown(Key.Q) || input.WentDown(Key.Q))) SwitchLanguage();
        wasOnGameScreen = !isLeft && ProjectContext.GetInstance<WindowsManager>()?.GetTop() is GameScreen;

        isZDown |= input.WentDown(Key.Z);
        if (!isZDown || input.IsDown(Key.Z)) return;
        isZDown = false;
        Stage.Scenes.Find<SpiderLandscapeGameScreenHighScoreBeatenAnimation>()?.Play();
    }

    void SwitchLanguage()
    {
        var languages = texts.GetLanguagesList();
        texts.SetLanguage(languages[number]);
        number = (number + 1) % languages.Count;
    }
}
