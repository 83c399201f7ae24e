/*
 * Builds and runs a popup of pages that explain an event. Open stores the settings and marks the
 * tutorial as completed, then ShowLogic goes to the wanted page. Later turns, by the button,
 * escape or the pages' own event, pass through OnPageTurned to ShowPage, which sets the button's
 * text and reports the onboarding step. Open has to come before ShowLogic, which depends on the
 * settings and the flag stored there.
 */
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.LiveOps.LiveOpsConstants;

namespace Corvane.LiveOps;

/// <summary>The pages that explain an event, as its resource pack holds them.</summary>
public sealed record LiveOpsTutorialPages(IReadOnlyList<LiveOpsTutorialPages.TutorialPage> Pages)
{
    /// <summary>A picture of 16 by 9, and the key of the text below it.</summary>
    public sealed record TutorialPage(int Id, Picture Picture, string TextKey);
}

/// <summary>Explains an event in a few pages, on the player's first visit and from the info button.</summary>
public sealed class LiveOpsEventTutorialPopUpVc(LiveOpsController controller) : AbstractWindowViewController, IOpen<EventScreenSettings>
{
    const float PictureHeight = 175.5f, TitleHeight = 36, TextHeight = 56;

    EventScreenSettings settings = new();
    /// <summary>
    /// Whether the tutorial was completed before this opening; if so, no onboarding steps are
    /// reported.
    /// </summary>
    bool isTutorialCompleted;

    public override string ScreenId => "event_tutorial_popup";

    public required PagesView Pages { get; init; }

    /// <summary>Leads to the next page, and from the last one back to the event.</summary>
    public required Button ActiveButton { get; init; }

    int Page => Pages.Pager.Page;

    /// <summary>
    /// Pages count from 0, so of three the last is 2. With no pages this is true as well, and the
    /// button leads back.
    /// </summary>
    bool IsOnLastPage => Page >= Pages.Pages.Count - 1;

    public static LiveOpsEventTutorialPopUpVc Build(SceneObject window, LiveOpsController controller, LiveOpsTutorialPages tutorial)
    {
        var sheet = window.AddDialog();
        // 175.5 + 36 + 56 + 20 = 287.5.
        var pages = sheet.AddPages(PictureHeight + TitleHeight + TextHeight + 2 * 10);
        // Of pages with the same id only the first is built, so page numbers follow the built
        // pages, not the tutorial's list.
        foreach (var page in tutorial.Pages.DistinctBy(page => page.Id)) pages.AddPage(made => BuildPage(made, page));
        return window.Add(new LiveOpsEventTutorialPopUpVc(controller) { Pages = pages, ActiveButton = sheet.AddFilledButton().InEventFont() });
    }

    public void Open(EventScreenSettings data)
    {
        // Stored even if there is no event, since ShowLogic and BackToEvent still read it.
        settings = data;
        if (controller.CurrentEvent is not { } current) return;
        // Must be read before CompleteTutorial, or a first visit would look like a repeated one
        // and report nothing.
        isTutorialCompleted = controller.IsTutorialCompleted(current.EventType);
        if (!isTutorialCompleted) controller.CompleteTutorial(current.EventType);
        if (data.IsOnBoarding) current.SetCustomValue(LiveOpsEventProgress.Tutorial, "");
        SendOnBoardingStep(OnBoardingStep.Tutorial);
    }

    protected override void OnInit()
    {
        ActiveButton.Clicked += OnActiveButtonPressed;
        Pages.Turned += _ => OnPageTurned();
    }

    protected override void OnSubscribe() => Manager.OnEscape = () =>
    {
        // Escape goes back one page at a time, and leaves from the first.
        if (Page > 0) TurnTo(Page - 1);
        else BackToEvent();
    };

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(onComplete);
        // A target of 9 among four pages becomes 3. The inner Max keeps the upper bound at 0 when
        // there are no pages; with -1 Clamp would throw.
        Pages.GoTo(Math.Clamp(settings.TargetTutorialPage, 0, Math.Max(0, Pages.Pages.Count - 1)), animated: false);
        ShowPage();
    }

    static void BuildPage(SceneObject made, LiveOpsTutorialPages.TutorialPage page)
    {
        var room = made.AddChild("Room");
        room.Add(new SizeHint { MinHeight = PictureHeight });
        // The gap keeps the edge of the next picture out of sight.
        var picture = room.AddChild("Picture").Fill(2, 1, 2, 1);
        picture.Add(new Mask { Corner = 14 });
        var scene = picture.AddChild("Scene").Fill();
        scene.Add(new Image(page.Picture) { TakesClicks = false });
        scene.Add(new LocalizedRectTransform());
        var title = made.AddTitle("liveops_postcard_tutorial_title").InEventFont();
        title.Margins = new(Top: 8);
        title.Object.Add(new SizeHint { MinHeight = TitleHeight });
        var text = made.AddText(page.TextKey, ProjectFontStyle.CalloutDefault, UiElementsThemeColorKey.popup_text).Centred().InEventFont();
        text.Align = new(0.5f, 1);
        text.Margins = new(4, 0, 4, 0);
        text.Object.Add(new SizeHint { MinHeight = TextHeight, FlexibleHeight = 1 });
    }

    void OnActiveButtonPressed()
    {
        if (!IsOnLastPage)
        {
            TurnTo(Page + 1);
            return;
        }
        // Needed only here, as TurnTo plays the click itself through OnPageTurned.
        controller.Sounds.RequestSound(AudioPlacement.ButtonClick);
        BackToEvent();
    }

    /// <summary>
    /// Only an event screen is opened again, on the page stored in the settings; if Back returns
    /// anything else, null included, nothing more happens.
    /// </summary>
    void BackToEvent() =>
        (Manager.Back() as LiveOpsEventScreenBase)?.Open(new() { OpenPlacement = LiveOpsScreenPlacement.Tutorial, CurrentPage = settings.CurrentPage });

    void TurnTo(int page)
    {
        Pages.GoTo(page, animated: true);
        OnPageTurned();
    }

    void OnPageTurned()
    {
        controller.Sounds.RequestSound(AudioPlacement.ButtonClick);
        ShowPage();
    }

    void ShowPage()
    {
        ActiveButton.Says(IsOnLastPage ? "liveops_postcard_tutorial_okbutton" : "liveops_postcard_tutorial_nextbutton");
        // Steps count from 1, so page 0 is reported as the prefix followed by 1.
        SendOnBoardingStep($"{OnBoardingStep.TutorialPrefix}{Page + 1}");
    }

    void SendOnBoardingStep(string step)
    {
        if (!isTutorialCompleted) controller.CurrentEvent?.ReportOnBoarding(step);
    }
}
