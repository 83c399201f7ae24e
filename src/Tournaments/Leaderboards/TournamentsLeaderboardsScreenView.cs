using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>The tournament's page with the time left, a tab for each leaderboard, and the list of the one that is chosen.</summary>
public sealed class TournamentsLeaderboardsScreenView : TournamentsScreenView
{
    TournamentEvent? tournament;
    int tabCount;

    /// <summary>Whether an update came while the list was moving.</summary>
    bool isUpdateDue;

    /// <summary>Raised when the player has chosen another tab.</summary>
    public event Action? TabClicked;

    public required TournamentCountdown Timer { get; init; }
    public required SegmentedControls Tabs { get; init; }
    public required LeaderboardList List { get; init; }

    /// <summary>The index of the leaderboard in the list.</summary>
    public int ShownTab { get; private set; }

    public static TournamentsLeaderboardsScreenView Build(SceneObject window)
    {
        var page = TournamentPage.Build(window);
        var time = page.Heading.AddText(null, color: TournamentsThemeColorsKey.tn_callout).Centred();
        var content = page.Sheet.AddChild("Content");
        content.Add(new Column { StretchesWidth = true, Padding = new(12, 0, 12, 12), Spacing = 8 });
        return window.Add(new TournamentsLeaderboardsScreenView
        {
            Page = page,
            Timer = time.Object.Add(new TournamentCountdown("tournaments_ends_in")),
            Tabs = content.AddSegments(),
            List = LeaderboardList.Build(content.AddChild("List")),
        });
    }

    public override void Init()
    {
        base.Init();
        List.Settled += () =>
        {
            if (isUpdateDue) UpdateLeaderboards();
        };
    }

    /// <summary>Shows the first leaderboard of a tournament.</summary>
    public void ConfigureView(TournamentEvent shown, FormatterUtils formatter)
    {
        tournament = shown;
        shown.VisitedLeaderboards = true;
        Timer.StartTimer(shown, formatter);
        ShowFirstTab(shown);
    }

    /// <summary>Takes up new leaderboards, as soon as the list is at rest.</summary>
    public void UpdateLeaderboards()
    {
        isUpdateDue = List.IsAnimating;
        if (isUpdateDue || tournament == null) return;
        if (tabCount != tournament.Leaderboards.Count)
        {
            ShowFirstTab(tournament);
            return;
        }
        List.Update(tournament.Leaderboards[ShownTab]);
        RecordVisit(tournament);
    }

    /// <summary>Writes the tabs in the present language.</summary>
    public void LabelTabs()
    {
        if (tournament == null || ModuleTexts.Of(Object) is not { } texts) return;
        Tabs.Init(new([.. tournament.Leaderboards.Select((board, index) => (Label(board, index), BadgeOf(tournament, index)))], OnTabClicked));
        Tabs.SelectControl(Math.Min(ShownTab, tournament.Leaderboards.Count - 1), animated: false);

        // The texts name only two leaderboards. Further ones go by the server's title, which must not open a mark.
        string Label(Leaderboard board, int index) => index < 2 ? texts.GetText($"tournaments_leaderboards_tab_{index}") : board.Title.Replace('<', '‹');
    }

    protected override void HideLogic(Action? onComplete)
    {
        tournament = null;
        Timer.StopTimer();
        base.HideLogic(onComplete);
    }

    static int BadgeOf(TournamentEvent shown, int tab) => shown.LeaderboardProgressDiffers(tab) ? 1 : 0;

    void ShowFirstTab(TournamentEvent shown)
    {
        tabCount = shown.Leaderboards.Count;
        Tabs.SetControlsPanelState(tabCount > 1);
        LabelTabs();
        ShowTab(shown, 0, animated: false);
    }

    void OnTabClicked(int index)
    {
        if (List.IsAnimating || index == ShownTab || tournament == null) return;
        ShowTab(tournament, index, animated: true);
        TabClicked?.Invoke();
    }

    void ShowTab(TournamentEvent shown, int index, bool animated)
    {
        isUpdateDue = false;
        ShownTab = index;
        Tabs.SelectControl(index, animated);
        List.Show(shown.Leaderboards[index], shown.GetSeenRank(index));
        RecordVisit(shown);
    }

    /// <summary>Notes the shown rank as seen, and puts a badge on each other tab whose rank has changed.</summary>
    void RecordVisit(TournamentEvent shown)
    {
        shown.OnLeaderboardVisited(ShownTab);
        for (var tab = 0; tab < tabCount; tab++) Tabs.SetControlsItemCount(tab, BadgeOf(shown, tab));
    }
}
