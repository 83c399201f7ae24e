/*
 * Pins the exact results of conversion, formatting, list, logging and box helpers by calling them
 * directly, without a running game. Ordinary input stands beside limits such as a missing key, an
 * empty list or a value out of range. The tests keep their data in locals and need no order.
 */
using System.Numerics;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Tests;

public class ValueTests
{
    [Fact]
    public void Dates_travel_as_numbers()
    {
        var date = new DateTime(2024, 3, 15, 12, 30, 45);
        // The 600 ms are cut off, not rounded up to second 46.
        Assert.Equal(date, date.AddMilliseconds(600).ToSecondsPrecision().FromSecondsPrecision());
        // Numbers that are no date, such as 20241315123045 with its month 13, give the fallback.
        Assert.All([0, 20241315123045, -1, long.MaxValue], id => Assert.Equal(date, id.FromSecondsPrecision(date)));
    }

    /// <summary>
    /// Halves go to the even second: 62.5 gives 62, but 63.5 gives 64. Minutes run past 59 without
    /// hours.
    /// </summary>
    [Theory]
    [InlineData(59, "00:59")]
    [InlineData(62.5f, "01:02")]
    [InlineData(63.5f, "01:04")]
    [InlineData(6000, "100:00")]
    public void Clocks_show_minutes_and_seconds(float seconds, string text) => Assert.Equal(text, seconds.ConvertToMMSS());

    [Fact]
    public void Values_read_as_texts()
    {
        Assert.Equal(["1.5k", "999", "1.0M", "999.9k"], new[] { -1500, 999, 1_000_000, 999_900 }.Select(value => value.ToPowerString()));
        // Channels are clamped to 0..1 before they become hex: 2 gives FF and -1 gives 00.
        Assert.Equal("<color=#FF8000FF>x</color>", "x".ToStringColorize(new(2, 0.5f, -1)));
        Assert.Equal("#1FE0080", new Color(1, 0, 0.25f).MultiplayRGB(2).ToStringHexRGB());
        // The sum wraps at a byte: 200 + 100 = 300, less 256 is 44.
        Assert.Equal((65, 44), (ApplicationUtils.CalculateChecksum("A"), ApplicationUtils.CalculateChecksum([200, 100])));
        // 11 is 1011 in binary: its lowest two bits hold two ones, its lowest eight hold three.
        Assert.Equal((2, 3), (EnumExt.CountBits(11, 2), EnumExt.CountBits(11, 8)));
        Assert.False("None of them".TryParseToEnum<HashAlgorithmType>(out _, logError: false));

        var moment = new DateTime(2024, 3, 15, 12, 30, 45, DateTimeKind.Utc);
        Assert.Equal(moment, DateTimeExt.GetDateTimeFromFileUtc(moment.ToFileTimeUtcString()));
        Assert.Equal(moment.ToLocalTime(), DateTimeExt.FromFileTimeString(moment.ToLocalTime().ToFileTimeString()));
        Assert.Equal(new DateTime(1601, 1, 1), DateTimeExt.GetDateTimeFromFileUtc("abc"));
        Assert.Equal(moment, DateTimeExt.GetDateTimeFromFileUtc("-5", moment));

        var log = new StringBuilderLog();
        log.Log("b");
        log.LogError("a");
        Assert.Equal(["a", "b", ""], log.GetLog().Split(Environment.NewLine));
    }

    [Fact]
    public void Lists_give_what_they_have()
    {
        List<int> list = [3, 7];
        // The calls run from left to right, so the last two meet an empty list and return the
        // default and the given fallback.
        Assert.Equal((7, 3, 0, -1), (list.GetLastAndRemove(), list.GetFirstAndRemove(), list.GetLastAndRemove(), list.GetValueAndRemove(0, -1)));

        // A key that holds null gets a new list, just like a missing key.
        var columns = new Dictionary<int, List<string>> { [2] = null! };
        columns.AddSafelyToList(2, "a");
        columns.AddSafelyToList(1, "b");
        Assert.True(columns.RemoveSafelyFromList(1, "b"));
        Assert.False(columns.RemoveSafelyFromList(5, "b"));
        Assert.Equal(["a"], columns[2]);
    }

    [Fact]
    public void Failures_read_as_json()
    {
        Assert.Equal("""{"Message":"no luck","Code":10004}""", new MessageFallbackData("no luck").ToString());
        Assert.Matches("\"Exception\":\"System.InvalidOperationException: x.*\"Code\":10003", new ExceptionFallbackData(new InvalidOperationException("x")).ToString());
    }

    /// <summary>
    /// Two boxes of size 2 with centres 3 apart leave a gap of 1. A planned 2 is cut to just under
    /// that; a planned 0.5 never touches, so the answer is 0.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 2, 0.9915f)]
    [InlineData(1, 0, 0.5f, 0)]
    [InlineData(-1, 0, 2, 0.9915f)]
    [InlineData(0, 1, 1, 0.9915f)]
    [InlineData(0, -1, 0.5f, 0)]
    public void A_box_stops_just_short_of_an_obstacle(float x, float y, float planned, float allowed)
    {
        var direction = new Vector2(x, y);
        var moving = Box.At(new(8), new(2));
        var obstacle = Box.At(moving.Center + direction * 3, new(2));

        Assert.Equal(allowed > 0, obstacle.IntersectsXY(moving, direction * planned));
        Assert.True(obstacle.AllowableDistanceXY(moving, direction * planned, direction).EqualsXY(direction * allowed));
    }

    [Fact]
    public void Log_tags_are_found_where_they_are_declared()
    {
        List<string> tags = ["old"];
        ELog.UpdateLogTags(tags);
        // Intersect keeps the order of tags, so this proves the names are sorted and "old" is
        // gone.
        Assert.Equal(["first", "second"], tags.Intersect(["second", "old", "first"]));
    }

    [ELogsEnum]
    enum Tags { second, first }
}
