using Corvane.Stages;

namespace Corvane.Game.Shell;

/// <summary>Exposes the stage's clock, which a test can set, as a <see cref="TimeProvider"/>.</summary>
public sealed class StageTime(Stage stage) : TimeProvider
{
    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.CreateCustomTimeZone("Stage", stage.Host.Now.Offset, null, null);

    public override DateTimeOffset GetUtcNow() => stage.Host.Now.ToUniversalTime();
}
