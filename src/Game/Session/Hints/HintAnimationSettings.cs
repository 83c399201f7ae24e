namespace Corvane.Game.Session;

/// <summary>How long hints take, in seconds.</summary>
public sealed class HintAnimationSettings
{
    /// <summary>The flight of the copies.</summary>
    public float SingleHintDuration = 1;

    /// <summary>The rest after each flight.</summary>
    public float NextHintDelay = 0.5f;

    public float HideMessageDuration = 0.5f;
    public float ShowMessageDuration = 0.5f;

    /// <summary>How long a message that goes by itself stays.</summary>
    public float AutoHideDelay = 0.5f;
}
