/*
 * Draws one day from layers that are all made in the constructor and later only switched, coloured
 * and sized. SetData gives the cell its day and SetSelected its highlight; both end in
 * UpdateState, which works out the whole look from Data, isSelected and the calendar's shared
 * colours. Only SetSelected lets the highlight fade. Fit sets the size apart from this, and
 * ShowWinAnimation plays on top of whatever look the cell has. A click is passed to the callback,
 * and the cell does not select itself.
 */
using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DailyChallenges;

/// <summary>One cell of a month: a number, with a ring while the deal is being played, or a star once it is solved.</summary>
public sealed class DailyChallengeCalendarDayBehaviour : Component
{
    /// <summary>The diameter for which the cell is designed; <see cref="Fit"/> scales it.</summary>
    const float Diameter = 42;

    const float RingDiameter = 38, SelectedRingDiameter = 35, RingThickness = 2.5f, HiddenBehindStar = 12;

    static readonly Vector2 WinAnimationDaySize = new(48), WinAnimationDaySelectSize = new(50);

    readonly DailyChallengeController module;
    readonly Group group;
    readonly Button button;
    readonly SceneObject clickArea, disc, completedBack;
    readonly Panel selection;
    readonly Ring track, ring;
    readonly Image star, winStar;
    readonly Caption number;
    /// <summary>
    /// The latest fade of the highlight, kept so that the next update can stop it.
    /// </summary>
    Motion? fade;
    bool isSelected;

    DailyChallengeCalendarDayBehaviour(SceneObject cell, DailyChallengeController module, Action<DailyChallengeCalendarDayBehaviour> clicked)
    {
        this.module = module;
        group = cell.Add(new Group());
        clickArea = cell.AddChild("ClickArea").Fill();
        // The discs, rings and number refuse clicks, so this area, which Fit widens, can decide
        // where the cell responds.
        clickArea.Add(new EmptyGraphic());
        disc = cell.AddSquare("Disc", Diameter);
        var hover = AddDisc("Hover", Diameter).Themed(UiElementsThemeColorKey.button_empty_color);
        // At 12 it lies hidden behind the star of 42; ShowWinAnimation lets it grow to 48 and
        // shrink again.
        completedBack = AddDisc("CompletedBack", HiddenBehindStar).Object;
        completedBack.Get<Panel>()!.Color = Felt.PaleGold;
        selection = AddDisc("Selection", Diameter);
        // The theme sets the colour without the alpha, because UpdateState uses the alpha to show
        // or hide the highlight.
        selection.Object.Add(new ThemedColorCommon(DailyThemeColorKey.calendar_day_selected) { UseAlpha = false });
        track = disc.AddSquare("Track", RingDiameter).Add(new Ring { Thickness = RingThickness, TakesClicks = false });
        // As a child that fills the track, it follows the track's size and disappears with it.
        ring = track.Object.AddChild("Progress").Fill().Add(new Ring { Thickness = RingThickness, TakesClicks = false });
        star = disc.AddSquare("Star", Diameter).AddStar().Themed(DailyThemeColorKey.day_progress_unlocked);
        // Lies over the star and is lit only by the win animation. Being the star's child, it is
        // unseen on a cell that shows no star.
        winStar = star.Object.AddChild("WinStar").Fill().AddStar();
        winStar.Color = DailyChallengeConstants.WhiteClear;
        number = disc.AddChild("Number").Fill().Add(new Caption { Wraps = false, TakesClicks = false }).Centred();
        button = cell.Add(new Button { Target = hover, Colors = Buttons.OnlyUnderPointer }).Does(() => clicked(this));

        Panel AddDisc(string name, float diameter) => disc.AddSquare(name, diameter).Add(new Panel(Color.White, Diameter) { TakesClicks = false });
    }

    public DailyChallengeCalendarDayData Data { get; private set; } = DailyChallengeCalendarDayData.Empty;

    /// <summary>Where the star is, or will be.</summary>
    public SceneObject Star => star.Object;

    internal static DailyChallengeCalendarDayBehaviour Build(SceneObject cell, DailyChallengeController module, Action<DailyChallengeCalendarDayBehaviour> clicked) =>
        cell.Add(new DailyChallengeCalendarDayBehaviour(cell, module, clicked));

    public void SetData(DailyChallengeCalendarDayData data, bool selected)
    {
        Data = data;
        isSelected = selected;
        Object.Name = data.State == DailyChallengeDayState.Day ? $"Day {data.Date.Day}" : "Empty";
        ring.Amount = Math.Min(data.Progress, DailyChallengeConstants.ProgressBarMaxProgressValue);
        number.Text = module.Texts.GetDayNumber(data.Date);
        // No fade here: it would start from the highlight of the day that the cell held before.
        UpdateState(needSelectAnimation: false);
    }

    /// <summary>Fades the highlight in or out.</summary>
    public void SetSelected(bool selected)
    {
        isSelected = selected;
        UpdateState(needSelectAnimation: true);
    }

    /// <summary>Lets the cell swell and shine once, as its part of the wave that runs over a complete month.</summary>
    public void ShowWinAnimation(double duration)
    {
        // A second pulse begun halfway would take the swollen sizes as the ones to return to.
        if (Stage.Motions.IsMoving(winStar)) return;
        Motion[] pulse =
        [
            completedBack.SizeTo(WinAnimationDaySize, duration / 2),
            selection.Object.SizeTo(WinAnimationDaySelectSize, duration / 2),
            winStar.FadeTo(1, duration / 2),
        ];
        // Out and back take half the time each, so a duration of 0.6 gives 0.3 both ways, and the
        // cell ends as it began.
        foreach (var motion in pulse) motion.Ease(Ease.InOutCubic).Repeat(2, Repeat.ThereAndBack);
    }

    /// <summary>Draws the cell at a diameter, and lets it take the clicks in half the gap on either side.</summary>
    internal void Fit(float diameter, float gap)
    {
        // Scales all layers together: a diameter of 63 gives 1.5. The click area is not part of
        // the disc, so it keeps its own measure.
        disc.Scale = new(diameter / Diameter);
        // Negative margins reach outwards. With a gap of 10 each side gains 5, so the areas of
        // neighbours meet without overlapping.
        clickArea.Fill(-gap / 2, 0, -gap / 2, 0);
    }

    void UpdateState(bool needSelectAnimation)
    {
        var colors = module.Calendar.ColorConfig;
        var isOpen = Data.IsUnlocked;
        var isHighlighted = isOpen && isSelected;
        // A day solved just now keeps its number and goes without a star until
        // IgnoreProgressForAnimation is cleared, so that the star can arrive by animation.
        var showsStar = isOpen && Data.IsDone && !Data.IgnoreProgressForAnimation;
        var isBegun = isOpen && Data.Progress is > 0 and < 1;

        // An empty cell becomes transparent while its object stays active.
        group.Alpha = Data.State == DailyChallengeDayState.Day ? 1 : 0;
        button.Usable = isOpen;
        star.Object.Active = completedBack.Active = showsStar;
        star.Object.Scale = new(isHighlighted ? 0.8f : 1);
        number.Object.Active = !showsStar;
        number.In(isOpen ? ProjectFontStyle.CalloutBold : ProjectFontStyle.CalloutDefault);
        number.Color = isHighlighted ? colors.ColorDaySelected : isOpen ? colors.ColorDayUnlocked : colors.ColorDayLocked;
        // A begun day keeps its track even when highlighted, because the progress ring is the
        // track's child. An open day without progress shows the bare track only while it is not
        // highlighted.
        track.Object.Active = isBegun || isOpen && !showsStar && !isHighlighted;
        track.Object.Size = new(isHighlighted ? SelectedRingDiameter : RingDiameter);
        track.Color = isHighlighted ? colors.ColorProgressBarBackSelected : colors.ColorProgressBarBackDefault;
        ring.Object.Active = isBegun;
        ring.Color = isHighlighted ? colors.ColorProgressBarSelected : colors.ColorProgressBarDefault;

        // Needed in both cases below: a fade still under way would go on changing the alpha that
        // is set next.
        fade?.Kill();
        if (needSelectAnimation) fade = selection.FadeTo(isHighlighted ? 1 : 0, DailyChallengeConstants.DaySelectedDayFadeDuration);
        else selection.Color = selection.Color.Alpha(isHighlighted ? 1 : 0);
    }
}
