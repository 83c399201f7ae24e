/*
 * Builds a small scene with a camera, a canvas and a clickable card, and checks on a headless host
 * that a click turns the card over. Start gives the card its parts; once started, Card subscribes
 * to its Button and answers each click with the routine TurnOver, which goes on as the host
 * advances.
 */
using Corvane.Stages;

namespace Corvane.Tests;

/// <summary>The program that introduces the stage in its README.</summary>
public class FirstProgramTests
{
    static void Start(Stage stage)
    {
        var camera = new SceneObject("Camera").Add(new Camera { Background = "#14705A" });
        var table = new SceneObject("Table").Add(new Canvas { Camera = camera }).Object;
        table.AddChild("Card", card =>
        {
            card.Size = new(250, 350);
            card.Add(new Panel("#FFFFFF", corner: 22) { Shadow = new(24, 8, "#00000040") });
            card.AddChild("Rank").Fill().Add(new Caption { Text = "?", Size = 120, Weight = 700, Color = "#1B2230", Align = new(0.5f) });
            card.Add(new Button());
            card.Add(new Card());
        });
    }

    /// <summary>Turns over when it is clicked, and shows another rank.</summary>
    sealed class Card : Component
    {
        protected override void OnStarted() => Get<Button>()!.Clicked += () => Run(TurnOver());

        IEnumerator<Wait> TurnOver()
        {
            yield return Wait.For(Object.TurnTo(90, 0.15).Ease(Ease.InQuad));
            // The card stands edge-on at 90 here, so the change of text is not seen. The bound 11
            // is left out, so the ranks are 2 to 10.
            Object.GetBelow<Caption>()!.Text = Stage.Random.Next(2, 11).ToString();
            Object.TurnTo(0, 0.25).Ease(Ease.OutBack);
        }
    }

    [Fact]
    public void A_click_turns_the_card_over()
    {
        using var host = new HeadlessHost(800, 600, Start);
        host.Advance();
        host.Tap("Card");
        // The two turns last 0.15 and 0.25, so 0.5 covers both. A text still at "?" would fail in
        // int.Parse.
        host.Advance(0.5);
        Assert.InRange(int.Parse(host.Find("Card/Rank").Get<Caption>()!.Text), 2, 10);
        Assert.Equal(0, host.Find("Card").Turn);
    }
}
