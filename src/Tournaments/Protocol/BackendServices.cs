/*
 * Bundles what endpoint controllers depend on; those given the same instance share one Clock, so a
 * server time learnt by one serves the others.
 */
using Corvane.Core;
using Corvane.Platform;

namespace Corvane.Tournaments;

/// <summary>What the controllers of all endpoints share.</summary>
public sealed record BackendServices(
    BaseServerLink ServerLink,
    TournamentsSettings Settings,
    IWebRequestProvider Requests,
    IBinarySerializer Serializer,
    IJsonProvider Json,
    ILumoAbProvider AbProvider,
    IDataProvider Store)
{
    public TimeStampController Clock { get; } = new();
}
