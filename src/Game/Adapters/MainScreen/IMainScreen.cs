namespace Corvane.Game.Adapters;

/// <summary>What a module's adapter can ask of the main screen.</summary>
public interface IMainScreen
{
    void Open();

    /// <summary>Closes it, as a module's own screen takes its place.</summary>
    void Close();

    /// <summary>Blocks clicks and Escape, or lifts the block.</summary>
    void SetTouchBlockerActive(bool active);
}
