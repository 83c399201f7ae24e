using Corvane.Core;

namespace Corvane.LiveOps;

/// <summary>The services of the started module, for records and components that cannot be handed them.</summary>
public sealed class LiveOpsContext : ModuleContext<LiveOpsContext>;
