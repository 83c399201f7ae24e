using Corvane.Core;

namespace Corvane.DailyChallenges;

/// <summary>The module's services, each found by the type that it was bound under.</summary>
public sealed class DailyChallengeContext : ModuleContext<DailyChallengeContext>;
