using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>
/// The scrolling rows of one leaderboard, opened at the player's row. When the player's rank has changed,
/// that row is lifted and flies from its old place to the new one, while the list scrolls along.
/// </summary>
public sealed class LeaderboardList : Component
{
    const float RowHeight = LeaderboardPlayerEntryView.Height;
    const float LiftedScale = 1.02f;

    /// <summary>The room below the last row. It scrolls with the rows, so that they run out to the edge of the sheet.</summary>
    const float EndMargin = 12;

    // Seconds.
    const double ScrollTime = 1;
    const double LiftTime = 0.5;
    const double MakeRoomTime = 0.75;
    const double DisableShadowTime = 1;
    const double ShadowFadeTime = 0.25;

    static readonly Spray SparksOfARise = new()
    {
        Picture = "pictures/table/star",
        Duration = 0.1f,
        AtOnce = 36,
        Life = (0.6f, 1),
        Size = (8, 16),
        Spin = (-180, 180),
        Speed = (30, 140),
        Drag = 0.9f,
        Colors = [Felt.Gold, Felt.PaleGold],
    };

    readonly List<LeaderboardPlayerEntryView> rows = [];
    Leaderboard shown = new("", []);
    Pose pose = Pose.AtRest(0);
    Motion? moving;
    Motion? shadowFade;

    /// <summary>Raised when a scroll or a flight has ended.</summary>
    public event Action? Settled;

    public required ScrollView Scroll { get; init; }

    /// <summary>Makes the content as long as all rows.</summary>
    public required SizeHint Length { get; init; }

    /// <summary>Shades the list's edges while it scrolls.</summary>
    public required Group Shadows { get; init; }

    /// <summary>Celebrates a rise.</summary>
    public required Particles Sparks { get; init; }

    /// <summary>The rows, in the order of the leaderboard.</summary>
    public IReadOnlyList<LeaderboardPlayerEntryView> Rows => rows;

    /// <summary>Whether the list moves by itself; the player cannot scroll it meanwhile.</summary>
    public bool IsAnimating => moving != null;

    public static LeaderboardList Build(SceneObject list)
    {
        list.Add(new SizeHint { FlexibleHeight = 1 });
        // A lifted row is a little wider than the others, and must not be cut.
        var scroll = list.AddChild("Scroll").Fill(left: -8, right: -8).Add(new ScrollView { WheelStep = RowHeight });
        var length = scroll.Content.Add(new SizeHint());

        var shadows = list.AddChild("Shadows").Fill();
        AddShadow(shadows, Edge.Top);
        AddShadow(shadows, Edge.Bottom);
        var sparks = list.AddChild("Sparks").Add(new Particles(SparksOfARise) { TakesClicks = false });
        return list.Add(new LeaderboardList { Scroll = scroll, Length = length, Shadows = shadows.Add(new Group { Alpha = 0 }), Sparks = sparks });
    }

    /// <summary>Returns how far a list is scrolled to show a rank in its middle, as far as its ends allow.</summary>
    public static float CalculatedPosForRank(int rank, int rowCount, float viewHeight)
    {
        var half = (int)(viewHeight / RowHeight / 2);
        var end = Math.Max(0, rowCount * RowHeight - viewHeight);
        if (rank <= half) return 0;
        return half < rowCount - 1 - rank ? Math.Min(end, RowHeight * (rank - half)) : end;
    }

    /// <summary>Shows a leaderboard. The player's row flies in from the rank last seen; without one, the list scrolls to it.</summary>
    public void Show(Leaderboard board, int seenRank)
    {
        EndMotion();
        Scroll.Stop();
        var rank = board.PlayerRank;
        Fill(board, Pose.AtRest(rank));
        if (rank < 0 || seenRank == rank) ScrollAlong();
        else if (seenRank >= 0) Fly(Math.Min(seenRank, rows.Count - 1), board);
        else Play(board, pose with { ScrolledFrom = 0, Way = 0 }, new Sequence().Append(Travel()));
    }

    /// <summary>Takes a newer state of the leaderboard that is shown.</summary>
    public void Update(Leaderboard board)
    {
        if (shown.PlayerRank >= 0 && board.PlayerRank >= 0 && shown.PlayerRank != board.PlayerRank) Fly(shown.PlayerRank, board);
        else Fill(board, Pose.AtRest(board.PlayerRank));
    }

    protected override void OnCreated() => Scroll.Scrolled += ShowShadows;

    protected override void OnEnabled()
    {
        ThemeManager.OnThemeChanged += PlaceRows;
        Stage.Screen.Resized += EndMotion;
    }

    protected override void OnDisabled()
    {
        ThemeManager.OnThemeChanged -= PlaceRows;
        Stage.Screen.Resized -= EndMotion;
        EndMotion();
    }

    protected override void OnResized() => ScrollAlong();

    static void AddShadow(SceneObject shadows, Edge edge)
    {
        var shadow = shadows.AddChild(edge.ToString()).Fill();
        shadow.Inset(edge, 0, 10);
        var shade = Gradient.Linear(Color.Black.Alpha(0.08f), Color.Clear, edge == Edge.Top ? 0 : 180);
        shadow.Add(new Panel { Gradient = shade, TakesClicks = false });
    }

    /// <summary>Flies the player's row to its rank on a leaderboard, whose names and scores appear halfway.</summary>
    void Fly(int from, Leaderboard board)
    {
        var to = board.PlayerRank;
        var flight = new Sequence()
            .Append(Change(LiftTime, share => pose with { Lift = share }))
            .Append(Travel())
            .Join(Change(MakeRoomTime, share => pose with { Room = share }))
            .CallAt(LiftTime + ScrollTime / 2, () => Fill(board, pose))
            .Call(() => Take(pose with { ShownRank = to }))
            .Append(Change(LiftTime, share => pose with { Lift = 1 - share }));
        if (to < from) flight.Call(Celebrate);
        Play(board, new(from, to, ScrolledFrom: from, ShownRank: from, Way: 0, Room: 0), flight);
    }

    Motion Travel() => Change(ScrollTime, share => pose with { Way = share });

    Motion Change(double seconds, Func<float, Pose> change) => Moves.Count(0, 1, seconds, share => Take(change(share))).Ease(Ease.InOutCubic);

    /// <summary>Plays a motion from a pose. However it ends, the list is left at rest on the leaderboard.</summary>
    void Play(Leaderboard board, Pose start, Sequence motion)
    {
        Scroll.Stop();
        Scroll.Enabled = false;
        Take(start);
        moving = motion.RealTime().On(this).OnEnded(() =>
        {
            moving = null;
            if (IsGone) return;
            Fill(board, Pose.AtRest(board.PlayerRank));
            ScrollAlong();
            Scroll.Enabled = true;
            Settled?.Invoke();
        });
    }

    void EndMotion() => moving?.Kill();

    void Take(Pose next)
    {
        pose = next;
        PlaceRows();
        ScrollAlong();
    }

    void Fill(Leaderboard board, Pose next)
    {
        shown = board;
        pose = next;
        while (rows.Count < board.Rows.Count) Scroll.Content.AddChild("Row", row => rows.Add(LeaderboardPlayerEntryView.Build(row)));
        while (rows.Count > board.Rows.Count) rows.GetLastAndRemove()?.Object.DestroyNow();
        foreach (var (row, user) in rows.Zip(board.Rows)) row.ConfigureEntryView(user);
        rows.ElementAtOrDefault(board.PlayerRank)?.Object.MoveToFront();
        Length.PreferredHeight = rows.Count * RowHeight + EndMargin;
        PlaceRows();
    }

    void PlaceRows()
    {
        var player = shown.PlayerRank;
        foreach (var (index, row) in rows.Index())
        {
            var isPlayer = index == player;
            var rival = player >= 0 && index > player ? index - 1 : index;
            var place = isPlayer ? float.Lerp(pose.From, pose.To, pose.Way) : pose.PlaceOfRival(rival);
            row.Object.Y = -RowHeight * (place + 0.5f);
            row.Object.Scale = new(isPlayer ? float.Lerp(1, LiftedScale, pose.Lift) : 1);
            row.SetRank(isPlayer ? pose.ShownRank : index);

            var below = (int)MathF.Round(place) + 1;
            row.Divider.Active = !isPlayer && below < rows.Count && below != (pose.Room < 0.5f ? pose.From : pose.To);
        }
    }

    void ScrollAlong() => Scroll.Content.Y = float.Lerp(ScrollPlaceOf(pose.ScrolledFrom), ScrollPlaceOf(pose.To), pose.Way);

    float ScrollPlaceOf(int rank) => CalculatedPosForRank(rank, rows.Count, Object.Height - EndMargin);

    void Celebrate()
    {
        var row = rows[shown.PlayerRank].Object;
        Sparks.Object.Size = row.Size;
        Sparks.Object.WorldPosition = row.WorldPosition;
        Sparks.Play();
    }

    void ShowShadows()
    {
        shadowFade?.Kill();
        shadowFade = new Sequence()
            .Append(Shadows.FadeTo(1, ShadowFadeTime * (1 - Shadows.Alpha)))
            .Insert(DisableShadowTime, Shadows.FadeTo(0, ShadowFadeTime))
            .RealTime();
    }

    /// <summary>One moment of a flight. Ranks count from 0, and are -1 without a row of the player; shares run from 0 to 1.</summary>
    /// <param name="From">The rank that the player's row leaves.</param>
    /// <param name="To">The rank that it flies to.</param>
    /// <param name="ScrolledFrom">The rank that the list was scrolled to at first.</param>
    /// <param name="ShownRank">The number on the player's row.</param>
    /// <param name="Way">How far the row and the list have come.</param>
    /// <param name="Room">How far the other rows have made room.</param>
    /// <param name="Lift">How far the row is lifted.</param>
    readonly record struct Pose(int From, int To, int ScrolledFrom, int ShownRank, float Way = 1, float Room = 1, float Lift = 0)
    {
        public static Pose AtRest(int rank) => new(rank, rank, rank, rank);

        /// <summary>Returns the place in the list of the row that has this index among the rivals.</summary>
        public float PlaceOfRival(int rival) => rival + float.Lerp(IsBelow(rival, From), IsBelow(rival, To), Room);

        static int IsBelow(int rival, int player) => player >= 0 && rival >= player ? 1 : 0;
    }
}
