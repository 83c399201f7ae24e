using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>The built-in templates that packs can name. A pack holds only data, so this is all that it can put on screen.</summary>
public interface IPackTemplates
{
    /// <summary>Returns the windows that a resource pack names, or null when it names unknown ones or lacks what they need.</summary>
    UiSceneSettingsBase? GetWindows(LiveOpsBundleData bundle, AssetBundle pack);

    /// <summary>Returns the banner that a banner pack names, or null.</summary>
    UiTemplate? GetBanner(string templateName, AssetBundle pack);

    /// <summary>Returns the banner among an event's windows, or null; for events without a banner pack.</summary>
    UiTemplate? FindBanner(UiSceneSettingsBase windows);
}
