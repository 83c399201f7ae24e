namespace Corvane.Awards;

/// <summary>Why the awards scene was opened.</summary>
public interface IOpenAwardsSceneReason;

public sealed record OpenAwardsReasonButton : IOpenAwardsSceneReason;

public sealed record OpenAwardsReasonToast(int AwardId) : IOpenAwardsSceneReason;

/// <summary>Why the awards scene was closed.</summary>
public interface ICloseAwardsSceneReason;

public sealed record CloseAwardsSceneReasonBack : ICloseAwardsSceneReason;

public sealed record CloseAwardsSceneReasonToEvent(int EventId) : ICloseAwardsSceneReason;
