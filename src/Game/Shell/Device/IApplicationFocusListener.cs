namespace Corvane.Game.Shell;

/// <summary>Is notified when the window gains or loses focus.</summary>
public interface IApplicationFocusListener
{
    void OnApplicationFocusChanged(bool hasFocus);
}
