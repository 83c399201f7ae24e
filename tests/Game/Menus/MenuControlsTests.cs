/*
 * Tries single controls of the menus inside a real game at its main screen, and then the windows
 * that stand in for modules. Most tests put a control on a bare area from AddArea, let the host
 * press, resize or advance, and read the properties of the control afterwards. Changes go through
 * Host.Do, and each case has a game of its own that Dispose closes.
 */
using Corvane.Core;
using Corvane.DevTools;
using Corvane.Game.Menus;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>The small controls of the menus, and the placeholder windows.</summary>
public sealed class MenuControlsTests : IDisposable
{
    readonly MenuGame game = MenuGame.AtMenu();

    HeadlessHost Host => game.Host;

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_press_on_the_bar_gives_its_button_back_however_far_away_it_ends()
    {
        var (bar, button) = (AddArea(), Host.Do(() => game.Windows.Object.AddChild("Button").Add(new Button())));
        var clicks = 0;
        button.Clicked += () => clicks++;
        Host.Do(() => bar.Add(new BottomBarHandler(button, button)));

        Host.Press(Host.PlaceOf(bar));
        Host.Advance();
        // The button can't be used while the bar is held, so one press can't count for both.
        Assert.False(button.Usable);
        // The release comes far outside the bar. The button must be usable again all the same, but
        // without a click.
        Host.Move(new(5, 5));
        Host.Release(new(5, 5));
        Host.Advance();
        Assert.Equal((true, 0), (button.Usable, clicks));

        // A press that ends on the bar is passed on to the button as one click.
        Host.Tap(bar);
        Assert.Equal((true, 1), (button.Usable, clicks));
    }

    [Fact]
    public void A_bottom_button_stays_active_until_it_is_deactivated()
    {
        var area = AddArea();
        var button = Host.Do(() => area.Add(new MainScreenBottomButton
        {
            Image = area.AddIcon("cards"),
            Text = area.AddText("common_play"),
            ActiveLook = ("pictures/icons/cards-full", Color.White),
            InactiveLook = ("pictures/icons/cards", Color.Black),
        }));

        Host.Tap(area);
        // The second tap must not switch the button off again; only Deactivate does.
        Host.Tap(area);
        Assert.Equal(Color.White, button.Text.Color);
        Host.Do(button.Deactivate);
        Assert.Equal(Color.Black, button.Text.Color);
    }

    [Theory]
    [InlineData(1.2f, 2f, 150)]
    [InlineData(0.5f, 1f, 200)]
    [InlineData(1f, 1f, 100)]
    public void A_height_follows_the_aspect_between_its_two_ends(float narrow, float wide, float height)
    {
        var area = AddArea();
        // The window is 1280 by 800, an aspect of 1.6. Between 1.2 and 2 that is half way, so the
        // height is 150; beyond an upper end of 1 it stays at 200. Two equal ends leave no range
        // to divide by, and the first height, 100, is taken.
        Host.Do(() => area.Add(new HeightFitter(new(narrow, 100), new(wide, 200))));
        Assert.Equal(height, area.Height, 0.01f);
    }

    [Fact]
    public void A_line_on_a_large_tablet_shrinks_no_further_than_its_limit()
    {
        var line = AddArea();
        Host.Do(() => line.Add(new ResolutionDependedObjects(game.Get<IDeviceTypeProvider>(), line, null)));
        Host.Advance();
        // The scale is 768 through the height of the window, here 0.96 for 800.
        Assert.Equal(768 / 800f, line.Scale.Y, 0.001f);

        Host.Resize(2048, 1536);
        Host.Advance(0.1);
        // A height of 1536 would give 0.5, but the line stops at 0.64. The width keeps its scale
        // of 1.
        Assert.Equal(new(1, 0.64f), line.Scale);
    }

    [Fact]
    public void Indicators_follow_on_and_off_together_and_ignore_other_states() => Host.Do(() =>
    {
        var area = AddArea();
        var (panel, text) = (area.Get<Panel>()!, game.Windows.Object.AddText("common_ok"));
        var all = new IndicatorViewComposite(
            new ColorIndicatorView(panel, Color.White, Color.Black),
            area.Add(new ObjectActiveIndicator()),
            new TextFontIndicatorView(text, ProjectFontStyle.BodyBold, ProjectFontStyle.BodyDefault),
            new TextMaxSizeIndicatorView(text, 20, 10));

        all.SetState(IndicatorState.TurnOff);
        // Comes after TurnOff, so any reaction to this state would show in the values below.
        all.SetState(IndicatorState.Enabled);
        Assert.Equal((Color.Black, false, 500, 10f), (panel.Color, area.Active, text.Weight, text.Size));
        all.SetState(IndicatorState.TurnOn);
        Assert.Equal((Color.White, true, 600, 20f), (panel.Color, area.Active, text.Weight, text.Size));
    });

    [Fact]
    public void The_placeholder_windows_stack_and_close_like_real_ones()
    {
        // Makes the window manager build its windows from the placeholder templates before any of
        // them is opened.
        Host.Do(() => game.Windows.Initialize(MockWindow.Templates, game.Get<IDeviceTypeProvider>(), null));
        game.Open<DCModuleVC>(isPopup: false);
        game.Open<TrophyVC>(isPopup: false);
        game.Open<WinDcVc>(isPopup: false);
        var info = game.Open<InfoDcVc>(isPopup: false);
        Host.Do(info.NextInfoDebug);
        // The call alone doesn't change the id yet; the new one follows a moment later.
        Assert.Equal("daily_info", info.ScreenId);
        Host.Until(() => info.ScreenId == "daily_info_Next", 0.2);

        // The windows close in the reverse order of their opening, by the back button as well as
        // by Escape.
        game.Click<WinDcVc>("Left/Back");
        game.Escape<TrophyVC>();
        game.Escape<DCModuleVC>();
    }

    [Fact]
    public void The_loading_screen_takes_the_place_of_the_main_screen_until_it_is_closed()
    {
        Host.Do(() => game.Windows.Open<LoadingScreenVc>());
        Host.WaitFor<LoadingScreenVc>();
        Assert.False(game.Shows("game_newgame"));

        Host.Do(() => game.Windows.Back());
        // The settings can be opened only if the main screen is back and takes clicks again.
        game.Click<SettingsScreenVc>("settings");
    }

    /// <summary>
    /// The panel is needed by the test of the indicators, which fetches it from the area.
    /// </summary>
    SceneObject AddArea() => Host.Do(() => game.Windows.Object.AddChild("Area", area =>
    {
        area.Size = new(200, 60);
        area.Add(new Panel());
    }));
}
