using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>Tells the player how many games are left until they are placed in a group.</summary>
public sealed class TournamentsCalibrationScreenController : TournamentsScreenController<TournamentsCalibrationScreenView>
{
    readonly ILocalizationController texts = TournamentsContext.Require<ILocalizationController>();

    public override string ScreenId => "tournaments_calibration";

    protected override TournamentsAnalytics.PopupType AnalyticsType => TournamentsAnalytics.PopupType.tr_calibration;

    protected override void ShowTournament(TournamentEvent tournament)
    {
        ThemeManager.GetColorStatic(TournamentsThemeColorsKey.tn_title, out var highlight);
        ThemeManager.GetColorStatic(TournamentsThemeColorsKey.tn_description, out var plain);
        View.Description.Text = CalibrationText.Highlighted(texts, tournament.CalibrationGamesLeft, highlight, plain.A);
    }

    protected override void UpdateTournament(TournamentUISettings settings)
    {
        // The last calibration game may be confirmed while this screen is open, and "0 more games" would be wrong.
        if (!settings.Tournament.IsCalibrated) ShowTournament(settings.Tournament);
        else if (settings.Tournament.HasScreen) Controller.OpenTournamentScreen(ScreenId);
    }

    protected override void OnLanguageChanged(string languageCode)
    {
        if (Settings != null) ShowTournament(Settings.Tournament);
    }
}
