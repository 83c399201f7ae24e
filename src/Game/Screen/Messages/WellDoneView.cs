using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>The words in the middle of the cards that celebrate a won deal, and the click anywhere that skips the celebration.</summary>
public sealed class WellDoneView : Component
{
    public required Caption Text { get; init; }

    /// <summary>Covers the table, but not the HUD's buttons.</summary>
    public required Button Skip { get; init; }

    public static WellDoneView Build(SceneObject o)
    {
        o.Fill().Active = false;
        var text = o.AddChild("Text");
        text.Size = new(280, 80);
        var skip = o.AddChild("Skip").Fill();
        skip.Add(new EmptyGraphic());
        // The cards leave the table behind it.
        var note = skip.AddChild("Note");
        note.Anchor = new(0.5f, 0);
        note.Y = 40;
        note.Add(new Panel(Felt.PanelColor.Alpha(0.92f), 22)).Shaded();
        note.Add(new Row { Padding = new(20, 10, 20, 10) });
        note.Add(new Fit { Width = FitTo.Preferred, Height = FitTo.Preferred });
        note.AddFeltText("game_screen_skip", ProjectFontStyle.CalloutDefault, Felt.MutedText);
        var words = new Caption { Size = 40, LeastSize = 14, Weight = 700, Wraps = false, Align = new(0.5f), Margins = new(Left: 12, Right: 12), TakesClicks = false };
        return o.Add(new WellDoneView
        {
            Text = text.Add(words).Says("win_screen_solved"),
            Skip = skip.Add(new Button()),
        });
    }

    public void Show(bool canSkip)
    {
        Object.Active = true;
        Skip.Object.Active = canSkip;
        Text.Color = Color.White.Alpha(0);
        Text.FadeTo(1, 1).Delay(1);
    }

    /// <summary>Gives the words a width and the height of their middle, both in table units.</summary>
    public void Resize(float width, float y)
    {
        var middle = Object.ToLocal(Object.WorldPosition with { Y = y });
        Text.Object.Width = MathF.Abs(Object.ToLocal(Object.WorldPosition + new Vector2(width, 0)).X);
        Text.Object.Y = middle.Y;
    }
}
