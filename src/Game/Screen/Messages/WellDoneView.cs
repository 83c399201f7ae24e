using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>The words in the middle of the cards that celebrate a won deal, and the click anywhere that skips the celebration.</summary>
public sealed class WellDoneView : Component
{
    public required Caption Text { get; init; }

    /// <summary>Covers the table, but not the HUD's buttons.</summary>
    public required Button Skip { get; init; }

    public required Caption SkipText { get; init; }

    public static WellDoneView Build(SceneObject o)
    {
        o.Fill().Active = false;
        var text = o.AddChild("Text");
        text.Size = new(280, 80);
        var skip = o.AddChild("Skip").Fill();
        skip.Add(new EmptyGraphic());
        var skipText = skip.AddFeltText("game_screen_skip", ProjectFontStyle.CalloutDefault, Felt.MutedText);
        skipText.Object.Anchor = new(0.5f, 0);
        skipText.Object.Y = 40;
        skipText.Object.Size = new(300, 24);
        return o.Add(new WellDoneView
        {
            Text = text.Add(new Caption { Size = 40, LeastSize = 20, Weight = 700, Align = new(0.5f), TakesClicks = false }).Says("win_screen_solved"),
            Skip = skip.Add(new Button()),
            SkipText = skipText,
        });
    }

    public void Show(bool canSkip)
    {
        Object.Active = true;
        Skip.Object.Active = canSkip;
        Text.Color = Color.White.Alpha(0);
        Text.FadeTo(1, 1).Delay(1);
    }

    /// <summary>Gives the words a width, and the height of their upper edge above the middle.</summary>
    public void Resize(float width, float top)
    {
        Text.Object.Width = width;
        Text.Object.Y = top - Text.Object.Height / 2;
    }
}
