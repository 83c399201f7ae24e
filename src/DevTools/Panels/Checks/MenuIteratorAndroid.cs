using Corvane.Platform;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Writes sets of screenshots into the player's folder.</summary>
public sealed class MenuIteratorAndroid(Stage stage) : MenuIteratorMock(stage)
{
    /// <summary>The class of the maker's screenshot plug-in.</summary>
    public IPluginClass NativeClass => LumoNativeAndroid.Plugins.Open("com.vantrel.EngineAutoScreenerPlugin");

    public override string PathToSave() => Stage.Host.UserFolder;

    public override void OnFinished() { }
}
