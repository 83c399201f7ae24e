/*
 * Builds a dialog with a podium picture, a title, a text and one button, and goes back through the
 * window manager when it is dismissed.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>Tells the player that the calibration is over, and that games count from now on.</summary>
public sealed class TournamentsCalibrationFinishedPopUpVc : AbstractWindowViewController
{
    public override string ScreenId => "tournaments_calibration_finished_pop_up";

    public static TournamentsCalibrationFinishedPopUpVc Build(SceneObject window)
    {
        var popup = window.Add(new TournamentsCalibrationFinishedPopUpVc());
        var sheet = window.AddDialog();
        sheet.AddIllustrated(TournamentsPictures.Podium, "tournaments_calibration_finished_title", "tournaments_calibration_finished_text");
        sheet.AddFilledButton("tournaments_ok", window.Click(popup.Leave));
        return popup;
    }

    /// <summary>
    /// Escape takes the same way out as the button, so a change to Leave covers both.
    /// </summary>
    protected override void OnSubscribe() => Manager.OnEscape = Object.Click(Leave);

    void Leave() => Manager.Back();
}
