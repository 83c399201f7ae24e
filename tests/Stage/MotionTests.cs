/*
 * Checks the life of motions and sequences: when they read their start, which callbacks they
 * report and in what order, how they repeat, and how they end when completed, killed or destroyed.
 * Motions are created inside Do and move only as the host advances, so a test sets them up,
 * advances by a known time and compares positions. Watched writes the callbacks into the shared
 * list calls. Tolerances allow for a step that does not fall exactly on the time asked for.
 */
using System.Numerics;
using Corvane.Stages;

namespace Corvane.Tests;

public sealed class MotionTests : IDisposable
{
    readonly HeadlessHost host = new();
    /// <summary>
    /// xUnit creates the class anew for each test and each row of a theory, so the list starts
    /// empty.
    /// </summary>
    readonly List<string> calls = [];

    public void Dispose() => host.Dispose();

    SceneObject Make() => host.Do(() => new SceneObject("Card"));

    /// <summary>
    /// Returns the motion itself, so it can wrap one in the middle of a chain. The name in front
    /// tells the parts of a sequence apart.
    /// </summary>
    Motion Watched(Motion motion, string name = "") => motion
        .OnStarted(() => calls.Add(name + "started"))
        .OnCompleted(() => calls.Add(name + "completed"))
        .OnEnded(() => calls.Add(name + "ended"));

    [Fact]
    public void A_motion_reads_its_start_when_it_begins_and_reports_each_step_of_its_life_once()
    {
        var card = Make();
        host.Do(() => Watched(card.MoveTo(new(100, 0), 0.5).Ease(Ease.Linear).Delay(0.5)));
        host.Advance(0.4);
        Assert.Empty(calls);
        // Moved during the delay. At 0.75 the motion is halfway from 50 to 100, at 75; with the
        // start read at creation it would be at 50.
        host.Do(() => card.X = 50);
        host.Advance(0.35);
        Assert.Equal(75, card.X, 1.0);
        host.Advance(0.5);
        Assert.Equal(100, card.X);
        Assert.Equal(["started", "completed", "ended"], calls);
    }

    [Theory]
    [InlineData("kill", 50f, "started ended")]
    [InlineData("complete", 100f, "started completed ended")]
    [InlineData("destroy", 50f, "started ended")]
    public void However_it_ends_it_reports_the_end(string how, float x, string expected)
    {
        var card = Make();
        var motion = host.Do(() => Watched(card.MoveTo(new(100, 0), 1).Ease(Ease.Linear)));
        host.Advance(0.5);
        host.Do(() =>
        {
            // Killing and destroying leave the card where it is and skip "completed"; completing
            // jumps to 100 first. "ended" comes in each case.
            if (how == "kill") host.Stage.Motions.Kill(card);
            else if (how == "complete") motion.Complete();
            else card.Destroy();
        });
        host.Advance();
        Assert.Equal(x, card.X, 2.0);
        Assert.Equal(expected, string.Join(' ', calls));
        Assert.False(motion.IsActive);
    }

    [Fact]
    public void It_may_complete_itself_from_its_own_steps()
    {
        var card = Make();
        host.Do(() =>
        {
            // The callback captures the variable before it has its value. That works because no
            // step runs inside the call, so the motion is assigned by the first step.
            Motion motion = null!;
            motion = Watched(card.MoveTo(new(100, 0), 1).OnStepped(() => motion.Complete()));
        });
        host.Advance();
        Assert.Equal(100, card.X);
        Assert.Equal(["started", "completed", "ended"], calls);
    }

    /// <summary>Sums of such lengths differ by a rounding error.</summary>
    [Fact]
    public void Whatever_the_lengths_every_motion_gets_to_its_end()
    {
        var (inSequence, later, completed) = (0, 0, 0);
        host.Do(() =>
        {
            for (var i = 0; i < 400; i++)
            {
                // The 400 rounds pair each of 20 lengths from 0.05 to 1 with each other one. The
                // longest sum is 2, so 2.1 is enough for all of them.
                var (first, second) = ((i / 20 + 1) * 0.05, (i % 20 + 1) * 0.05);
                new Sequence().Pause(first).Append(Moves.Count(0, 1, second, _ => { }).OnCompleted(() => inSequence++));
                new Sequence().Pause(first).Append(Moves.Later(second, () => later++));
                var delayed = Moves.Count(0, 1, first, _ => { }).Delay(second);
                // Completed while its delay is still running, it must count as finished at once.
                delayed.Complete();
                if (!delayed.IsActive) completed++;
            }
        });
        host.Advance(2.1);
        Assert.Equal((400, 400, 400), (inSequence, later, completed));
    }

    [Fact]
    public void Killed_by_its_own_callback_it_stays_where_it_is_and_reports_nothing_more()
    {
        var card = Make();
        host.Do(() =>
        {
            Motion motion = null!, sequence = null!;
            // Kills itself from its first value, so neither "stepped" nor "completed" may follow.
            motion = Watched(Moves.Count(0, 1, 1, _ => motion.Kill()).OnStepped(() => calls.Add("stepped")));
            // The sequence kills itself at 0.5, at the end of its first round. By 0.6 a second
            // round would have begun to move the card, so an X of 100 shows that there was none.
            sequence = new Sequence().Append(card.MoveTo(new(100, 0), 0.5)).Call(() => sequence.Kill()).Repeat(2);
        });
        host.Advance(0.6);
        Assert.Equal(["started", "ended"], calls);
        Assert.Equal(100, card.X);
    }

    [Fact]
    public void No_length_means_the_next_step_never_inside_the_call()
    {
        var card = Make();
        host.Do(() =>
        {
            Watched(card.MoveTo(new(7, 0), 0));
            // Still inside the call that made the motion: even with no length, it must not have
            // reported anything yet.
            Assert.Empty(calls);
        });
        host.Advance();
        Assert.Equal(7, card.X);
        Assert.Equal(3, calls.Count);
    }

    [Fact]
    public void A_sequence_plays_its_parts_in_time_and_completes_those_still_to_come()
    {
        var card = Make();
        // The move and the scaling start together at 0, the pause lasts from 1 to 2, the call
        // comes at 2, and the second move lasts until 3.
        var sequence = host.Do(() => new Sequence()
            .Append(Watched(card.MoveTo(new(10, 0), 1), "a "))
            .Join(card.ScaleTo(2, 0.5))
            .Pause(1)
            .Call(() => calls.Add("call"))
            .Append(Watched(card.MoveTo(new(20, 0), 1), "b "))
            .OnEnded(() => calls.Add("all ended")));
        host.Advance(1.5);
        Assert.Equal((10, 2), (card.X, card.Scale.X));
        // The first move is over at 1.5, but its "ended" is held back until the whole sequence
        // ends.
        Assert.Equal(["a started", "a completed"], calls);
        // Completing plays what is left in order, including the call, and then reports the ends of
        // the parts before that of the sequence.
        host.Do(sequence.Complete);
        Assert.Equal(20, card.X);
        Assert.Equal(["a started", "a completed", "call", "b started", "b completed", "a ended", "b ended", "all ended"], calls);
    }

    /// <summary>
    /// The positions are those at 0.25, at 1.25 and after the third round. A quarter into the
    /// second round, FromStart is at 0.25 again, ThereAndBack has come back from 1 to 0.75, and
    /// AddingUp has gone on to 1.25.
    /// </summary>
    [Theory]
    [InlineData(Repeat.FromStart, 0.25f, 0.25f, 1f)]
    [InlineData(Repeat.ThereAndBack, 0.25f, 0.75f, 1f)]
    [InlineData(Repeat.AddingUp, 0.25f, 1.25f, 3f)]
    public void It_can_be_repeated(Repeat how, float first, float second, float end)
    {
        foreach (var within in new[] { false, true })
        {
            var card = Make();
            host.Do(() =>
            {
                Motion motion = card.MoveTo(Vector2.UnitX, 1).Ease(Ease.Linear);
                // The same numbers must hold when the sequence is repeated in place of the motion.
                if (within) motion = new Sequence().Append(motion);
                motion.Repeat(3, how);
            });
            host.Advance(0.25);
            Assert.Equal(first, card.X, 0.01);
            host.Advance(1);
            Assert.Equal(second, card.X, 0.01);
            host.Advance(2);
            Assert.Equal(end, card.X, 0.01);
        }
    }

    [Fact]
    public void What_moves_for_ever_stands_still_half_a_minute_after_the_last_input_and_goes_on_from_there()
    {
        var (endless, ending) = (Make(), Make());
        host.Do(() => endless.MoveTo(new(1000, 0), 1000).Ease(Ease.Linear).Repeat(-1));
        host.Do(() => ending.MoveTo(new(1000, 0), 1000).Ease(Ease.Linear));
        host.Advance(20);
        host.Move(new(1, 1));
        host.Advance(60);
        // Both move one unit a second. The last input came at 20, so the endless one stops 30
        // seconds later at 50, while the one that has an end goes on to 80.
        Assert.Equal(50, endless.X, 0.1);
        Assert.Equal(80, ending.X, 0.1);

        host.Type(Key.Space);
        host.Advance(10);
        // Ten seconds after the key it is at 60: it continues from 50 and does not catch up on the
        // time it stood still.
        Assert.Equal(60, endless.X, 0.1);
    }

    [Fact]
    public void A_rotation_takes_the_shortest_way_and_every_ease_runs_from_0_to_1()
    {
        var card = Make();
        host.Do(() =>
        {
            card.Angle = 350;
            card.AngleTo(10, 1).Ease(Ease.Linear);
        });
        host.Advance(0.5);
        // From 350 the short way to 10 leads up to 370, with 360 halfway; the long way down would
        // be at 180.
        Assert.Equal(360, card.Angle, 0.5);
        foreach (var name in "Linear InSine OutSine InOutSine InQuad OutQuad InOutQuad InCubic OutCubic InOutCubic InQuart OutQuart InOutQuart InOutCirc InBack OutBack InOutBack".Split(' '))
        {
            var ease = Ease.Named(name);
            // Only the two ends are checked, rounded to four places, so an ease may overshoot in
            // between.
            Assert.Equal((0, 1), (MathF.Round(ease.At(0), 4), MathF.Round(ease.At(1), 4)));
        }
    }
}
