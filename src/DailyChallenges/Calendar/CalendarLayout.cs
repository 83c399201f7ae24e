using System.Numerics;
using Corvane.Stages;

namespace Corvane.DailyChallenges;

/// <summary>Where the parts of the calendar lie on its card, measured from the card's lower left corner.</summary>
/// <param name="CupPanel">The blue part: beside the days on a wide card, above them on a tall one.</param>
/// <param name="DaysPanel">The white part, which holds title and grid.</param>
/// <param name="Cup">The cup, a square.</param>
/// <param name="Progress">How many days are solved.</param>
/// <param name="Title">The month, with an arrow at each end.</param>
/// <param name="Weekdays">The letters above the columns.</param>
/// <param name="Grid">The days.</param>
/// <param name="Play">The button.</param>
sealed record CalendarLayout(Box CupPanel, Box DaysPanel, Box Cup, Box Progress, Box Title, Box Weekdays, Box Grid, Box Play)
{
    const float ButtonHeight = 52, TitleHeight = 44, ProgressHeight = 40;

    /// <summary>Returns the size of the card in the room above the tabs.</summary>
    public static Vector2 GetCardSize(Vector2 room)
    {
        var margin = room.Y < 640 ? 10 : 16;
        var largest = room.X > room.Y ? new Vector2(980, 600) : new Vector2(560, 860);
        return Vector2.Round(Vector2.Min(largest, room - new Vector2(2 * margin)));
    }

    public static CalendarLayout For(Vector2 card)
    {
        var isWide = card.X > card.Y;
        var split = MathF.Round(isWide ? card.X * 0.41f : card.Y * (card.Y < 640 ? 0.73f : 0.66f));
        var cupPanel = isWide ? new Box(Vector2.Zero, new(split, card.Y)) : new Box(new(0, split), card);
        var daysPanel = isWide ? new Box(new(split, 0), card) : new Box(Vector2.Zero, new(card.X, split));

        // The gaps grow with the card, from a phone's to a desktop's.
        var air = Math.Clamp((daysPanel.Height - 380) / 220, 0, 1);
        var days = Inset(daysPanel, float.Lerp(10, 36, air), float.Lerp(6, 30, air));
        var cup = Inset(cupPanel, 16, 8);
        var title = CutTop(ref days, TitleHeight);
        var weekdays = CutTop(ref days, float.Lerp(20, 44, air));
        // A phone on its side has no room for the button below the days.
        var play = daysPanel.Height < 380 ? CutBottom(ref cup, ButtonHeight + 16) : CutBottom(ref days, ButtonHeight + 16);
        CutBottom(ref days, 12 * air);

        var side = Math.Min(Math.Min(cup.Width * 0.76f, 280), (cup.Height - ProgressHeight - 8) * 0.94f);
        var prize = Box.At(cup.Center + new Vector2(0, 4), new(cup.Width, side + ProgressHeight + 12 * air));
        var progress = CutBottom(ref prize, ProgressHeight);
        return new(
            cupPanel,
            daysPanel,
            Box.At(CutTop(ref prize, side).Center, new(side)),
            progress,
            title,
            weekdays,
            days,
            Box.At(play.Center, new(Math.Min(play.Width - 8, 308), ButtonHeight)));
    }

    static Box Inset(Box box, float across, float along) => new(box.Min + new Vector2(across, along), box.Max - new Vector2(across, along));

    static Box CutTop(ref Box box, float height)
    {
        var cut = box with { Min = box.Min with { Y = box.Max.Y - height } };
        box = box with { Max = box.Max with { Y = cut.Min.Y } };
        return cut;
    }

    static Box CutBottom(ref Box box, float height)
    {
        var cut = box with { Max = box.Max with { Y = box.Min.Y + height } };
        box = box with { Min = box.Min with { Y = cut.Max.Y } };
        return cut;
    }
}
