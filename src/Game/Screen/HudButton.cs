/*
 * Assembles a bar button from scene objects: a panel and the clickable component sit on the root,
 * while icon and caption share a child face. Build wires them up and hands back the component,
 * through which IsReady later dims the face alone; the root's panel and button state stay as they
 * are.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>A button of the bar: a sign with a word below it.</summary>
public sealed class HudButton : Component
{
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
        // The test is exact, so any other alpha, even one partway through a fade, reads as not
        // ready.
        get => Face.Alpha == 1;
        set => Face.Alpha = value ? 1 : 0.45f;
    }

    public static HudButton Build(SceneObject o, string icon, string key)
    {
        o.Add(new Panel(Color.White, 18));
        var face = o.AddChild("Face").Fill();
        var sign = face.AddChild("Icon");
        (sign.Position, sign.Size) = (new(0, 7), new(28));
        // Icon and caption both refuse clicks, leaving them to the button on the root.
        sign.Add(new Image($"pictures/icons/{icon}") { TakesClicks = false });
        var text = face.AddChild("Text");
        (text.AnchorMin, text.AnchorMax, text.Position, text.Growth) = (new(0, 0.5f), new(1, 0.5f), new(0, -16), new(-4, 16));
        return o.Add(new HudButton
        {
            Button = o.Add(new Button { Colors = Colors }),
            Face = face.Add(new Group()),
            Text = text.Add(new Caption
            {
                Size = 12,
                LeastSize = 9,
                Wraps = false,
                Color = Color.White.Alpha(0.85f),
                Align = new(0.5f),
                TakesClicks = false,
            }).Says(key),
        });
    }
}
