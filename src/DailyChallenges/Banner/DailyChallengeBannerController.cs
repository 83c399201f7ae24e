/*
 * Builds the banner's parts once, in the constructor, and afterwards only fills, switches and
 * recolours them. UpdateView reads today's progress from the module and chooses between three
 * looks: untouched, begun and solved. It runs on Show, on Subscribe and, until Unsubscribe,
 * whenever the module reports a new date. A click reads date and progress afresh, then either
 * requests today's deal or opens the calendar and closes the screen beneath.
 */
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.DailyChallenges.DailyChallengeConstants;

namespace Corvane.DailyChallenges;

/// <summary>Told of a click on the banner, and whether it opens the calendar rather than today's deal.</summary>
public delegate void DailyChallengeBannerClick(bool openCalendar);

/// <summary>The banner on the game's main screen. It shows how far today's deal is solved and starts it; once it is solved, it opens the calendar.</summary>
public sealed class DailyChallengeBannerController : Component, IBanner
{
    const float RingSize = 84, RingThickness = 7, RingDistance = 26;

    readonly DailyChallengeController module;
    readonly Action closeProjectUi;
    readonly Caption date, dayNumber, buttonText;
    readonly Panel buttonImage;
    readonly Ring ringBack, ring;
    readonly Image star, completedBack;

    DailyChallengeBannerController(SceneObject banner, DailyChallengeController module, Action closeProjectUi)
    {
        this.module = module;
        this.closeProjectUi = closeProjectUi;
        // Show and Hide switch this child rather than the banner's own object, so the component
        // can still be updated while nothing of it is seen.
        ContentParent = banner.AddChild("DailyBanner").Fill();
        ContentParent.Add(new Panel(Color.White, 20)).Themed(DailyThemeColorKey.banner_back);
        ContentParent.Add(new Button()).Does(BannerClick);

        // Keeps the words clear of the dial: 84 for the ring, 26 for its distance from the right
        // edge and 8 to spare make 118.
        var words = ContentParent.AddBannerWords(RingSize + RingDistance + 8);
        AddLine(words, ProjectFontStyle.Title3Bold, DailyThemeColorKey.banner_title_text).Says("dc_banner_title");
        date = AddLine(words, ProjectFontStyle.SubheadlineDefault, DailyThemeColorKey.text_cup_description);
        // Takes up the spare height, which pushes the button away from the lines above it.
        words.AddChild("Space").Add(new SizeHint { FlexibleHeight = 1 });
        buttonImage = words.AddBannerPill("Button").Themed(DailyThemeColorKey.banner_button_default);
        buttonText = buttonImage.Object.AddChild("Text").Add(new Caption { Wraps = false, TakesClicks = false }).In(ProjectFontStyle.SubheadlineBold).Centred();

        var dial = ContentParent.AddSquare("Dial", RingSize);
        dial.Inset(Edge.Right, RingDistance, RingSize);
        dial.Add(new LocalizedRectTransform());
        completedBack = dial.AddSquare("Completed", 128).AddGlow(DailyThemeSpriteKey.calendar_cup_back_sprite);
        star = dial.AddSquare("Star", RingSize).AddStar();
        ringBack = dial.AddChild("RingBack").Fill().Add(new Ring { Thickness = RingThickness, Color = Color.White.Alpha(0.18f) });
        ring = dial.AddChild("Ring").Fill().Add(new Ring { Thickness = RingThickness }).Themed(DailyThemeColorKey.banner_star_unlocked);
        dayNumber = dial.AddText(null, ProjectFontStyle.Title2Bold, DailyThemeColorKey.banner_title_text).Centred();
        dayNumber.Object.Fill();
    }

    /// <summary>Raised for every click, before the banner acts.</summary>
    public event DailyChallengeBannerClick? OnBannerClick;

    /// <summary>All that is seen of the banner.</summary>
    public SceneObject ContentParent { get; }

    /// <summary>Fills an object with the banner; <paramref name="closeProjectUi"/> hides the screen that it is on, once the calendar covers that.</summary>
    public static DailyChallengeBannerController Build(SceneObject banner, DailyChallengeController module, Action closeProjectUi) =>
        banner.Add(new DailyChallengeBannerController(banner, module, closeProjectUi));

    public void Show()
    {
        UpdateView();
        ContentParent.Active = true;
    }

    public void Hide() => ContentParent.Active = false;

    /// <summary>Catches up with a date that has changed behind a popup, and follows it from now on.</summary>
    public void Subscribe()
    {
        // Removing the handler first lets Subscribe be called repeatedly: a change of date still
        // runs UpdateView once.
        Unsubscribe();
        module.OnDateChanged += UpdateView;
        UpdateView();
    }

    public void Unsubscribe() => module.OnDateChanged -= UpdateView;

    /// <summary>
    /// The module's event would otherwise hold on to the destroyed banner and go on calling it.
    /// </summary>
    protected override void OnDestroyed() => Unsubscribe();

    static Caption AddLine(SceneObject words, ProjectFontStyle style, DailyThemeColorKey color)
    {
        var line = words.AddText(null, style, color);
        line.Wraps = false;
        line.LeastSize = 11;
        return line;
    }

    void UpdateView()
    {
        var today = DailyChallengeTimeManager.Today;
        var progress = module.Progress.GetProgressForDay(today);
        var isDone = DailyChallengeMonthData.IsDone(progress);

        date.Text = module.Texts.GetDayText(today);
        // Exactly 0 offers to play; any other unsolved progress, such as 0.4, offers to continue.
        buttonText.Says(isDone ? BannerCompleted : progress == 0 ? BannerPlay : BannerContinue);
        buttonText.Color = (isDone ? DailyThemeColorKey.banner_star_unlocked : DailyThemeColorKey.banner_back).ToColor();
        buttonText.Margins = isDone ? default : new(Left: 28, Right: 28);
        // Switches off only the panel. Its object stays active, because the text is a child of it
        // and is still shown on a solved day, then without side margins.
        buttonImage.Enabled = !isDone;

        dayNumber.Text = module.Texts.GetDayNumber(today);
        // A solved day swaps the number and both rings for the glow. The star stays in every look
        // and changes only its colour.
        dayNumber.Object.Active = ringBack.Object.Active = !isDone;
        ring.Object.Active = !isDone && progress > 0;
        // Caps the arc, so that a day close to being solved does not draw more than the constant
        // allows.
        ring.Amount = Math.Min(progress, BannerProgressBarMaxProgressValue);
        completedBack.Object.Active = isDone;
        star.Color = (isDone ? DailyThemeColorKey.banner_star_unlocked : DailyThemeColorKey.banner_star_locked).ToColor();
    }

    void BannerClick()
    {
        // Read again rather than remembered from UpdateView, since the progress or the date may
        // have changed after the banner was last drawn.
        var today = DailyChallengeTimeManager.Today;
        var progress = module.Progress.GetProgressForDay(today);
        var isDone = DailyChallengeMonthData.IsDone(progress);
        module.DailyChallengeSoundController.PlayClick();
        OnBannerClick?.Invoke(openCalendar: isDone);
        if (!isDone)
        {
            module.AppStateSender.RequestLevelStart(today, progress, PlayClickSource.banner);
            return;
        }
        // Must come before the calendar opens, because it chooses the page: the newest with an
        // available day still unsolved, or the last page if there is none. It also forgets the
        // last solved day, which would otherwise decide the page.
        module.Calendar.ResetSelectedMonthForBanner();
        module.OpenCalendar(ShowCalendarPlacement.banner);
        closeProjectUi();
    }
}
