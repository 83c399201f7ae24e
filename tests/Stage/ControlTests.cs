/*
 * Checks buttons, toggles, text fields and drop-downs by acting on them as a player would, with
 * taps, moves and keys sent through the headless host. Add puts a control and a Plate on an object
 * under the sheet's root, and the tests then look at clicks, texts, the focus and the plate's
 * colour. Input.WentDown tells whether a key was left for the rest of the program or used up by a
 * control. The last test takes a Signal by itself, without any stage.
 */
using Corvane.Stages;
using SkiaSharp;

namespace Corvane.Tests;

public class ControlTests
{
    /// <summary>
    /// X counts from the middle of the sheet, which the host has at (400, 300): a control at X =
    /// 200 is met at (600, 300). At 100 wide, controls 100 apart touch without overlapping.
    /// </summary>
    static T Add<T>(Sheet sheet, string name, float x, T control) where T : Control =>
        sheet.Host.Do(() =>
        {
            var made = new SceneObject(name, sheet.Root) { Size = new(100, 50), X = x };
            made.Add(new Plate());
            return made.Add(control);
        });

    [Fact]
    public void A_button_shows_its_state_and_calls_its_listeners()
    {
        using var sheet = new Sheet();
        var host = sheet.Host;
        host.Expect("no luck");
        var button = Add(sheet, "Play", 0, new Button { Colors = new() { Over = "#111111", Pressed = "#222222", Disabled = "#333333" } });
        var other = Add(sheet, "Other", 200, new Button());
        var clicks = 0;
        // This listener fails at each click, with the message announced to Expect above. The one
        // added after it must be called all the same.
        button.Clicked += () => throw new InvalidOperationException("no luck");
        button.Clicked += () => clicks++;
        host.Tap("Play");
        Assert.Equal(1, clicks);
        Assert.Equal(Cursor.Hand, host.Stage.Input.Cursor);
        host.Press(new(400, 300));
        // The plate gets 0.2 seconds to arrive at the pressed colour before it is asked.
        host.Advance(0.2);
        Assert.Equal("#222222", button.Get<Plate>()!.State);
        // Off and on again under the mouse, it still knows of it.
        host.Do(() => button.Enabled = false);
        host.Do(() => button.Enabled = true);
        Assert.Equal(ControlState.Over, button.State);
        // Let go elsewhere, nothing is clicked, and nothing on the way there lights up.
        host.Move(new(600, 300));
        host.Advance();
        Assert.Equal("#FFFFFF", other.Get<Plate>()!.State);
        host.Release(new(600, 300));
        host.Advance(0.2);
        Assert.Equal(("#FFFFFF", 1), (button.Get<Plate>()!.State, clicks));

        // A group on the root makes everything below it unusable: the button takes its disabled
        // colour, the hand becomes an arrow, and the tap does not count.
        var group = host.Do(() => sheet.Root.Add(new Group { Usable = false }));
        host.Tap("Play");
        host.Advance(0.2);
        Assert.Equal(("#333333", Cursor.Arrow, 1), (button.Get<Plate>()!.State, host.Stage.Input.Cursor, clicks));
        // A group on the button itself shuts out the one above, so this tap is the second click.
        host.Do(() => button.Object.Add(new Group { IgnoresAbove = true }));
        host.Tap("Play");
        Assert.Equal(2, clicks);
        host.Do(button.ClearClicked);
        host.Tap("Play");
        // The root's group still exists, so it was IgnoresAbove that made the button usable again,
        // not the loss of the group.
        Assert.Equal((2, false), (clicks, group.IsGone));
    }

    [Fact]
    public void Keys_go_from_control_to_control_and_never_to_a_covered_one()
    {
        using var sheet = new Sheet();
        var (host, input) = (sheet.Host, sheet.Host.Stage.Input);
        var clicks = new List<string>();
        // The order of adding differs from the order on screen, which tells the two ways of moving
        // apart. Right goes by place, from Left to Middle. Shift and Tab go back by order of
        // adding, from Middle to Right; by place they would reach Left.
        foreach (var (name, x) in new[] { ("Left", -200), ("Right", 200), ("Middle", 0) })
            Add(sheet, name, x, new Button()).Clicked += () => clicks.Add(name);
        host.Type(Key.Right);
        // Without a focus an arrow key moves nothing and remains for the rest of the program.
        Assert.True(input.WentDown(Key.Right) && input.Focus == null);
        host.Type(Key.Tab);
        host.Type(Key.Right);
        host.Type(Key.Space);
        Assert.Equal(["Middle"], clicks);
        // The button used the key up, so nobody else sees it go down.
        Assert.False(input.WentDown(Key.Space));
        host.Type(Key.Tab, Modifiers.Shift);
        host.Type(Key.Enter);
        Assert.Equal(["Middle", "Right"], clicks);
        // The cover is added last and lies over all buttons. The focused one no longer takes
        // Enter, which therefore shows up as an ordinary key.
        host.Do(() => sheet.Root.AddChild("Cover").Fill().Add(new Plate()));
        host.Type(Key.Enter);
        Assert.True(input.WentDown(Key.Enter));
        Assert.Equal(2, clicks.Count);
    }

    [Fact]
    public void The_focus_has_a_ring_of_its_shape_while_keys_are_used_and_nothing_covers_it()
    {
        using var sheet = new Sheet();
        var host = sheet.Host;
        host.Do(() =>
        {
            // Doubled by the scale, the object is 100 pixels wide with corners of 50, which makes
            // it a circle from 350 to 450. Ring looks 2 and 4 pixels outside its right edge, and 2
            // pixels outside the upper right corner of its square, where only a rectangular ring
            // would be black.
            var day = new SceneObject("Day", sheet.Root) { Size = new(50), Scale = new(2) };
            day.Add(new Panel(Color.White, corner: 25));
            day.Add(new Button());
        });
        host.Move(new(10, 10));
        host.Advance();
        Assert.Equal((false, false), Ring());
        host.Type(Key.Tab);
        Assert.Equal((true, false), Ring());
        // A second for the ring to settle. After that it must not cause any further frames.
        host.Advance(1);
        var drawn = host.FramesDrawn;
        host.Advance(1);
        Assert.Equal(drawn, host.FramesDrawn);
        host.Move(new(20, 10));
        host.Advance();
        Assert.Equal((false, false), Ring());
        // Moving the mouse hid the ring but kept the focus: any key, not just Tab, brings it back.
        host.Type(Key.Escape);
        Assert.Equal((true, false), Ring());
        // The panel is wholly transparent, yet it counts as covering the focus.
        host.Do(() => sheet.Root.AddChild("Popup").Fill().Add(new Panel(Color.Clear)));
        host.Advance(0.1);
        Assert.Equal((false, false), Ring());

        // Beside the circle, where the ring is black and then white, and at the corner of the rectangle around it.
        (bool Side, bool Corner) Ring()
        {
            using var picture = host.Picture();
            using var pixels = SKBitmap.FromImage(picture);
            return (pixels.GetPixel(452, 300) == SKColors.Black && pixels.GetPixel(454, 300) == SKColors.White, pixels.GetPixel(452, 248) == SKColors.Black);
        }
    }

    /// <summary>
    /// Hold sends one press and three repeats. A button takes only the first, while Backspace works
    /// four times and turns "Spider" into "Sp". Space and Enter leave the text alone, since these
    /// are keys and not typed characters.
    /// </summary>
    [Theory]
    [InlineData(Key.Space, 1, "Spider")]
    [InlineData(Key.Enter, 1, "Spider")]
    [InlineData(Key.Backspace, 0, "Sp")]
    public void A_held_key_presses_a_button_once_but_goes_on_in_a_text(Key key, int presses, string left)
    {
        using var sheet = new Sheet();
        var (host, clicks) = (sheet.Host, 0);
        Add(sheet, "Undo", 0, new Button()).Clicked += () => clicks++;
        var field = Add(sheet, "Name", 200, new TextField { Text = "Spider" });
        host.Type(Key.Tab);
        Hold();
        host.Tap("Name");
        // Tapping the field chose its whole text, and the first Backspace would delete all of it.
        // End drops the choice and puts the caret last.
        host.Type(Key.End);
        Hold();
        Assert.Equal((presses, left), (clicks, field.Text));

        void Hold()
        {
            for (var i = 0; i < 4; i++) host.Hold(key, again: i > 0);
            host.Advance();
        }
    }

    [Fact]
    public void Of_a_group_of_toggles_one_is_on()
    {
        using var sheet = new Sheet();
        var host = sheet.Host;
        var group = host.Do(() => sheet.Root.Add(new ToggleGroup()));
        var told = new List<string>();
        // Select is lazy: without ToArray the toggles would not exist yet when they are tapped.
        var toggles = new[] { "One", "Two" }.Select((name, i) =>
        {
            var toggle = Add(sheet, name, i * 150, new Toggle { Group = group });
            toggle.Changed += on => told.Add($"{name} {on}");
            return toggle;
        }).ToArray();
        host.Tap("One");
        host.Tap("One");
        host.Tap("Two");
        Assert.Equal(toggles[1], group.Chosen);
        host.Do(() => group.SwitchOff());
        // Each change is told once and in order: One is off before Two goes on, and SwitchOff
        // turns off the last one.
        Assert.Equal(["One True", "One False", "Two True", "Two False"], told);
    }

    [Fact]
    public void A_field_takes_what_is_typed()
    {
        using var sheet = new Sheet();
        var host = sheet.Host;
        var field = Add(sheet, "Name", 0, new TextField { Text = "old" });
        var edited = new List<string>();
        field.Edited += edited.Add;
        host.Tap("Name");
        // The tap chose "old", so typing replaces it. The first Backspace then takes the x and the
        // second the whole emoji, though that is two chars long.
        host.Type("Spider 🕷x");
        host.Type(Key.Backspace);
        host.Type(Key.Backspace);
        host.Type(Key.Home);
        host.Type(Key.Delete);
        host.Type("s");
        Assert.Equal("spider ", field.Text);
        // The field is 100 wide, so this is 5 from its left edge. As it already has the focus, the
        // tap puts the caret there instead of choosing the text.
        host.Tap(host.PlaceOf(field.Object) - new System.Numerics.Vector2(45, 0), finger: 0);
        host.Type("a ");
        Assert.Equal("a spider ", field.Text);
        host.Type(Key.Space);
        Assert.False(host.Stage.Input.WentDown(Key.Space));
        host.Tap(new System.Numerics.Vector2(10, 10));
        host.Type("lost");
        // Edited comes once, when the field is left, and not for each letter. What is typed
        // afterwards reaches nobody.
        Assert.Equal(["a spider "], edited);

        // The first Escape only leaves the field.
        host.Tap("Name");
        host.Type(Key.Escape);
        Assert.False(host.Stage.Input.WentDown(Key.Escape));
        host.Type(Key.Escape);
        Assert.True(host.Stage.Input.WentDown(Key.Escape));
    }

    /// <summary>
    /// With a choice, an arrow goes to the choice's own end instead of one step from the caret: a
    /// step from the start would give "S1pider".
    /// </summary>
    [Theory]
    [InlineData(Key.Left, "1Spider")]
    [InlineData(Key.Right, "Spider1")]
    public void An_arrow_goes_to_that_end_of_a_chosen_text(Key arrow, string written)
    {
        using var sheet = new Sheet();
        var field = Add(sheet, "Name", 0, new TextField { Text = "Spider" });
        sheet.Host.Tap("Name");
        sheet.Host.Type(Key.Home);
        sheet.Host.Type(Key.A, Modifiers.Command);
        sheet.Host.Type(arrow);
        sheet.Host.Type("1");
        Assert.Equal(written, field.Text);
    }

    [Fact]
    public void A_chosen_text_is_copied_or_cut_and_pasting_replaces_it_by_what_the_field_accepts()
    {
        using var sheet = new Sheet();
        var host = sheet.Host;
        var field = Add(sheet, "Number", 0, new TextField { Text = "12", Accepts = char.IsDigit });
        host.Tap("Number");
        host.Type(Key.C, Modifiers.Command);
        host.Type(Key.End);
        host.Type(Key.V, Modifiers.Command);
        // Nothing is chosen after pasting, so cutting changes neither the text nor the clipboard.
        host.Type(Key.X, Modifiers.Command);
        Assert.Equal(("1212", "12"), (field.Text, host.Clipboard));

        host.Type(Key.A, Modifiers.Command);
        host.Type(Key.X, Modifiers.Command);
        // Choosing all of an empty field gives nothing to copy, and the clipboard keeps "1212".
        host.Type(Key.A, Modifiers.Command);
        host.Type(Key.C, Modifiers.Command);
        Assert.Equal(("", "1212"), (field.Text, host.Clipboard));

        host.Type("7");
        host.Type(Key.A, Modifiers.Command);
        // With Alt held as well, it is no longer the shortcut for cutting.
        host.Type(Key.X, Modifiers.Command | Modifiers.Alt);
        Assert.Equal("7", field.Text);

        // Pasting asks Accepts for each char rather than refusing the whole: of 860 chars the 430
        // line ends are dropped and the 430 digits stay.
        host.Clipboard = string.Concat(Enumerable.Repeat("3\n", 430));
        host.Type(Key.V, Modifiers.Command);
        Assert.Equal(new string('3', 430), field.Text);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_drop_down_opens_below_itself_and_Escape_or_a_click_beside_the_list_only_closes_it(bool byKey)
    {
        using var sheet = new Sheet();
        var dropDown = Add(sheet, "Choice", 0, new DropDown
        {
            BuildList = list =>
            {
                list.Add(new Panel(Color.White));
                list.Add(new SizeHint { PreferredHeight = 60 });
            },
        });
        var other = Add(sheet, "Other", 100, new Toggle());

        sheet.Host.Tap("Choice");
        // A tap on the list itself must not close it.
        sheet.Host.Tap("List");
        Assert.True(dropDown.IsOpen);
        // Y grows upwards: the top of the list lies below the bottom of the control.
        Assert.True(sheet.Host.Find("List").BoundsIn().Max.Y < dropDown.Object.BoundsIn().Min.Y);

        // The tap falls on another toggle, which must not be switched by it: closing the list uses
        // the tap up.
        if (byKey) sheet.Host.Type(Key.Escape);
        else sheet.Host.Tap(sheet.Host.PlaceOf(other.Object));
        Assert.Equal((false, false), (dropDown.IsOpen, other.IsOn));
    }

    [Fact]
    public void A_handler_added_twice_is_called_once()
    {
        var (signal, calls) = (new Signal(), 0);
        // Two delegates made from the same local function are equal, which is how the second one
        // can be recognised as a repetition.
        signal.Add(Call);
        signal.Add(Call);
        signal.Raise();
        signal.Raise();
        Assert.Equal(1, calls);

        void Call()
        {
            calls++;
            // The handler removes itself while the signal is being raised. Raise has to cope with
            // that, and the second Raise finds nobody.
            signal.Remove(Call);
        }
    }
}
