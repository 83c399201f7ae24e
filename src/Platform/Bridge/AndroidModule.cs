namespace Corvane.Platform;

/// <summary>The maker's plug-ins by what they are for.</summary>
public enum AndroidModule
{
    Lifecycle,
    Consent,
    Ads,
    Ab,
    Analytics,
    Rate,
    EngineUtils,
    CrossPromo,
    Config,
    EnginePlugin,
    Id,
    Stability,
    LumoUtils,
}
