/*
 * Build lays out the banner under a given object and returns a component that keeps the parts
 * which change later. It leaves the description without text and chooses neither of the two pills,
 * so a caller also has to use Describe for the words and the badge, and EnableActiveState for the
 * pill. Those two methods don't call each other, and each overwrites what its previous call has
 * set.
 */
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Tournaments.TournamentsThemeColorsKey;

namespace Corvane.Tournaments;

/// <summary>The banner of one tournament: a countdown while it runs, and an invitation to its result afterwards.</summary>
public sealed class TournamentsBannerView : Component
{
    /// <summary>
    /// Shared by the background panel and the picture's mask, so that the emblem is cut along the
    /// same rounding as the banner.
    /// </summary>
    const float Corner = 20;

    public required Button Button { get; init; }
    public required Caption Description { get; init; }
    public required TournamentCountdown Timer { get; init; }

    /// <summary>Says that the player's rank has changed.</summary>
    public required SceneObject Badge { get; init; }

    public required SceneObject ActiveState { get; init; }
    public required SceneObject FinishedState { get; init; }

    /// <summary>The id of the tournament that it was made for.</summary>
    public string? EventId { get; set; }

    public static TournamentsBannerView Build(SceneObject banner)
    {
        banner.Fill().Add(new Panel(Color.White, Corner));
        banner.Add(new ThemedGradient(tn_header_color, tn_window_bg, angle: 60));

        var picture = banner.AddChild("Picture").Fill();
        picture.Add(new Mask { Corner = Corner });
        var emblem = picture.AddEmblem().Fill(bottom: 12, top: 12);
        emblem.Inset(Edge.Right, 8, 108);

        var words = banner.AddBannerWords(104);
        OnOneLine(words.AddFeltText("tournaments_title", ProjectFontStyle.Title3Bold));
        var description = OnOneLine(words.AddText(null, ProjectFontStyle.SubheadlineDefault, tn_callout));
        words.AddChild("Space").Add(new SizeHint { FlexibleHeight = 1 });

        var active = words.AddBannerPill("Active", sides: 14).Themed(tn_popup_bg).Object;
        active.AddIcon("clock", 16, tn_main).Object.Add(new LocalizedRectTransform());
        // The countdown sits on the caption's own object inside the active pill, so it is hidden
        // together with that pill.
        var timer = OnOneLine(active.AddText(null, ProjectFontStyle.SubheadlineBold, tn_main)).Object.Add(new TournamentCountdown());
        var finished = words.AddBannerPill("Finished", sides: 14).Themed(tn_popup_bg).Object;
        OnOneLine(finished.AddText("tournaments_banner_results", ProjectFontStyle.SubheadlineBold, tn_main));

        var badge = banner.AddChild("Badge");
        badge.Inset(Edge.Right, 12, 14);
        badge.Inset(Edge.Top, 12, 14);
        // The corner of 7 is half the side of 14, which makes the badge a circle. It takes no
        // clicks, so that it doesn't block the button of the banner beneath it.
        badge.Add(new Panel(Color.White, 7) { Border = Color.White, BorderWidth = 2, TakesClicks = false }).Themed(CommonThemeColor.LumoRed);

        return banner.Add(new TournamentsBannerView
        {
            Button = banner.Add(new Button()),
            Description = description,
            Timer = timer,
            Badge = badge,
            ActiveState = active,
            FinishedState = finished,
        });
    }

    /// <summary>Shows the badge, and the player's score once they have seen the leaderboards; before that, an invitation while it runs.</summary>
    public void Describe(TournamentEvent tournament)
    {
        Badge.Active = tournament.NeedShowBannerBadge;
        // The score is tested first, so it stays after the finish: a calibrated player who has
        // seen the leaderboards gets it in any state. One who is calibrated but hasn't seen them
        // gets the invitation, or the next-time title once the state is Finished.
        if (tournament is { IsCalibrated: true, VisitedLeaderboards: true }) Description.Says("tournaments_banner_score", tournament.TotalScore);
        else if (tournament.RealtimeState == TournamentState.Finished) Description.Says("tournaments_next_time_title");
        else Description.Says("tournaments_banner_partcipate");
    }

    /// <summary>
    /// Sets both pills together, so that exactly one of them is active after a call.
    /// </summary>
    public void EnableActiveState(bool active)
    {
        ActiveState.Active = active;
        FinishedState.Active = !active;
    }

    /// <summary>
    /// Returns the caption that it was given, so that a call can enclose the creation of a caption.
    /// </summary>
    static Caption OnOneLine(Caption caption)
    {
        caption.Wraps = false;
        caption.LeastSize = 11;
        return caption;
    }
}
