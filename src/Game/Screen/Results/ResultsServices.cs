/*
 * Gathers what a results screen needs, so that each Build method takes one argument beside its
 * window. WinScreenProvider.GetTemplates hands the same instance to every template, and the
 * screens and RunOutcome read from it. Beyond holding services it derives two things: the fallback
 * colours and the written form of a number.
 */
using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>What the results screens are built with.</summary>
public sealed record ResultsServices
{
    public required CorvaneGame Game { get; init; }
    public required DealFlow Flow { get; init; }
    public required GameController Table { get; init; }
    /// <summary>
    /// Opens the screens that are built with this record; they read AllowAnalytics back from it,
    /// which is false after a turn.
    /// </summary>
    public required WinScreenProvider Provider { get; init; }
    /// <summary>
    /// Required like the rest, so an initializer that leaves one out doesn't compile.
    /// </summary>
    public required IScoreProvider Score { get; init; }
    public required HighScoreProvider HighScore { get; init; }
    public required StatsController Stats { get; init; }
    public required DailyGameProvider Daily { get; init; }
    /// <summary>
    /// Its GetEventColors may be null or return null; the event screen then falls back to
    /// TableColors.
    /// </summary>
    public required ResultsFeatures Features { get; init; }
    public required UIAnimationsConfig Animations { get; init; }
    public required ILocalizationController Texts { get; init; }
    public required AudioManager Audio { get; init; }
    public required EventManagerCorvane Events { get; init; }
    public required CurrentUIPlacementProvider Placement { get; init; }
    public required IUpdateManager Clock { get; init; }
    public required InputLocker InputLocker { get; init; }
    public required ConfigWrapper Config { get; init; }
    public required CorvaneAbTestsController Groups { get; init; }
    public required GameSceneOnlyModeProvider GameSceneOnly { get; init; }
    public required IDeviceTypeProvider Device { get; init; }
    /// <summary>
    /// Read anew on each call of TableColors, so a screen gets the colours of the moment it is
    /// built.
    /// </summary>
    public required StyleProvider Styles { get; init; }

    /// <summary>The colours of the chosen table top, for results that have none of their own.</summary>
    public ResultsColors TableColors =>
        new(Styles.Background.LightColor, Styles.Background.BannerWaferColor, Color.Black, Styles.Background.Shade.Alpha(Felt.PanelColor.A));

    /// <summary>Writes a number with the language's digit grouping.</summary>
    public string Format(int number) => Texts.NumberFormatter.FormatNumber(number);
}
