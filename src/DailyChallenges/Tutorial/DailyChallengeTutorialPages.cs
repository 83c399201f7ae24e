/*
 * Keeps the tutorial's two pages as one shared, read-only set, in which each page is a number
 * paired with a callback that fills a given page object through the same builder, so that pages
 * differ only in picture and text keys.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DailyChallenges;

/// <summary>The pages of the tutorial: a picture, a title and a sentence each.</summary>
public static class DailyChallengeTutorialPages
{
    /// <summary>The height that each page has.</summary>
    public const float Height = 300;

    public static SlidedPages Pages { get; } = new(
        new(1, page => Build(page, "pictures/daily/calendar", "dc_tutorial_title", "dc_tutorial_days_text")),
        new(2, page => Build(page, "pictures/cups/6", "dc_tutorial_cup_title", "dc_tutorial_text")));

    static void Build(SceneObject page, string picture, string titleKey, string textKey)
    {
        // The page must already carry a Column, or this line throws.
        page.Get<Column>()!.Padding = new(Left: 4, Right: 4, Bottom: 8);
        var frame = page.AddChild("Frame");
        frame.Add(new Panel(Color.White, 16) { TakesClicks = false }).Themed(DailyThemeColorKey.back_tutorial_cup);
        // At least 140 of the page's height goes to the picture, and the flexible share lets the
        // frame take what the texts leave over.
        frame.Add(new SizeHint { MinHeight = 140, FlexibleHeight = 1 });
        frame.AddChild("Glow").Fill(48, 0, 48, 0).AddGlow(DailyThemeSpriteKey.calendar_cup_back_sprite);
        var shown = frame.AddChild("Picture").Fill(8, 8, 8, 8);
        shown.Add(new Image(picture) { KeepAspect = true, TakesClicks = false });
        shown.Add(new LocalizedRectTransform());

        var title = page.AddText(titleKey, ProjectFontStyle.Title2Bold, DailyThemeColorKey.text_tutorial_title).Centred();
        title.Margins = new(Top: 8);
        // The title stays on one line and may shrink to 14 instead.
        title.Wraps = false;
        title.LeastSize = 14;
        page.AddText(textKey, ProjectFontStyle.CalloutDefault, DailyThemeColorKey.text_tutorial_description).Centred().LeastSize = 12;
    }
}
