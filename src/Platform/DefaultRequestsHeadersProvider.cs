using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Platform;

/// <summary>Tells the content service about the app, the player and the screen.</summary>
public sealed class DefaultRequestsHeadersProvider(ILumoAppController app, ILocalizationListener localization) : IRequestsHeadersProvider
{
    readonly Stage stage = Stage.Current;

    public string EAID => app.Eaid;

    public string EUID => app.Euid;

    public int RAM => stage.Device.MemoryMegabytes;

    /// <summary>The service accepts only the names of mobile platforms.</summary>
    public string Platform => "android";

    public string AppVersion => stage.Device.Version;

    public string ScreenResolution => FormattableString.Invariant($"{stage.Host.PixelSize.X}x{stage.Host.PixelSize.Y}");

    public string Locale => localization.GetLanguageCode();
}
