using Corvane.Stages;

namespace Corvane.Game.Shell;

/// <summary>The stage's clock, which a test can set, for those who ask a <see cref="TimeProvider"/>.</summary>
public sealed class StageTime(Stage stage) : TimeProvider
{
    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.CreateCustomTimeZone("Stage", stage.Host.Now.Offset, null, null);

    public override DateTimeOffset GetUtcNow() => stage.Host.Now.ToUniversalTime();
}
