/*
 * Checks the order in which StateMachine runs its steps by logging its two events. A step is done
 * when it calls the action it was given, within the step or later. xUnit makes a new object for
 * each test, so machine and log start out empty.
 */
using Corvane.Core;

namespace Corvane.Tests;

public class StateMachineTests
{
    readonly StateMachine<string> machine = new();
    readonly List<string> log = [];

    public StateMachineTests()
    {
        machine.StateChanged += (_, id) => log.Add(id!);
        machine.IsRunningChanged += (_, running) => log.Add(running ? "on" : "off");
    }

    [Fact]
    public void Steps_that_finish_at_once_run_within_the_start()
    {
        machine.AddState("a", done => done());
        machine.AddState("b", done => done());
        machine.StartMachine();

        Assert.Equal(["on", "a", "b", "off"], log);
        Assert.Equal("b", machine.CurrentStateId);
    }

    [Fact]
    public void A_failed_condition_goes_back_to_the_named_step()
    {
        var tries = 0;
        machine.AddState("a", done => done());
        // The first try compares 1 with 2 and leads back to a; the second compares 2 with 2 and
        // goes on to end.
        machine.AddState("check", "a", report => report(++tries == 2));
        machine.AddState("end", done => done());
        machine.StartMachine();

        Assert.Equal(["on", "a", "check", "a", "check", "end", "off"], log);
    }

    [Fact]
    public void What_finishes_during_a_pause_is_passed_over_once()
    {
        Action finishFirst = () => { };
        machine.AddState("a", done => finishFirst = done);
        machine.AddState("b", _ => { });
        machine.StartMachine();
        machine.StopMachine();
        finishFirst();
        Assert.Equal("a", machine.CurrentStateId);

        // The call during the pause has not moved the machine on; a second one after Continue
        // does.
        machine.Continue();
        finishFirst();
        Assert.Equal("b", machine.CurrentStateId);
        Assert.True(machine.IsRunning);
    }
}
