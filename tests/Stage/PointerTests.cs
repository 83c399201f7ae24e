/*
 * Sends presses, drags, wheel turns and keys through a headless host and checks what objects, hit
 * boxes and the input state make of them. Scene changes and hit queries run inside host.Do, and
 * Advance then runs frames before results are read. On a Sheet the canvas has its origin in the
 * middle of an 800 by 600 window, so local (0, 0) is screen (400, 300).
 */
using System.Numerics;
using Corvane.Stages;

namespace Corvane.Tests;

public class PointerTests
{
    [Fact]
    public void A_press_is_a_click_until_it_is_dragged()
    {
        var lines = new List<string>();
        using var sheet = new Sheet();
        var host = sheet.Host;
        host.Do(() => sheet.Root.AddChild("Card", card =>
        {
            card.Size = new(100, 100);
            card.Add(new Diary(lines));
            card.AddChild("Face").Fill().Add(new Plate());
        }));
        host.Advance();
        host.Tap("Card/Face");
        // Five pixels still count as a click. The 300 pixels of the next drag don't: the press is
        // released without a click where the drag begins.
        host.Drag(new(400, 300), new(405, 300), 0.1);
        Assert.Equal(
            ["Card: pressed by -1 at 400", "Card: released by -1 at 400", "Card: clicked by -1 at 400",
                "Card: pressed by -1 at 400", "Card: released by -1 at 405", "Card: clicked by -1 at 405"], lines);
        lines.Clear();
        host.Drag(new(400, 300), new(700, 300), 0.05, finger: 3);
        host.Wheel(new(400, 300), -1);
        // Finger 3 is reported as 0, since fingers get numbers of their own from 0 up, while the
        // mouse is -1. The drag keeps 400 as its start although it is first noticed at 500.
        Assert.Equal(
            ["Card: pressed by 0 at 400", "Card: released by 0 at 500", "Card: drag from 400 by 0 at 500",
                "Card: drag ended by 0 at 700", "Card: wheel -1 by -1 at 400"], lines);
    }

    [Fact]
    public void The_pointer_finds_what_is_seen_there()
    {
        using var sheet = new Sheet();
        var host = sheet.Host;
        var window = host.Do(() =>
        {
            Add("Back", null, 0, 0, 800, 600);
            var window = Add("Window", null, 0, 0, 400, 400);
            // Mirroring turns local x into 400 - x on the screen, so Right, at local 100, is hit
            // around 300 and Turned, at local -100, around 500.
            window.Scale = new(-1, 1);
            window.Add(new Group());
            Add("Right", window, 100, 0, 100, 100).Get<Plate>()!.Color = Color.Clear;
            Add("Turned", window, -100, 100, 200, 10).Angle = 90;
            // Seen edge-on, this has no area to hit. Lying flat it would cover (550, 300), where
            // Window is expected.
            Add("Edge", window, 0, -100, 400, 400).Turn = 90;
            Add("Cut", window, 0, -150, 50, 50).Add(new Mask());
            Add("Inner", window.Find("Cut"), 0, 25, 10, 50);
            return window;
        });
        host.Advance();
        Assert.Equal("Right", At(300, 300));
        // The next points tell shapes from their plain rectangles: (580, 400) would lie in Turned
        // if it weren't rotated, and (400, 190) lies in Inner, which spans 150 to 200, but beyond
        // the mask of Cut, which ends at 175.
        Assert.Equal("Window", At(550, 300));
        Assert.Equal("Turned", At(500, 480));
        Assert.Equal("Window", At(580, 400));
        Assert.Equal("Inner", At(400, 170));
        Assert.Equal("Window", At(400, 190));
        host.Do(() => window.Get<Group>()!.TakesClicks = false);
        Assert.Equal("Back", At(300, 300));
        host.Do(() => window.Get<Group>()!.TakesClicks = true);
        // Tap aims at the middle of Back, (400, 300), where Window lies in front, so it throws
        // instead of clicking the wrong object.
        var error = Assert.Throws<InvalidOperationException>(() => host.Tap("Canvas/Back"));
        Assert.Equal("Canvas/Back is covered by Canvas/Window.", error.Message);

        string? At(float x, float y) => host.Do(() => host.Stage.Screen.Hit(new(x, y))?.Name);

        SceneObject Add(string name, SceneObject? parent, float x, float y, float width, float height)
        {
            var made = new SceneObject(name, parent ?? sheet.Root) { Position = new(x, y), Size = new(width, height) };
            made.Add(new Plate());
            return made;
        }
    }

    [Fact]
    public void What_several_cameras_show_is_found_where_it_is_drawn_interface_first()
    {
        using var host = new HeadlessHost(800, 600);
        host.Do(() =>
        {
            // Six units fill 600 pixels, so a unit is 100 pixels. Card, one unit right of the
            // camera, covers 450 to 550 on the screen, and Button covers 450 to 510. At 500 both
            // lie under the pointer and the interface wins; at 540 only Card is left.
            var table = new SceneObject("Table camera") { Position = new(50, 0) }.Add(new Camera { Height = 6, Depth = 1 });
            new SceneObject("Aside").Add(new Camera { Height = 1, Depth = 2, IsAside = true });
            var card = new SceneObject("Card") { Position = new(51, 0), Size = new(1) };
            card.Add(new Plate());
            var canvas = new SceneObject("Canvas");
            canvas.Add(new Canvas { ReferenceSize = new(800, 600), Camera = new SceneObject("Camera").Add(new Camera()) });
            new SceneObject("Button", canvas) { Position = new(80, 0), Size = new(60) }.Add(new Plate());
            Assert.Equal("Button", host.Stage.Screen.Hit(new(500, 300))?.Name);
            Assert.Equal("Card", host.Stage.Screen.Hit(new(540, 300))?.Name);
            Assert.Equal(card.WorldPosition, table.ToWorld(host.Stage.Screen.FromLocal(default, card)));
        });
        Assert.Equal(new Vector2(480, 300), host.PlaceOf(host.Find("Canvas/Button")));
        host.Tap("Canvas/Button");
    }

    [Fact]
    public void Boxes_of_the_table_are_found_by_point_area_and_layer()
    {
        using var host = new HeadlessHost();
        host.Do(() =>
        {
            var found = new HitBox[2];
            var boxes = host.Stage.HitBoxes;
            var card = Box("Card", 1, 0);
            var column = Box("Column", 2, 0.5f);
            // The second argument is a mask of layer bits: 3 takes in layers 1 and 2. The return
            // value is the number of boxes written to the array.
            Assert.Equal(2, boxes.At(new(0.4f, 0), 3, found));
            // The tuple is evaluated from left to right, so found[0] is read after the query has
            // filled it.
            Assert.Equal((1, column), (boxes.At(new(0.4f, 0), 2, found), found[0].Object));
            card.Angle = 45;
            // A box with a side of 1, turned by 45 degrees, ends where |x| + |y| = 0.707, so 0.45
            // + 0.45 is now outside, while its corners reach further along the axes.
            Assert.Equal(0, boxes.At(new(0.45f, 0.45f), 1, found));
            Assert.Equal(1, boxes.In(Stages.Box.At(new(-1, 0), new(0.8f, 0.8f)), 3, found));
            card.Get<HitBox>()!.Enabled = false;
            Assert.Equal(0, boxes.At(Vector2.Zero, 1, found));
            // Enabled again first, so that the last query can only come back empty because of
            // Destroy, which counts at once, within the same call.
            card.Get<HitBox>()!.Enabled = true;
            card.Destroy();
            Assert.Equal(0, boxes.At(Vector2.Zero, 1, found));

            SceneObject Box(string name, uint layer, float offset)
            {
                var made = new SceneObject(name) { Layer = layer };
                made.Add(new HitBox { Offset = new(offset, 0) });
                return made;
            }
        });
    }

    [Fact]
    public void Fingers_are_told_apart_and_one_that_the_window_loses_does_not_click()
    {
        var lines = new List<string>();
        using var sheet = new Sheet();
        var host = sheet.Host;
        host.Do(() => sheet.Root.AddChild("Card", card => card.Fill().Add(new Diary(lines)).Object.Add(new Plate())));
        host.Press(new(10, 10), finger: 70);
        host.Press(new(20, 10), finger: 71);
        host.Release(new(10, 10), finger: 70);
        // Finger 71 is still down here. Losing the focus releases it, but no click may follow, not
        // even in the second frame.
        host.Focus(false);
        host.Advance();
        host.Advance();
        Assert.Equal(
            ["Card: pressed by 0 at 10", "Card: pressed by 1 at 20", "Card: released by 0 at 10", "Card: clicked by 0 at 10",
                "Card: released by 1 at 20"], lines);
    }

    [Fact]
    public void Buttons_and_keys_are_read_frame_by_frame()
    {
        using var sheet = new Sheet();
        var (host, input) = (sheet.Host, sheet.Host.Stage.Input);
        host.Press(new(400, 300));
        host.Type(Key.Escape);
        Assert.True(input.WentDown(Key.Escape) && input.WentDown(MouseButton.Left) && !input.IsOverInterface(input.HeldPosition));
        host.Do(() => sheet.Root.Add(new Plate()));
        host.Advance();
        // Going down counts for one frame only. Type has let go of Escape as well, while the mouse
        // button from Press is still held.
        Assert.False(input.WentDown(Key.Escape) || input.WentDown(MouseButton.Left) || input.IsDown(Key.Escape));
        Assert.True(input.IsDown(MouseButton.Left) && input.IsOverInterface(input.HeldPosition));
    }
}
