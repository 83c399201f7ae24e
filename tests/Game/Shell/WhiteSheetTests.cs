/*
 * Tests the white sheet that fades over the screen: its timing when the window turns, and its hold
 * on clicks. Fades are chained through their end callbacks, and time passes only when the host is
 * advanced.
 */
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Tests;

public class WhiteSheetTests
{
    [Fact]
    public void A_fade_begins_again_when_the_window_is_turned_and_a_finished_one_does_not()
    {
        using var game = MenuGame.AtMenu();
        var white = game.Get<WhiteUI>();
        var ends = 0;
        game.Host.Do(() => white.FadeIn(() => white.FadeOut(() => ends++)));
        game.Host.Advance(0.6);
        game.Host.Resize(800, 1280);
        // The turn at 0.6 seconds started the running fade afresh, so a full second after the
        // beginning the chain hasn't ended.
        game.Host.Advance(0.4);
        Assert.Equal(0, ends);

        game.Host.Advance(0.2);
        game.Host.Resize(1280, 800);
        game.Host.Advance(1);
        // The second turn comes after the end, so the callback count stays at 1 and the sheet
        // doesn't return.
        Assert.Equal((1, false), (ends, game.Host.IsCovered()));
    }

    [Fact]
    public void The_white_sheet_blocks_clicks_until_it_is_gone()
    {
        using var host = new HeadlessHost();
        var calls = new List<string>();
        var button = host.Do(() =>
        {
            // The canvas camera sees every layer except that of the sheet.
            var camera = new SceneObject("Camera").Add(new Camera { Sees = ~WhiteUI.Layer });
            var canvas = new SceneObject("Canvas").Add(new Canvas { Camera = camera }).Object;
            WhiteUI.Create(host.Stage);
            var made = canvas.AddChild("Button", o =>
            {
                o.Size = new(200, 100);
                o.Add(new Panel());
            }).Add(new Button());
            made.Clicked += () => calls.Add("click");
            return made;
        });
        host.Do(() => WhiteUI.Instance!.FadeIn(() => calls.Add("white")));
        host.Advance(0.3);
        // A tap on a covered button throws, which is how the test knows that the sheet blocks it.
        Assert.Throws<InvalidOperationException>(() => host.Tap(button.Object));
        host.Do(() => WhiteUI.Instance!.FadeOut(() => calls.Add("clear")));
        host.Advance(0.6);
        host.Tap(button.Object);
        Assert.Equal(["white", "clear", "click"], calls);

        // Whoever was waiting for the end may send it back at once.
        host.Do(() => WhiteUI.Instance!.FadeOut(() => WhiteUI.Instance!.FadeIn()));
        host.Advance(0.6);
        // The new fade was begun inside the end callback of the old one, and finishing the old one
        // must not take the sheet away.
        Assert.Throws<InvalidOperationException>(() => host.Tap(button.Object));
    }
}
