using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>Hides the game screen before an interstitial.</summary>
public sealed class GameScreenFadeOutAnimation(GameScreenFadeAnimation fade) : GameScreenAnimation
{
    /// <summary>Raised when the fade begins.</summary>
    public Signal OnStart { get; } = new();

    public override AnimationKind Kind => AnimationKind.FadeOut;

    protected override Motion Begin() => fade.Hide().OnStarted(OnStart.Raise);
}

/// <summary>Brings the game screen back after an interstitial.</summary>
public sealed class GameScreenFadeInAnimation(GameScreenFadeAnimation fade) : GameScreenAnimation
{
    public override AnimationKind Kind => AnimationKind.FadeIn;

    protected override Motion Begin() => fade.Show();
}
