/*
 * Shows one caption, which says how many calibration games are left or, while the server's
 * confirmation of the last game is awaited, that there is no connection, with an offline sign
 * beside it.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>The widget's content during the calibration.</summary>
public sealed class WidgetCalibrationState : Component
{
    public required Caption Text { get; init; }
    public required SceneObject NoInternet { get; init; }

    public static WidgetCalibrationState Build(SceneObject part)
    {
        part.Add(new Row { Align = new(0, 0.5f), Spacing = 12, Padding = new(Bottom: 6) });
        var text = part.AddFeltText(null, ProjectFontStyle.SubheadlineDefault, Felt.MutedText).Leading();
        return part.Add(new WidgetCalibrationState { Text = text, NoInternet = part.AddOfflineSign() });
    }

    public void UpdateState(TournamentEvent tournament)
    {
        NoInternet.Active = tournament.WaitingForUpdate;
        // Without texts the caption keeps what it said, but the sign has already been set.
        if (ModuleTexts.Of(Object) is not { } texts) return;
        Text.Text = tournament.WaitingForUpdate
            ? texts.GetText("tournaments_widget_calibration_no_internet")
            : CalibrationText.Plain(texts, tournament.CalibrationGamesLeft);
    }
}
