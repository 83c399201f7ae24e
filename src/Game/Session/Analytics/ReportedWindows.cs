using Corvane.Ui;

namespace Corvane.Game.Session;

/// <summary>A window whose openings are counted.</summary>
public interface ICountedWindow : IWindowController
{
    /// <summary>False while the window only replaces another of its kind, because the device was turned.</summary>
    bool AllowAnalytics => true;
}

/// <summary>A screen whose opening is reported as "g_screen".</summary>
public interface IReportedScreen : ICountedWindow;

/// <summary>A popup whose opening is reported as "g_alert_display".</summary>
public interface IReportedAlert : ICountedWindow;

/// <summary>A results screen. It reports itself, and its openings pace the ads.</summary>
public interface IWonScreen : ICountedWindow;
