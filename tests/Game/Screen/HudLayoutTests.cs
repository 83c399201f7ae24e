/*
 * Checks the HUD under conditions that the usual deal does not have: other A/B groups, low or
 * narrow windows, and native plugins that report an ad banner. The replacements must be in place
 * before a deal is built, so OutsideNewLoop and InDealWith put them into the callbacks that start
 * the game. Places are compared in the HUD's own units, where y grows upwards, so "above" means
 * that the lower edge of one part exceeds the upper edge of the other.
 */
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Platform;
using Corvane.Stages;
using static Corvane.Tests.SeenDeal;

namespace Corvane.Tests;

/// <summary>The HUD in editions with other A/B groups, or with an ad banner.</summary>
public class HudLayoutTests
{
    /// <summary>
    /// A single deal shows its stats only if the player wants them. A high score run shows them
    /// regardless, which is why false still gives active stats in the third case.
    /// </summary>
    [Theory]
    [InlineData(GameMode.Random, true, true)]
    [InlineData(GameMode.Random, false, true)]
    [InlineData(GameMode.HighScore, false, false)]
    public void Outside_the_new_loop_a_single_deal_has_the_plain_layout(GameMode mode, bool wantsStats, bool isPlain)
    {
        using var deal = new SeenDeal(OutsideNewLoop(NearlyWon, mode, () => ProjectContext.Require<StatsController>().SetShowDefaultStatsInGame(wantsStats)));
        var (hud, undos) = (deal.Hud, deal.Host.Get<UndoCountProvider>());
        // With no undos left, the undo at the end can only succeed if the plain layout does not
        // charge for it.
        deal.Host.Do(() => undos.Count = 0);
        // The plain layout is recognised by its bar, which takes more than half of the HUD's
        // width.
        Assert.Equal((wantsStats || !isPlain, isPlain), (hud.Stats.IsActive, hud.Bar.Object.Width > hud.Object.Width / 2));

        deal.Move();
        // The offer to finish replaces the bar except in the plain layout, where both are shown.
        // The checks after the return need that bar.
        Assert.Equal((true, isPlain), (hud.Solve.IsActive, hud.Bar.IsActive));
        if (!isPlain) return;

        Assert.True(hud.Solve.Object.BoundsIn(hud.Object).Min.Y > hud.Bar.Object.BoundsIn(hud.Object).Max.Y);
        deal.Host.Tap("Bar/Undo");
        Assert.Equal((0, 0), (deal.Game.Moves.Count, undos.Count));
    }

    /// <summary>
    /// The move leads to a dead end and the hint finds it. With the setting off, only a message may
    /// appear: no other screen opens and the deal is not finished.
    /// </summary>
    [Fact]
    public void Outside_the_new_loop_a_player_who_switched_dead_ends_off_is_only_told_of_one()
    {
        using var deal = new SeenDeal(OutsideNewLoop(NearlyStuck, GameMode.Random, () => ProjectContext.Require<NoMoreMovesProvider>().NoMoreMovesActive = false));
        deal.Move();
        deal.Host.Tap("Bar/Hint");
        Assert.Equal(HintMessage.States.Showing, deal.Hud.Message.State);
        Assert.Same(deal.Screen, deal.Top);
        Assert.NotEqual(GameState.Finished, deal.Game.State);
    }

    [Fact]
    public void In_a_low_window_a_message_stands_above_the_offer_to_finish_the_deal_and_goes_with_it()
    {
        using var deal = new SeenDeal(Continuing(NearlyWon), 1200, 560);
        deal.Move();
        deal.Host.Do(() => deal.Screen.ShowHint(CorvaneLocalKeys.HintDealCards));
        deal.Host.Advance(0.7);
        Assert.True(deal.Hud.Solve.IsActive);
        Assert.True(deal.Hud.Message.Object.BoundsIn(deal.Hud.Object).Min.Y > deal.Hud.Solve.Object.BoundsIn(deal.Hud.Object).Max.Y);

        // "Click to skip" takes its place.
        deal.Host.Tap("Hud/Solve");
        // Read right after the tap with no time in between, so the message must vanish at once and
        // not fade.
        Assert.Equal(0, deal.Hud.Message.Group.Alpha);
    }

    /// <summary>
    /// The window shrinks either early or late in the life of the message.
    /// </summary>
    [Theory]
    [InlineData(0.2)]
    [InlineData(0.7)]
    public void A_message_stays_above_the_bar_when_the_window_becomes_narrow_under_it(double seconds)
    {
        using var deal = new SeenDeal();
        deal.Host.Do(() => deal.Screen.ShowHint(CorvaneLocalKeys.HintDealCards));
        deal.Host.Advance(seconds);
        deal.Host.Resize(700, 900);
        // Brings both cases to 0.75 seconds in all, as 0.2 + 0.55 or 0.7 + 0.05, so the message is
        // equally old when it is measured.
        deal.Host.Advance(0.75 - seconds);
        Assert.True(deal.Hud.Message.Group.Alpha > 0.5f);
        Assert.True(deal.Hud.Message.Object.BoundsIn(deal.Hud.Object).Min.Y > deal.Hud.Bar.Object.BoundsIn(deal.Hud.Object).Max.Y);
    }

    /// <summary>
    /// The height in pixels is divided by the density and the half is dropped: 181 / 2 = 90.5 lifts
    /// by 90. The bar then goes from 12 to 102, the bottom point from 74 to 164 and the wafer from
    /// 11 to 101.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(181, 2, 90)]
    public void The_bar_and_the_cards_stay_above_an_ad_banner(int pixels, float density, float lift)
    {
        using var game = InDealWith(new() { Answers = { ["GetBannerHeight"] = pixels, ["GetDensity"] = density } });
        var view = game.Host.Find<GameScreen>()!.View;
        Assert.Equal((12 + lift, 74 + lift, 11 + lift), (view.Hud.Bar.Object.Y, view.Hud.BottomPoint.Y, view.BannerWafer.Object.Height));
    }

    [Fact]
    public void A_new_banner_height_is_reported_once_when_focus_returns()
    {
        var plugins = new FakePlugins();
        using var game = InDealWith(plugins);
        List<int> heights = [];
        game.Get<BannerHeightTracker>().BannerHeightChanged += heights.Add;
        // The height changes while the game runs and is noticed when focus returns. The second
        // return finds the same 50 and must stay silent.
        plugins.Answers["GetBannerHeight"] = 50;
        foreach (var focused in (bool[])[false, true, false, true])
        {
            game.Host.Focus(focused);
            game.Host.Advance();
        }
        Assert.Equal([50], heights);
    }

    [Fact]
    public void After_a_refill_the_hud_the_banner_and_the_status_bar_are_back()
    {
        var plugins = new FakePlugins();
        using var game = InDealWith(plugins);
        game.Host.Do(game.Get<AdsManagerCorvane>().HideBanner);
        // Forgets the calls made so far, so that the status bar found below was shown after the
        // refill.
        plugins.Calls.Clear();
        var given = 0;
        game.Host.Do(() => game.Get<CorvaneRewardedManager>().GetReward("game_undo", count => given = count));
        game.Host.Until(() => given > 0);
        Assert.True(game.Host.Find<GameScreen>()!.View.Fade.IsHudShown && game.Get<AdsManagerCorvane>().BannerShown);
        Assert.Contains(plugins.Calls, call => call.StartsWith("ShowStatusBar"));
    }

    /// <summary>
    /// The current plugins have to be stored as the fallback before they are replaced. The other
    /// way round, the fake would fall back on itself.
    /// </summary>
    static MenuGame InDealWith(FakePlugins plugins) => MenuGame.InDeal(first: () =>
    {
        plugins.Fallback = LumoNativeAndroid.Plugins;
        LumoNativeAndroid.Plugins = plugins;
    });

    /// <summary>
    /// The groups are replaced first, then the caller's settings are made, and only then does the
    /// deal start, so its HUD is built from both.
    /// </summary>
    static Action<GamesManager> OutsideNewLoop(string[] tableaux, GameMode mode, Action prepare) => games =>
    {
        ProjectContext.Instance.Decorate<CorvaneAbTestsController>(_ => new(new DeviceTypeProvider()));
        prepare();
        Continuing(tableaux, mode)(games);
    };
}
