/*
 * Plays the seeds 0 to 49 in each suits mode through CheckedDeal and then looks at the collected
 * results.
 */
using Corvane.Game.Engine;
using Corvane.Workshop.Play;

namespace Corvane.Tests;

public class WholeDealTests
{
    [Theory]
    [InlineData(SuitsMode.Suits1)]
    [InlineData(SuitsMode.Suits2)]
    [InlineData(SuitsMode.Suits4)]
    public void Deals_keep_their_cards_their_saves_and_their_way_back(SuitsMode suitsMode)
    {
        var results = Enumerable.Range(0, 50).Select(seed => CheckedDeal.Play(suitsMode, seed)).ToList();
        // One win among the fifty one-suit deals is enough; in the other modes the deals need only
        // be played without an exception.
        if (suitsMode == SuitsMode.Suits1)
            Assert.Contains(results, result => result.IsWon);
    }
}
