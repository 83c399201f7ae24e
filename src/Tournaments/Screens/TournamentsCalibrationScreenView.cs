/*
 * Lays out the calibration screen by stacking a picture, a title and a description in one column
 * on the tournament page's sheet, which takes its height from them.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>The tournament's page with a picture and a few words about the calibration on its sheet.</summary>
public sealed class TournamentsCalibrationScreenView : TournamentsScreenView
{
    public required Caption Description { get; init; }

    public static TournamentsCalibrationScreenView Build(SceneObject window)
    {
        var page = TournamentPage.Build(window);
        page.Sheet.Add(new Fit { Height = FitTo.Preferred });
        var content = page.Sheet.AddChild("Content");
        content.Add(new Column { StretchesWidth = true, Spacing = 12, Padding = new(24, 32, 24, 28) });
        content.AddIllustration(TournamentsPictures.Podium);
        content.AddText("tournaments_calibration_title", ProjectFontStyle.Title2Bold, TournamentsThemeColorsKey.tn_title).Centred();
        // The caption gets no text key, because its words depend on how many games are left; the
        // view exposes it as Description so that they can be written later.
        var description = content.AddText(null, color: TournamentsThemeColorsKey.tn_description).Centred();
        return window.Add(new TournamentsCalibrationScreenView { Page = page, Description = description });
    }
}
