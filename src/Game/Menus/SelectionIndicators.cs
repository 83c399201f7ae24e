using Corvane.Stages;

namespace Corvane.Game.Menus;

/// <summary>How something that can be chosen stands.</summary>
public enum IndicatorState
{
    None,
    TurnOn,
    TurnOff,
    Enabled,
    Disabled,
}

/// <summary>Shows whether something is chosen.</summary>
public abstract class IndicatorViewBase : Component
{
    public abstract void SetState(IndicatorState state);
}

/// <summary>Is seen while something is chosen.</summary>
public sealed class ObjectActiveIndicator : IndicatorViewBase
{
    public override void SetState(IndicatorState state)
    {
        if (state is IndicatorState.TurnOn or IndicatorState.TurnOff)
            Object.Active = state == IndicatorState.TurnOn;
    }
}

/// <summary>Shows the same on several indicators.</summary>
public sealed class IndicatorViewComposite(params IndicatorViewBase[] indicators) : IndicatorViewBase
{
    public override void SetState(IndicatorState state)
    {
        foreach (var indicator in indicators)
            indicator.SetState(state);
    }
}
