/*
 * Checks when HapticsController passes patterns to the vibrator, using one that records them.
 */
using Corvane.Game.Shell;

namespace Corvane.Tests;

public sealed class HapticsTests
{
    [Theory]
    [InlineData(true, "MediumImpact Success Failure")]
    [InlineData(false, "")]
    public void Moves_are_felt_on_a_device_with_a_vibrator_except_while_a_deal_solves_itself(bool hasVibrator, string felt)
    {
        var store = new MemoryStore();
        var vibrator = new Vibrator(hasVibrator);
        // Nothing has been stored under "vibration" yet, and this move must stay unfelt: the
        // expected text has just one MediumImpact, which belongs to the move made after the
        // setting is stored.
        new HapticsController(store, vibrator).OnMoveToTableau();
        store.SetValue("vibration", true);
        var haptics = new HapticsController(store, vibrator);

        haptics.OnMoveToTableau();
        haptics.OnAutoSolveStarted(true);
        // Played while the deal solves itself, so it must leave no pattern.
        haptics.OnMoveToFoundation();
        // The deal was left before it had solved itself.
        haptics.OnGameStart();
        haptics.OnDistributeFromWaste();
        haptics.OnMoveFailed();

        Assert.Equal(felt, string.Join(' ', vibrator.Played));
    }

    sealed class Vibrator(bool isThere) : IVibrator
    {
        public List<HapticPattern> Played { get; } = [];

        public bool HasVibrator() => isThere;

        public void Vibrate(HapticPattern pattern) => Played.Add(pattern);
    }
}
