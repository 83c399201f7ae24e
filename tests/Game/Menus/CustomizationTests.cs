using Corvane.Core;
using Corvane.Game.Menus;
using Corvane.Game.Screen;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>Gives cards and table another look, as a player does during a deal.</summary>
public sealed class CustomizationTests : IDisposable
{
    readonly HeadlessHost host = new(1316, 900, QuickStart.InRun);

    public CustomizationTests() => host.WaitForDeal();

    StyleProvider Styles => host.Get<StyleProvider>();

    CustomizationScreenView View => host.Find<CustomizationScreenVc>()!.CurrentView;

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_choice_is_seen_at_once_and_stays_only_when_the_player_says_so()
    {
        Open();
        Assert.Equal(9, View.Buttons.Count);
        host.Tap("Background4");
        Assert.Equal(BackgroundStyle.Background4, Styles.BackgroundStyle);
        Assert.Equal([3], Marked());
        host.Type(Key.Escape);
        Assert.Equal(BackgroundStyle.Background1, Styles.BackgroundStyle);
        host.Until(() => host.Find<GameScreenVc>()!.IsSubscribed);

        Open();
        Assert.Equal([0], Marked());
        host.Tap("Background2");
        host.Tap("Segments/Items/Backs");
        host.Tap("CardBack18");
        host.Tap("Bar/Right/Done");
        host.Until(() => host.Find<GameScreenVc>()!.IsSubscribed);
        host.Do(() =>
        {
            var stored = new StyleProvider(host.Get<IDataProvider>());
            Assert.Equal((BackgroundStyle.Background2, CardBackStyle.CardBack18, CardStyle.CardFace1), (stored.BackgroundStyle, stored.CardBackStyle, stored.CardStyle));
        });

        Open();
        Assert.Equal([17], Marked());
    }

    [Theory]
    [InlineData("en", Key.Right)]
    [InlineData("ar", Key.Left)]
    public void The_keys_reach_every_style(string language, Key onwards)
    {
        host.Do(() => LocalizationController.Instance!.SetLanguage(language));
        Open();
        host.Do(() => host.Find<CustomizationScreenVc>()!.ShowTab(CustomizationType.CardBacks));
        host.Do(() => host.Stage.Input.Focus = View.Buttons[16]);
        for (var i = 0; i < 7; i++)
        {
            host.Type(onwards);
            host.Advance(0.3);
        }
        host.Type(Key.Enter);
        Assert.Equal(CardBackStyle.CardBack24, Styles.CardBackStyle);
        for (var i = 0; i < 5; i++)
        {
            host.Type(Key.Up);
            host.Advance(0.3);
        }
        host.Type(Key.Enter);
        Assert.Equal(CardBackStyle.CardBack4, Styles.CardBackStyle);
    }

    int[] Marked() => [.. View.Buttons.Index().Where(button => button.Item.Body.Find("Tick")!.Active).Select(button => button.Index)];

    void Open()
    {
        host.Tap("Hud/Customize");
        host.Until(() => host.Find<CustomizationScreenVc>() is { IsSubscribed: true });
        host.Advance(0.5);
    }

}
