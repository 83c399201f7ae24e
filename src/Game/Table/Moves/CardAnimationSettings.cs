using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>How fast a kind of move is: its time follows from the distance, between two bounds.</summary>
public sealed class CardAnimationDuration
{
    /// <summary>In table units a second; 0 makes every such move instant.</summary>
    public float AnimationSpeed;

    public float MinAnimationDuration;
    public float MaxAnimationDuration;
}

/// <summary>How cards move, from the file that people tune.</summary>
public sealed class CardAnimationSettings
{
    public CardAnimationDuration Move = new();
    public CardAnimationDuration Open = new();
    public CardAnimationDuration Distribute = new();
    public CardAnimationDuration AutoMove = new();
    public CardAnimationDuration TurnBack = new();
    public CardAnimationDuration WasteReposition = new();

    /// <summary>Seconds that a pile takes to close up or to open again.</summary>
    public float SqueezeDuration;

    public float OpenDuration;
    public float OpenDelay;

    /// <summary>The pause after each step of a deal that is auto-solved.</summary>
    public float AutoMoveDelay;

    public Ease CardMoveEase = Ease.OutCubic;

    public float WinMoveToCenterDuration;
    public float WinRotateAroundCenterDuration;
    public float WinRotateAroundCenterAngle;
    public float WinMoveToWasteDuration;
    public float WinDelayBetweenCards;
    public float WinDelayBeforeRotate;

    public float FailedAnimationDuration;
    public float Elasticity;
    public int Vibrato;
    public Vector2 FailedShakeDirection;

    /// <summary>The seconds of a flight.</summary>
    public float GetMoveTime(MoveType moveType, Vector2 startPosition, Vector2 endPosition)
    {
        var duration = moveType switch
        {
            MoveType.Open => Open,
            MoveType.TurnBack => TurnBack,
            MoveType.Distribute => Distribute,
            MoveType.AutoMove => AutoMove,
            MoveType.WasteReposition => WasteReposition,
            _ => Move,
        };
        var distance = Vector2.Distance(startPosition, endPosition);
        return distance == 0 || duration.AnimationSpeed == 0
            ? 0
            : Math.Max(duration.MinAnimationDuration, Math.Min(distance / duration.AnimationSpeed, duration.MaxAnimationDuration));
    }
}
