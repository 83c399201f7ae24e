using Corvane.Stages;

namespace Corvane.Core;

/// <summary>The work of a step, which calls back once when it is done.</summary>
public delegate void StateDelegate(Action callback);

/// <summary>The work of a step that can fail: it calls back with true for success.</summary>
public delegate void ConditionDelegate(Action<bool> callback);

public delegate void StateChanged<T>(StateMachine<T> stateMachine, T? stateId);

public delegate void StateMachineDelegate<T>(StateMachine<T> stateMachine, bool status);

public delegate void StateFinishCallback<T>(IState<T> state);

public delegate void ConditionFinishCallback<T>(ICondition<T> state, bool success, T falseState);

/// <summary>A step of a <see cref="StateMachine{T}"/>.</summary>
public interface IInnerState<out T>
{
    T StateId { get; }

    void Start();
}

/// <summary>A step that reports when it is done.</summary>
public interface IState<T> : IInnerState<T>
{
    StateFinishCallback<T>? FinishCallback { get; set; }
}

/// <summary>A step that reports whether it succeeded, and where to go on if not.</summary>
public interface ICondition<T> : IInnerState<T>
{
    ConditionFinishCallback<T>? FinishCallback { get; set; }
}

/// <summary>Runs asynchronous steps one after another; a step that fails jumps to another one.</summary>
public sealed class StateMachine<T>
{
    readonly List<IInnerState<T>> states = [];
    IInnerState<T>? current;
    int index;

    public event StateChanged<T>? StateChanged;

    public event StateMachineDelegate<T>? IsRunningChanged;

    public event StateMachineDelegate<T>? IsStoppedChanged;

    public T? CurrentStateId => current is null ? default : current.StateId;

    public bool IsRunning { get; private set; }

    /// <summary>Whether the machine is paused; callbacks of steps are ignored meanwhile.</summary>
    public bool IsStopped { get; private set; }

    public void AddState(T stateId, StateDelegate action) => AddState(new InnerState(stateId, action));

    public void AddState(T stateId, T falseStateId, ConditionDelegate action) =>
        AddState(new InnerCondition(stateId, falseStateId, action));

    public void AddState(IState<T> state)
    {
        states.Add(state);
        state.FinishCallback = finished => Finish(finished);
    }

    public void AddState(ICondition<T> state)
    {
        states.Add(state);
        state.FinishCallback = Finish;
    }

    public void StartMachine()
    {
        if (IsRunning || states.Count == 0) return;
        SetRunning(true);
        Enter(0);
    }

    public void StopMachine()
    {
        if (IsRunning)
            SetStopped(true);
    }

    /// <summary>Goes on with the step after the one during which the machine was stopped.</summary>
    public void Continue()
    {
        if (!IsRunning || !IsStopped) return;
        SetStopped(false);
        Finish(current!);
    }

    void Finish(IInnerState<T> state)
    {
        if (!IsCurrent(state)) return;
        if (index == states.Count - 1)
            SetRunning(false);
        else
            Enter(index + 1);
    }

    void Finish(ICondition<T> state, bool success, T falseState)
    {
        if (success)
        {
            Finish(state);
            return;
        }
        if (!IsCurrent(state)) return;
        var target = states.FindIndex(other => EqualityComparer<T>.Default.Equals(other.StateId, falseState));
        if (target < 0)
        {
            Log.Here.Error($"No state with stateId: {falseState}");
            SetRunning(false);
            return;
        }
        Enter(target);
    }

    bool IsCurrent(IInnerState<T> state) => IsRunning && !IsStopped && state == current;

    void Enter(int position)
    {
        index = position;
        current = states[position];
        StateChanged?.Invoke(this, current.StateId);
        current.Start();
    }

    void SetRunning(bool value)
    {
        if (IsRunning == value) return;
        IsRunning = value;
        IsRunningChanged?.Invoke(this, value);
    }

    void SetStopped(bool value)
    {
        if (IsStopped == value) return;
        IsStopped = value;
        IsStoppedChanged?.Invoke(this, value);
    }

    sealed class InnerState(T stateId, StateDelegate action) : IState<T>
    {
        public T StateId => stateId;

        public StateFinishCallback<T>? FinishCallback { get; set; }

        public void Start() => action(() => FinishCallback?.Invoke(this));
    }

    sealed class InnerCondition(T stateId, T falseStateId, ConditionDelegate action) : ICondition<T>
    {
        public T StateId => stateId;

        public ConditionFinishCallback<T>? FinishCallback { get; set; }

        public void Start() => action(success => FinishCallback?.Invoke(this, success, falseStateId));
    }
}
