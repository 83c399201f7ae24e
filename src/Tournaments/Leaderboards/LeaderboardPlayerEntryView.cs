using System.Text;
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Tournaments.TournamentsThemeColorsKey;

namespace Corvane.Tournaments;

/// <summary>One row of a leaderboard: rank, name and score. A name that is too long ends in an ellipsis.</summary>
public sealed class LeaderboardPlayerEntryView : Component
{
    public const float Height = 48;

    const int HighlightedEntriesCount = 3;
    const float BadgeSize = 28;

    /// <summary>More letters than any row has room for.</summary>
    const int LongestName = 200;

    /// <summary>The badges of the first ranks: gold, silver and bronze.</summary>
    static readonly Color[] Badges = [Felt.Gold, "#CBD3DA", "#DDA070"];

    bool isPlayer;

    public required Panel Badge { get; init; }
    public required Caption Rank { get; init; }
    public required Caption Username { get; init; }

    /// <summary>Follows the player's own name, however that is cut.</summary>
    public required Caption You { get; init; }

    public required Caption Score { get; init; }
    public required SceneObject Highlighter { get; init; }
    public required SceneObject Divider { get; init; }

    /// <summary>Builds a row; a special icon stands before the score, and takes its room from the name.</summary>
    public static LeaderboardPlayerEntryView Build(SceneObject row, string? specialIcon = null)
    {
        row.Fill(left: 8, right: 8).Inset(Edge.Top, 0, Height);
        var highlighter = row.AddChild("Highlighter").Fill(0, 2, 0, 2);
        highlighter.Add(new Panel(Color.White, 14) { TakesClicks = false }).Themed(tn_player_selector);
        var divider = row.AddChild("Divider").Fill(left: 16, right: 16);
        divider.Inset(Edge.Bottom, 0, 1);
        divider.Add(new Panel { TakesClicks = false }).Themed(tn_player_divider);

        var line = row.AddChild("Line").Fill();
        line.Add(new Row { Align = new(0, 0.5f), Spacing = 14, Padding = new(14, 0, 16, 0) });
        var badge = line.AddChild("Badge").Add(new Panel(Color.Clear, BadgeSize / 2) { TakesClicks = false });
        badge.Object.Add(new SizeHint { MinWidth = BadgeSize, MinHeight = BadgeSize });
        var rank = AddCaption(badge.Object, "Rank").Centred();
        rank.Object.Fill();

        var who = line.AddChild("Who");
        who.Add(new Row { Align = new(0, 0.5f), Spacing = 5 });
        who.Add(new SizeHint { MinWidth = 0, PreferredWidth = 0, FlexibleWidth = 1 });
        var name = AddCaption(who, "Name");
        name.HasMarks = false;
        name.Overflow = Overflow.Ellipsis;
        var you = AddCaption(who, "You").Says("tournaments_leaderboards_you_pointer");
        you.Object.Add(new Unshrinking());
        if (specialIcon != null) line.AddIcon(specialIcon, 20, tn_player);

        return row.Add(new LeaderboardPlayerEntryView
        {
            Badge = badge,
            Rank = rank,
            Username = name,
            You = you,
            Score = AddCaption(line, "Score"),
            Highlighter = highlighter,
            Divider = divider,
        });
    }

    public void ConfigureEntryView(LeaderboardUserResponseData user)
    {
        isPlayer = user.p;
        Username.Text = string.Concat((user.u ?? "").EnumerateRunes().Take(LongestName).Select(letter => BreaksLine(letter) ? " " : letter.ToString()));
        Score.Text = Object.Number(user.v);
        You.Object.Active = isPlayer;
        Highlighter.Active = isPlayer;
    }

    /// <summary>Shows a rank, counted from 0, with the fonts and colours that go with it.</summary>
    public void SetRank(int index)
    {
        var isRanked = index < Badges.Length;
        var isHighlighted = index < HighlightedEntriesCount || isPlayer;
        Badge.Color = isRanked ? Badges[index] : Color.Clear;
        Rank.Text = Object.Number(index + 1);
        ThemeManager.GetColorStatic(isHighlighted ? tn_player_highlighted : tn_player, out var color);
        foreach (var caption in (Caption[])[Rank, Username, You, Score])
            caption.In(isHighlighted ? ProjectFontStyle.SubheadlineBold : ProjectFontStyle.SubheadlineDefault).Color = color;
    }

    static Caption AddCaption(SceneObject parent, string name) => parent.AddChild(name).Add(new Caption { Wraps = false, TakesClicks = false });

    static bool BreaksLine(Rune letter) => Rune.IsControl(letter) || letter.Value is 0x2028 or 0x2029;

    /// <summary>Keeps its object's caption at its full width when a row runs out of room.</summary>
    sealed class Unshrinking : Component, IWishesSize
    {
        public Wish GetWish(Axis axis) => axis == Axis.Horizontal && Get<Caption>() is { } caption ? new(caption.PreferredWidth, -1) : Wish.None;
    }
}
