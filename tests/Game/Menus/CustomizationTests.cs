/*
 * Drives the customization screen by taps and keys, mostly over a running deal, and compares two
 * views of a choice: Styles, which the live game uses, and Stored, which is built afresh from the
 * same data. Tests open the screen through Open and read the ticks through Marked. The test
 * framework makes a new instance for each case, so no case sees the styles that another has
 * chosen.
 */
using Corvane.Core;
using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>Gives cards and table another look, as a player does during a deal.</summary>
public sealed class CustomizationTests : IDisposable
{
    readonly MenuGame game = MenuGame.InDeal();

    HeadlessHost Host => game.Host;

    StyleProvider Styles => game.Get<StyleProvider>();

    /// <summary>What a program that is started now would find.</summary>
    StyleProvider Stored => Host.Do(() => new StyleProvider(game.Get<IDataProvider>()));

    CustomizationScreenView View => Host.Find<CustomizationScreenVc>()!.CurrentView;

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_choice_is_seen_at_once_and_stored_only_when_the_player_says_so()
    {
        Open();
        Assert.Equal("Slate", game.Read("Background4"));
        Host.Tap("Background4");
        // The live style has changed while the stored one is still the first, which is what lets
        // Escape take the choice back.
        Assert.Equal((BackgroundStyle.Background4, BackgroundStyle.Background1), (Styles.BackgroundStyle, Stored.BackgroundStyle));
        Assert.Equal([3], Marked());
        Host.Type(Key.Escape);
        Assert.Equal(BackgroundStyle.Background1, Styles.BackgroundStyle);

        // Escape has closed the screen, and the table must be ready again before the next opening.
        Host.WaitForDeal();
        Open();
        Assert.Equal([0], Marked());
        Host.Tap("Background2");
        Host.Tap("Segments/Items/Backs");
        Host.Tap("CardBack18");
        Host.Tap("Bar/Right/Done");
        Host.WaitForDeal();
        Assert.Equal((BackgroundStyle.Background2, CardBackStyle.CardBack18, CardStyle.CardFace1), (Stored.BackgroundStyle, Stored.CardBackStyle, Stored.CardStyle));
        // Only the last three events are compared, because the choice that was taken back above
        // may have left events of its own.
        Assert.Equal(
            ["done customization_screen", "cardback_tab CardBack18 customization_screen", "background_tab Background2 customization_screen"],
            game.Reported("g_screen_action")[^3..]);
        // The screen opens on the card backs this time, the tab that was used last: index 17 is
        // CardBack18, whereas the background would be index 1.
        Open();
        Assert.Equal([17], Marked());
    }

    [Fact]
    public void A_choice_is_dropped_when_the_deal_is_left_meanwhile()
    {
        Open();
        Host.Tap("Background4");

        // Leaves the deal from under the open screen, with neither Done nor Escape, so the undoing
        // has to come from the closing itself.
        Host.Do(() => game.Get<DealFlow>().GoToMenu());
        Host.WaitFor<MainScreenViewController>();

        Assert.Equal((BackgroundStyle.Background1, BackgroundStyle.Background1), (Styles.BackgroundStyle, Stored.BackgroundStyle));
    }

    [Fact]
    public void Panels_and_dimming_take_the_colour_of_the_table_while_it_is_in_view()
    {
        Assert.NotEmpty(PanelsIn(Styles.Background.Shade));
        Open();
        Host.Tap("Background3");
        Host.Tap("Bar/Right/Done");
        Host.WaitForDeal();
        Assert.NotEmpty(PanelsIn(Styles.Background.Shade));
        // No panel may keep the default felt colours once a background has been chosen.
        Assert.Empty(PanelsIn(Felt.PanelColor, Felt.Dark));

        Host.Do(() => game.Get<DealFlow>().Restart(""));
        Host.Advance(1);
        Host.WaitForDeal();
        game.OpenSettings();
        // The same settings window is tinted when it opens over the table and, further down, not
        // when it opens over the main screen.
        Assert.Contains("Back", PanelsIn(Styles.Background.Shade));
        Assert.Empty(PanelsIn(Felt.PanelColor, Felt.Dark));

        Host.Do(() => game.Get<DealFlow>().GoToMenu());
        Host.WaitFor<MainScreenViewController>();
        game.OpenSettings();
        Assert.DoesNotContain("Back", PanelsIn(Styles.Background.Shade));

        // Each colour is given the panel's own alpha before the comparison, so a half-transparent
        // dimming panel counts as well as an opaque one.
        List<string> PanelsIn(params Color[] colors) => Host.Do(() => game.Windows.Object.GetAllBelow<Panel>()
            .FindAll(panel => colors.Any(color => panel.Color == color.Alpha(panel.Color.A)))
            .ConvertAll(panel => panel.Object.Name));
    }

    [Theory]
    [InlineData("en", Key.Right)]
    [InlineData("ar", Key.Left)]
    public void The_keys_reach_every_style(string language, Key onwards)
    {
        Host.Do(() => LocalizationController.Instance!.SetLanguage(language));
        Open();
        Host.Do(() => Host.Find<CustomizationScreenVc>()!.ShowTab(CustomizationType.CardBacks));
        // Index 16 is CardBack17, and seven steps onwards lead to index 23, CardBack24. In Arabic
        // the row runs from right to left, so there the left key leads onwards.
        Host.Do(() => Host.Stage.Input.Focus = View.Buttons[16]);
        for (var i = 0; i < 7; i++)
        {
            Host.Type(onwards);
            Host.Advance(0.3);
        }
        Host.Type(Key.Enter);
        Assert.Equal(CardBackStyle.CardBack24, Styles.CardBackStyle);
        // Five steps up lead from index 23 to index 3, which is four styles to a row.
        for (var i = 0; i < 5; i++)
        {
            Host.Type(Key.Up);
            Host.Advance(0.3);
        }
        Host.Type(Key.Enter);
        Assert.Equal(CardBackStyle.CardBack4, Styles.CardBackStyle);
    }

    /// <summary>
    /// Gives the positions of all ticked buttons on the current tab, so a comparison with one index
    /// also shows that no second button is ticked.
    /// </summary>
    int[] Marked() => [.. View.Buttons.Index().Where(button => button.Item.Body.Find("Tick")!.Active).Select(button => button.Index)];

    void Open()
    {
        Host.Do(() => CustomizationScreenVc.OpenOver(game.Windows, "opener"));
        Host.WaitFor<CustomizationScreenVc>();
    }
}
