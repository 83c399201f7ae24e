/*
 * Builds two kinds of button that share one set of state colours: a sign with a word for the bar,
 * and a round one with only a sign. The first is a component whose face can be paled as a whole;
 * the second is returned as a plain button. Neither sets a click action here, so callers attach
 * their own.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>A button of the bar: a sign with a word below it.</summary>
public sealed class HudButton : Component
{
    /// <summary>The width and height of a round button.</summary>
    public const float RoundSize = 44;

    /// <summary>
    /// White at zero alpha leaves the ground behind visible at rest; hovering and pressing only
    /// lighten it.
    /// </summary>
    static readonly StateColors Colors = new()
    {
        Normal = Color.White.Alpha(0),
        Over = Color.White.Alpha(0.08f),
        Pressed = Color.White.Alpha(0.16f),
        Selected = Color.White.Alpha(0.08f),
        Disabled = Color.White.Alpha(0),
    };

    public required Button Button { get; init; }
    public required Group Face { get; init; }
    public required Caption Text { get; init; }

    /// <summary>Whether it would do something now; otherwise it is pale.</summary>
    public bool IsReady
    {
        get => Face.Alpha == 1;
        // Changes the look only: the button itself is not disabled. The getter compares with
        // exactly 1, so any partial alpha reads as not ready.
        set => Face.Alpha = value ? 1 : 0.45f;
    }

    public static HudButton Build(SceneObject o, string icon, string key)
    {
        o.Add(new Panel(Color.White, 24));
        var face = o.AddChild("Face").Fill();
        var sign = face.AddChild("Icon");
        sign.Position = new(0, 8);
        sign.Size = new(26);
        sign.Add(new Image($"pictures/icons/{icon}") { TakesClicks = false });
        var text = face.AddChild("Text");
        // Anchored across the full width at half height, the word is 4 narrower than the button
        // and 16 high. Centred at -14 it reaches up to -6, just below the sign, which spans -5 to
        // 21.
        text.AnchorMin = new(0, 0.5f);
        text.AnchorMax = new(1, 0.5f);
        text.Position = new(0, -14);
        text.Growth = new(-4, 16);
        return o.Add(new HudButton
        {
            Button = o.Add(new Button { Colors = Colors }),
            Face = face.Add(new Group()),
            Text = text.Add(new Caption
            {
                Size = 12,
                LeastSize = 8,
                Wraps = false,
                Color = Color.White.Alpha(0.85f),
                Align = new(0.5f),
                TakesClicks = false,
            }).Says(key),
        });
    }

    /// <summary>Builds a round button for a corner of the felt, with a sign and no word.</summary>
    public static Button BuildRound(SceneObject o, string icon)
    {
        o.Size = new(RoundSize);
        // The parts drawn below refuse clicks, so this graphic takes them over the full 44,
        // although the visible disc is only 40 wide.
        o.Add(new EmptyGraphic());
        var ground = o.AddChild("Ground").Fill(2, 2, 2, 2);
        ground.Add(new Panel(Felt.PanelColor, RoundSize) { TakesClicks = false }).Shaded();
        var light = ground.AddChild("Light").Fill().Add(new Panel(Color.White, RoundSize) { TakesClicks = false });
        o.AddChild("Icon").Fill(11, 11, 11, 11).Add(new Image($"pictures/icons/{icon}") { TakesClicks = false });
        // The state colours tint the light layer, so the ground keeps its own colour.
        return o.Add(new Button { Target = light, Colors = Colors });
    }
}
