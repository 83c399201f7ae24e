using Corvane.Stages;

namespace Corvane.Core;

/// <summary>How the results screens and the banners come in. All times are in seconds.</summary>
public sealed class UIAnimationsConfig
{
    public HighscoreWinScreenAnimationConfig Highscore = new();
    public NHSWinScreenAnimationConfig NextHighscore = new();
    public WinScreenScrollAnimationConfig Scroll = new();
    public WinScreenTransitionAnimationConfig Transition = new();
    public LiveOpsBannerAnimationConfig LiveOpsBanner = new();
    public OpenScreenBannerAnimationConfig OpenScreenBanner = new();
    public TournamentsBannerAnimationConfig TournamentsBanner = new();
}

/// <summary>The plain results of an endless run.</summary>
public sealed class HighscoreWinScreenAnimationConfig
{
    public float FadeDuration = 1;
    public float ScaleDuration = 0.5f;
    public float TopNodeMoveDuration = 1;
    public float BottomNodeMoveDuration = 1;

    /// <summary>How much larger the picture of the table begins on a tablet.</summary>
    public float TabletGameViewFakeScale = 1.4f;

    /// <summary>How the blocks above and below move in.</summary>
    public Ease MoveEase = Ease.OutCubic;
    public Ease ShowSequenceEase = Ease.Linear;
}

/// <summary>The picture of the table that flies into its frame.</summary>
public sealed class NHSWinScreenAnimationConfig
{
    public float StartDelay = 1;
    public float MoveDuration = 1;

    /// <summary>When the fireworks begin, counted from the start of the flight.</summary>
    public float ParticlesOffset = 0.8f;
    public float LevelNumberOffset = 0.3f;
    public Ease Ease = Ease.InOutCubic;
}

/// <summary>The blocks of a results screen that slide in one after another.</summary>
public sealed class WinScreenScrollAnimationConfig
{
    /// <summary>How far above its place a block begins.</summary>
    public float NodeOffset = 24;
    public float Delay = 0.1f;
    public float Duration = 0.6f;
    public Ease Ease = Ease.InOutCubic;
}

/// <summary>The ground of a results screen, and then its content.</summary>
public sealed class WinScreenTransitionAnimationConfig
{
    public float BackgroundFadeInDuration = 0.1f;
    public float GameViewFakeFadeInDuration = 0.3f;
    public Ease Ease = Ease.InOutCubic;
}

/// <summary>An event's banner that joins the row of banners, or leaves it.</summary>
public sealed class LiveOpsBannerAnimationConfig
{
    public float AnimationDuration = 0.4f;
    public float ScrollDuration = 0.4f;
    public Ease ShowEase1Banner = Ease.OutBack;
    public Ease ShowEase2Banners = Ease.Linear;
    public float HideDelay = 1;
    public Ease HideEase = Ease.Linear;
}

/// <summary>A banner that appears with its screen.</summary>
public sealed class OpenScreenBannerAnimationConfig
{
    public float AnimationDuration = 0.4f;
    public float StartScale = 0.75f;
    public Ease ScaleEase = Ease.OutBack;
    public Ease FadeEase = Ease.Linear;
}

/// <summary>A tournament's banner that joins the row of banners, or leaves it.</summary>
public sealed class TournamentsBannerAnimationConfig
{
    public float AnimationDuration = 0.4f;
    public float ScrollDuration = 0.4f;
    public Ease ShowEase = Ease.OutBack;
    public Ease HideEase = Ease.Linear;
}
