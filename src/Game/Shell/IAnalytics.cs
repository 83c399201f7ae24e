namespace Corvane.Game.Shell;

/// <summary>Takes the game's analytics events.</summary>
public interface IAnalytics
{
    void Send(string eventName, IReadOnlyList<(string Name, object Value)> parameters);

    /// <summary>Sends an event whose only parameters are those that the consent plug-in adds.</summary>
    void SendWithConsent(string eventName) => Send(eventName, []);
}
