using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.DailyChallenges.DailyChallengeConstants;

namespace Corvane.DailyChallenges;

/// <summary>What the cup screen is opened with.</summary>
/// <param name="Month">The month whose cup is handed out.</param>
/// <param name="CupRectCorners">Where the calendar shows that cup, in fractions of the window.</param>
/// <param name="OnHideCup">Called when the large cup covers the calendar's.</param>
/// <param name="OnCloseWindow">Called when the screen closes.</param>
public sealed record DailyChallengeCupWindowSettings(DateTime Month, Box CupRectCorners, Action? OnHideCup = null, Action? OnCloseWindow = null);

/// <summary>Hands out the cup of a complete month: it flies out of the calendar, takes on its colours, and confetti falls.</summary>
public sealed class DailyChallengeCupWindow : AbstractWindowViewController, IOpen<DailyChallengeCupWindowSettings>, IShowAnimation
{
    const float WordsWidth = 420, WordsHeight = 244, LargestCup = 400;

    readonly DailyChallengeController module;
    readonly Group background, light, wordsGroup;
    readonly SceneObject cupPlace;
    readonly CupImage cup;
    readonly Caption description;
    readonly DailyChallengeParticles particles;
    DailyChallengeCupWindowSettings settings = new(default, default);
    Motion? arriving;
    float flown;

    DailyChallengeCupWindow(SceneObject window, DailyChallengeController module)
    {
        this.module = module;
        background = window.Fill().AddChild("Background").AddNight().Add(new Group());
        cupPlace = window.AddChild("CupPlace");
        light = cupPlace.Add(new Group());
        cupPlace.AddRays(reach: 2.6f);
        cupPlace.AddChild("Glow").Fill(-64, -64, -64, -64).AddGlow(DailyThemeSpriteKey.cup_screen_back_gradient);
        particles = DailyChallengeParticles.Build(window);
        cup = CupImage.Build(window.AddChild("Cup"));

        // The words stand on a panel, so that the confetti doesn't run through them.
        var words = window.AddChild("Words");
        wordsGroup = words.Add(new Group());
        words.Add(new Panel(Color.White, 24) { TakesClicks = false, Border = Color.White.Alpha(0.12f), BorderWidth = 1 }).Themed(DailyThemeColorKey.bg_gradient_bottom);
        words.Add(new Column { StretchesWidth = true, Align = new(0.5f), Spacing = 12, Padding = Margins.All(24) });
        var title = words.AddText("dc_cup_title", ProjectFontStyle.LargeTitleBold, DailyThemeColorKey.win_screen_title_text_color).Centred();
        title.Wraps = false;
        title.LeastSize = 20;
        description = words.AddText(null, ProjectFontStyle.Title3Default, DailyThemeColorKey.win_screen_description_text_color).Centred();
        description.Margins = new(Bottom: 12);
        words.AddNightButton("common_continue", window.Click(Leave));
    }

    public override string ScreenId => DailyChallengeAnalytics.GetAwardScreenId;

    public static DailyChallengeCupWindow Build(SceneObject window, DailyChallengeController module) => window.Add(new DailyChallengeCupWindow(window, module));

    public void Open(DailyChallengeCupWindowSettings data) => settings = data;

    public void PlayShow(Action showLogic, Action? onComplete)
    {
        // The line must not break between month and year.
        description.Says(CupDescription, module.Texts.GetMonthText(MonthForCupScreen, settings.Month).Replace(' ', '\u00A0'));
        cup.Picture = module.Resources.LoadLargeQzrCupSprite(settings.Month.Month);
        cup.Colored.Color = DailyThemeColorKey.cup_locked.ToColor();
        background.Alpha = light.Alpha = wordsGroup.Alpha = flown = 0;
        showLogic();
        Arrange();

        const double reveal = CupShowScreenElementsMovingDelay;
        arriving = new Sequence()
            .Append(Moves.Count(0, 1, CupShowCupMovingDuration, Fly).Ease(CupShowAnimationEase))
            .Join(cup.Colored.ColorTo(DailyThemeColorKey.cup_unlocked.ToColor(), CupShowCupMovingDuration).Ease(CupShowAnimationEase))
            .Join(background.FadeTo(1, CupShowBackFadeDuration).Ease(CupShowAnimationEase))
            .Insert(reveal, light.FadeTo(1, CupShowScreenElementsMovingDuration))
            .Insert(reveal, wordsGroup.FadeTo(1, CupShowScreenElementsMovingDuration).Ease(CupShowAnimationEase))
            .CallAt(reveal, particles.Play)
            .CallAt(CupShowAnimationDuration, () => onComplete?.Invoke())
            .RealTime()
            .On(this);
        module.DailyChallengeSoundController.PlaySound(DailyChallengeSoundType.CupScreenAnimation);
        settings.OnHideCup?.Invoke();
    }

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(onComplete);
        module.SetStatusBarStyle(StatusBarStyle.Light, false);
    }

    protected override void HideLogic(Action? onComplete)
    {
        arriving?.Kill();
        particles.CloseAllParticles();
        cup.Picture?.Free();
        cup.Picture = null;
        settings.OnCloseWindow?.Invoke();
        base.HideLogic(onComplete);
        module.SetStatusBarStyle(StatusBarStyle.Light, true);
    }

    protected override void OnSubscribe() => Manager.OnEscape = Leave;

    protected override void OnOrientationChanged(LumoScreenOrientation orientation)
    {
        base.OnOrientationChanged(orientation);
        particles.CloseAllParticles();
    }

    protected override void OnResized() => Arrange();

    /// <summary>Sets the cup beside the words in a wide window, and above them in a tall one.</summary>
    void Arrange()
    {
        const float margin = 24;
        var room = Object.Size - new Vector2(2 * margin);
        var words = wordsGroup.Object;
        var isWide = room.X > room.Y;
        words.Size = new(Math.Min(WordsWidth, isWide ? room.X / 2 : room.X), WordsHeight);
        var gap = Math.Min(96, (isWide ? room.X : room.Y) / 24);
        var left = room - (isWide ? new Vector2(words.Width + gap, 0) : new Vector2(0, words.Height + gap));
        cupPlace.Size = new(Math.Min(LargestCup, 0.9f * Math.Min(left.X, left.Y)));
        cupPlace.Position = isWide ? new(-(words.Width + gap) / 2, 0) : new(0, (words.Height + gap) / 2);
        words.Position = isWide ? new((cupPlace.Width + gap) / 2, 0) : new(0, -(cupPlace.Height + gap) / 2);
        Fly(flown);
    }

    /// <summary>Shows the cup at a share of its way. It is scaled rather than resized, so that its picture is painted once.</summary>
    void Fly(float share)
    {
        flown = share;
        var from = Object.FromViewport(settings.CupRectCorners);
        cup.Object.Size = cupPlace.Size;
        cup.Object.Position = Vector2.Lerp(from.Center, cupPlace.Position, share);
        cup.Object.Scale = new(float.Lerp(Math.Min(from.Width, from.Height) / cupPlace.Height, 1, share));
    }

    void Leave() => Manager.Back();
}
