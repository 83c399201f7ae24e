namespace Corvane.Game.Engine;

/// <summary>Reads numbers from the remote config.</summary>
public interface IRemoteValues
{
    /// <summary>Returns the key's value. One that fails validation is reported with the message, and the default is returned.</summary>
    int GetValue(string key, int defaultValue, Func<int, bool> isValid, string errorMessage);
}
