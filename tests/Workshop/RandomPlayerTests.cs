using Corvane.Workshop.Roaming;

namespace Corvane.Tests;

/// <summary>A short run of what <c>Workshop roam</c> does at length; <c>roam seed N</c> replays a player step by step.</summary>
public class RandomPlayerTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void A_random_player_meets_no_error_is_never_stuck_and_keeps_all_that_was_won(int seed)
    {
        var report = RandomPlayer.Roam(seed, steps: 800);

        Assert.True(report.Finding == null, report.Finding);
        Assert.True(report.Counts["won: deals"] > 0, "The player got nowhere.");
    }
}
