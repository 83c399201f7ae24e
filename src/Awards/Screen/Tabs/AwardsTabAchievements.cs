/*
 * Takes the stacks once, in Setup, and turns them into looks again at each layout.
 */
namespace Corvane.Awards;

/// <summary>The stacks of achievements, the one begun last first.</summary>
public sealed class AwardsTabAchievements : AwardsTab
{
    List<AwardAchievementStacked> stacks = [];

    protected override void Setup()
    {
        stacks = Awards.Cabinet.GetAchievementsStacks();
        // Reverses the list in place; Prepare lets Setup run only once.
        stacks.Reverse();
    }

    private protected override void AddSections(AwardsRowsBuilder builder) =>
        builder.AddSection(null, [.. stacks.Select(stack => AwardLook.Of(stack, Awards))], isSpaced: true, isDivided: true);
}
