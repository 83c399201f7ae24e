using Corvane.Game.Shell;

namespace Corvane.Tests;

/// <summary>The analytics events that a game has sent, each with its values.</summary>
sealed class HeardAnalytics : List<(string Name, Dictionary<string, object> Values)>, IAnalytics
{
    public void Send(string eventName, IReadOnlyList<(string Name, object Value)> parameters) =>
        Add((eventName, parameters.ToDictionary(parameter => parameter.Name, parameter => parameter.Value)));
}
