/*
 * Shows a dialog with a greyed medal, a text and one button. The button and Escape both run
 * Confirm, so either way out is reported alike. Open has to run before Confirm, because it stores
 * the name that the closing report carries.
 */
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Tournaments.TournamentsAnalytics;

namespace Corvane.Tournaments;

/// <summary>Tells a player who has won nothing that the tournament is over.</summary>
public sealed class TournamentsNextTimePopUpVc(TournamentsController controller) : AbstractWindowViewController, IOpen<TournamentUISettings>
{
    /// <summary>
    /// Null until Open has run; kept because Confirm receives no data of its own.
    /// </summary>
    string? tournamentName;

    public override string ScreenId => "tournaments_tournament_next_time_pop_up";

    public static TournamentsNextTimePopUpVc Build(SceneObject window, TournamentsController controller)
    {
        var popup = window.Add(new TournamentsNextTimePopUpVc(controller));
        var sheet = window.AddDialog();
        sheet.AddIllustrated("pictures/medals/silver", "tournaments_next_time_title", "tournaments_next_time_text").Grey = true;
        sheet.AddFilledButton("tournaments_ok", window.Click(popup.Confirm));
        return popup;
    }

    public void Open(TournamentUISettings data)
    {
        tournamentName = data.Tournament.Name;
        TournamentScreen(tournamentName, PopupType.tr_event_next_time, data.Placement);
    }

    protected override void OnSubscribe() => Manager.OnEscape = Object.Click(Confirm);

    void Confirm()
    {
        // Leaves the popup first, so the controller hears of the closing only after Back has
        // returned.
        Manager.Back();
        controller.FinishPopUpClosed(tournamentName, PopupType.tr_event_next_time, CloseAction.ok);
    }
}
