/*
 * Checks where ThemeManager finds a colour and how themed objects follow a change of theme. Theme
 * code runs inside host.Do against an in-memory store, a small catalogue or the shipped one, and a
 * new manager that Init makes ready. Lookups go through static members, so they reach that manager
 * without a reference to it. The nested event acts as an extra provider and records the theme
 * names that it hears.
 */
using System.Diagnostics.CodeAnalysis;
using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

public sealed class ThemeTests : IDisposable
{
    static readonly Color Red = "#FF0000", Green = "#00FF00", Blue = "#0000FF";

    readonly HeadlessHost host = new();
    readonly MemoryStore store = new();
    readonly Event running = new();

    // The second theme is the default one; the third is missing.
    readonly ThemesCatalog themes = new(1,
    [
        new("Night", [Block("Module", ("title", Red)), Block("Common", ("title", Blue), ("line", Blue))]),
        new("Day", [Block("Common", ("title", Green), ("paper", Green))], AlternativeStatusBarStyle: StatusBarStyle.Dark),
        null,
    ]);

    public void Dispose() => host.Dispose();

    /// <summary>
    /// Night holds title twice and the earlier block, Module, wins with red. Paper is missing there
    /// and comes from Day. Day lacks line, and Night is not asked in its place. Index 2 is a null
    /// entry and falls back to Day, while 3 lies past the end and gives nothing. Keys are
    /// case-sensitive.
    /// </summary>
    [Theory]
    [InlineData(0, "title", "#FF0000")]
    [InlineData(0, "line", "#0000FF")]
    [InlineData(0, "paper", "#00FF00")]
    [InlineData(0, "event", "#123456")]
    [InlineData(0, "Title", null)]
    [InlineData(1, "line", null)]
    [InlineData(2, "title", "#00FF00")]
    [InlineData(3, "title", null)]
    public void A_colour_comes_from_the_theme_then_from_the_default_one_and_last_from_events(int theme, string key, string? expected)
    {
        // The choice must be in the store before Init, which takes the current theme from there.
        store.SetValue("ThemeManager.Data", new ThemeManagerData { CurrentTheme = theme });
        host.Do(() =>
        {
            ThemeManager.RegisterThemeProvider(running);
            // A registered provider alone gives no colour; lookups need a manager that has been
            // through Init.
            Assert.False(ThemeManager.GetColorStatic("event", out _));
            new ThemeManager().Init(store, themes);
            Assert.Equal(expected, ThemeManager.GetColorStatic(key, out var color) ? color.ToString() : null);
        });
    }

    [Fact]
    public void What_is_themed_changes_with_the_theme_though_it_was_off_meanwhile()
    {
        host.Do(() =>
        {
            var panel = new SceneObject("Panel").Add(new Panel("#FFFFFF80")).Themed("title");
            var border = Color.Clear;
            var shown = new SceneObject("Shown");
            panel.Object.Add(new ThemedColorCommon("line") { Paint = color => border = color });
            panel.Object.Add(new ThemedState("event") { Switched = shown });
            Assert.Equal("#FFFFFF80", panel.Color.ToString());
            ThemeManager.RegisterThemeProvider(running);
            // The tuple assignment after this runs left to right, so the panel goes off and then
            // on again before its colours are checked.
            new ThemeManager().Init(store, themes);
            (panel.Object.Active, panel.Object.Active) = (false, true);
            // The event answers its key with the state false, which switches the shown object off.
            Assert.Equal((Red, Blue, false), (panel.Color, border, shown.Active));
            panel.Object.Active = false;
            // Setting the same theme twice must tell the event once. The panel is off and keeps
            // its red meanwhile.
            ThemeManager.ThemeStatic = 1;
            ThemeManager.ThemeStatic = 1;
            Assert.Equal((Red, "Day"), (panel.Color, Assert.Single(running.Changes)));
            panel.Object.Active = true;
            // Day has no line colour and is itself the default theme, so the border keeps the blue
            // it had.
            Assert.Equal((Green, Blue), (panel.Color, border));
            Assert.Equal(1, store.GetValue("ThemeManager.Data", new ThemeManagerData()).CurrentTheme);
        });
    }

    [Fact]
    public void The_alpha_may_stay_the_graphics_own()
    {
        host.Do(() =>
        {
            new ThemeManager().Init(store, themes);
            var panel = new SceneObject("Panel").Add(new Panel(new Color(1, 1, 1, 0.5f)));
            panel.Object.Add(new ThemedColorCommon("title") { UseAlpha = false });
            // Red comes from the theme, while 0.5 is the alpha that the panel was made with.
            Assert.Equal(Red.Alpha(0.5f), panel.Color);
        });
    }

    [Fact]
    public void The_shipped_theme_has_every_colour_that_windows_and_controls_ask_for()
    {
        host.Do(() => new ThemeManager().Init(store, ResourcesLoader.LoadAsset<ThemesCatalog>("Configs/ThemesCatalog")!));
        // Enum values come sorted, so Skip leaves out the lowest common colour; no theme has to
        // supply it.
        ThemeKey[] keys = [.. Enum.GetValues<CommonThemeColor>().Skip(1), .. Enum.GetValues<UiElementsThemeColorKey>()];
        Assert.All(keys, key => Assert.True(host.Do(() => ThemeManager.GetColorStatic(key, out _)), key.ToString()));
    }

    static ThemeStringKeysSetting Block(string name, params (string Key, Color Color)[] colors) =>
        new(name, colors.ToDictionary(color => color.Key, color => color.Color));

    /// <summary>What a running event adds to the themes.</summary>
    sealed class Event : IThemeProvider
    {
        public List<string> Changes { get; } = [];

        /// <summary>
        /// The colour is set for every key, so the result alone tells whether it counts. Ignoring
        /// it would turn the expected null for "Title" into #123456.
        /// </summary>
        public bool GetColor(string key, out Color color)
        {
            color = "#123456";
            return key == "event";
        }

        public bool GetSprite(string key, [NotNullWhen(true)] out Picture? sprite)
        {
            sprite = null;
            return false;
        }

        public bool GetState(string key, out bool state)
        {
            state = false;
            return key == "event";
        }

        public void ThemeChanged(string themeName) => Changes.Add(themeName);
    }
}
