/*
 * Builds the tournament panel in a results column and keeps it up to date while it is shown. The
 * window drives it through the widget calls: Show decides whether the panel appears at all, and
 * UpdateTournamentStats fills either the calibration part or the places part. Two things outlast
 * such a call, a subscription to the controller's TournamentUpdated and a delayed routine that
 * takes "See all" away. StopListening ends both, and it runs before each refill, on Hide and on
 * destruction.
 */
using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>
/// The tournament's panel on the results of a deal: the calibration games that are left, or the player's places.
/// Its texts are the game's, not the bundle's.
/// </summary>
public sealed class TournamentsWidgetController(TournamentsController controller, Action leavesForTournament) : AbstractWidgetController
{
    /// <summary>
    /// Started by the last UpdateTournamentStats. It runs on the controller, not on this widget, so
    /// it has to be stopped from here.
    /// </summary>
    Routine? hidingSeeAll;

    public override event Action? OnShow;

    public override event Action? OnHide;

    public required Group Fade { get; init; }
    public required Caption Title { get; init; }
    public required Button SeeAll { get; init; }
    public required WidgetCalibrationState CalibrationState { get; init; }
    public required WidgetActiveState ActiveState { get; init; }

    public override Group Group => Fade;

    public override SceneObject ContentParent => Object;

    /// <summary>Adds the widget to a column; it is as high as what it shows.</summary>
    /// <param name="column">A column on a dark ground.</param>
    /// <param name="controller">The module.</param>
    /// <param name="leavesForTournament">Called when "See all" takes the player away from the results.</param>
    public static TournamentsWidgetController AddTo(SceneObject column, TournamentsController controller, Action leavesForTournament)
    {
        var panel = column.AddFeltPanel();
        panel.Get<Panel>()!.Shaded();
        panel.Name = "Tournament";
        panel.Get<Column>()?.Padding = new(24, 12, 24, 4);

        var header = panel.AddChild("Header");
        header.Add(new Row { Align = new(0, 0.5f), Spacing = 8 });
        header.AddIcon("leaderboard", 20, CommonThemeColor.Label4);
        // Has no key yet, because the title depends on the number of leaderboards;
        // UpdateTournamentStats sets it.
        var title = header.AddFeltText(null, ProjectFontStyle.HeadlineBold).Leading();

        var seeAll = header.AddChild("See all");
        seeAll.Add(new EmptyGraphic());
        seeAll.Add(new Row { Align = new(1, 0.5f), Padding = new(8, 0, -6, 0) });
        seeAll.Add(new SizeHint { MinHeight = 44 });
        var words = seeAll.AddFeltText("tournaments_widget_see_all", ProjectFontStyle.SubheadlineBold);
        var chevron = seeAll.AddIcon("chevron-right", 20, CommonThemeColor.Label4);
        header.Add(new SizeHint { MinHeight = 44 });

        return panel.Add(new TournamentsWidgetController(controller, leavesForTournament)
        {
            Fade = panel.Add(new Group()),
            Title = title,
            SeeAll = seeAll.Add(new Button { Target = seeAll.Add(new MultiGraphicsButton { Graphics = [words, chevron] }) }),
            CalibrationState = WidgetCalibrationState.Build(panel.AddChild("Calibration")),
            ActiveState = WidgetActiveState.Build(panel.AddChild("Places")),
        });
    }

    public override void Init() => UpdateTournamentStats();

    public override void Subscribe() => SeeAll.Clicked += OnSeeAll;

    public override void Unsubscribe() => SeeAll.Clicked -= OnSeeAll;

    public override void Show()
    {
        // A silent tournament, or one that is no longer active, takes the whole panel away; the
        // window then hears OnHide instead of OnShow.
        Object.Active = controller.HasActiveAndVisibleTournament;
        if (!Object.Active)
        {
            OnHide?.Invoke();
            return;
        }
        UpdateTournamentStats();
        OnShow?.Invoke();
    }

    public override void Hide()
    {
        StopListening();
        OnHide?.Invoke();
    }

    /// <summary>
    /// The controller's event would otherwise go on calling a widget that is gone.
    /// </summary>
    protected override void OnDestroyed() => StopListening();

    /// <summary>
    /// Also the handler of TournamentUpdated. Since it unsubscribes first, repeated calls never
    /// leave more than one subscription.
    /// </summary>
    void UpdateTournamentStats()
    {
        StopListening();
        var tournament = controller.CurrentTournament;
        // Without a tournament the pattern fails, so the button is hidden before the method
        // returns.
        SeeAll.Object.Active = tournament is { RealtimeState: TournamentState.Active };
        if (tournament == null) return;

        Title.Says(tournament.Leaderboards.Count > 1 ? TournamentsConstants.MultipleLeaderboardTitleKey : TournamentsConstants.SingleLeaderboardTitleKey);
        ActiveState.Object.Active = tournament.IsCalibrated;
        CalibrationState.Object.Active = !tournament.IsCalibrated;
        if (tournament.IsCalibrated) ActiveState.UpdateState(tournament);
        else CalibrationState.UpdateState(tournament);

        // Only the update that confirms the game is shown: a later one would take its change of rank away.
        if (tournament.WaitingForUpdate) controller.TournamentUpdated += UpdateTournamentStats;
        // Hides only the button, one second after the end: with 90 seconds left it goes after 91.
        // The places stay readable.
        if (SeeAll.Object.Active) hidingSeeAll = controller.InvokeAction(() => SeeAll.Object.Active = false, tournament.SecondsLeft + 1f, isRealTime: true);
    }

    /// <summary>
    /// Can be called at any time: removing a handler that is not there does nothing, and a missing
    /// routine is skipped.
    /// </summary>
    void StopListening()
    {
        controller.TournamentUpdated -= UpdateTournamentStats;
        hidingSeeAll?.Stop();
    }

    void OnSeeAll()
    {
        controller.PlayClick();
        // The results are left only if the controller reports that the click was taken up.
        if (controller.OnWidgetClicked()) leavesForTournament();
    }
}
