/*
 * Takes the collected awards once, in Setup, and lists them as one spaced section at each layout.
 * With none, the section adds no rows, and the page shows the view built here instead.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Awards;

/// <summary>The trophies of events and tournaments, the latest first; without any, a word on how to win one.</summary>
public sealed class AwardsTabEvents : AwardsTab
{
    List<AwardEvent> collected = [];

    protected override void Setup()
    {
        collected = Awards.Cabinet.GetCollectedEventAwards();
        collected.Reverse();
        // Decided once, when the tab is prepared; nothing here removes the view later.
        if (!Awards.Cabinet.HasCollectedEventAwards()) Object.AddChild("Empty", BuildEmptyView);
    }

    private protected override void AddSections(AwardsRowsBuilder builder) =>
        builder.AddSection(null, [.. collected.Select(award => AwardLook.Of(award, Awards))], isSpaced: true);

    static void BuildEmptyView(SceneObject view)
    {
        view.Fill().Add(new Column { Align = new(0.5f, 0.6f), Spacing = 8, Padding = new(16, 32, 16, 0) });
        var picture = view.AddChild("Picture");
        picture.Add(new Image("pictures/nothing-yet") { KeepAspect = true, TakesClicks = false }).Themed(AwardsThemeColorsKey.events_empty_icon);
        // The minimum of 0 lets the picture give up height on a low page.
        picture.Add(new SizeHint { MinHeight = 0, PreferredWidth = 220, PreferredHeight = 180 });
        view.AddText("awards_empty_title", ProjectFontStyle.Title3Bold).Centred();
        view.AddText("awards_empty_text", ProjectFontStyle.CalloutDefault, AwardsThemeColorsKey.tint_lumo_gray).Centred();
    }
}
