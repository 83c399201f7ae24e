using Corvane.Core;

namespace Corvane.LiveOps;

/// <summary>What all events share: the module's services, and whom they tell of their changes.</summary>
/// <param name="Controller">The module.</param>
/// <param name="ProgressCollection">Stores their records.</param>
/// <param name="JsonProvider">Reads their level packs.</param>
/// <param name="InitializationChanged">Called with an event, its new flags and its previous ones.</param>
/// <param name="StateChanged">Called with an event and its new state.</param>
/// <param name="ApplyReward">Called with an event's id and the rewards that the player has earned.</param>
public sealed record LiveOpsEventInitializationData(
    LiveOpsController Controller,
    ILiveOpsProgressCollection ProgressCollection,
    IJsonProvider JsonProvider,
    Action<LiveOpsEvent, InitState, InitState> InitializationChanged,
    Action<LiveOpsEvent, LiveOpsEventState> StateChanged,
    Action<int, IReadOnlyList<LiveOpsRewardItem>> ApplyReward);
