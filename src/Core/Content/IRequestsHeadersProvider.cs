namespace Corvane.Core;

/// <summary>The headers that describe the app in each request to the content service; empty values are left out.</summary>
public interface IRequestsHeadersProvider
{
    /// <summary>The id of this app's user.</summary>
    string EAID { get; }

    /// <summary>The id of the user across apps.</summary>
    string EUID { get; }

    /// <summary>The machine's memory in megabytes.</summary>
    int RAM { get; }

    string Platform { get; }

    string AppVersion { get; }

    /// <summary>Width and height in pixels, like "1080x2340".</summary>
    string ScreenResolution { get; }

    /// <summary>The code of the current language.</summary>
    string Locale { get; }
}
