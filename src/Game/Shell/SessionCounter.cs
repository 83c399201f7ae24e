using Corvane.Core;

namespace Corvane.Game.Shell;

/// <summary>Counts the player's sessions, the current one included.</summary>
public sealed class SessionCounter(IDataProvider store)
{
    public const string Key = "number_session";

    public int Session => store.GetValue(Key, 0);

    public void Increase() => store.SetValue(Key, Session + 1);
}
