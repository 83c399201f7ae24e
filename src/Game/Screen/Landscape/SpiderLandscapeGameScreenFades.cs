using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>Hides the HUD of a phone on its side and covers the table.</summary>
public sealed class SpiderLandscapeGameScreenFadeOutAnimation(GameScreenFadeAnimation fade, InputLocker inputLocker) : SpiderLandscapeUIAnimation(inputLocker)
{
    protected override Motion PlayInternal() => fade.Hide();

    protected override void PlayInstantInternal() => fade.HideInstant();
}

/// <summary>Uncovers the table of a phone on its side and brings the HUD back.</summary>
public sealed class SpiderLandscapeGameScreenFadeInAnimation(GameScreenFadeAnimation fade, InputLocker inputLocker) : SpiderLandscapeUIAnimation(inputLocker)
{
    protected override Motion PlayInternal() => fade.Show();

    protected override void PlayInstantInternal() => fade.ShowInstant();
}
