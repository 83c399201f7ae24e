/*
 * Checks that arrangers put children where their wishes, spacing, padding and alignment call for,
 * and that sizes settle within a frame. The table Cases drives one theory, which arranges a parent
 * directly and compares the places as text. The other tests let the host advance, so that changes
 * of size travel through nested rows and columns; Words, Listener and Grower supply a height that
 * depends on width, a record of sizes and a layout without an end.
 */
using System.Numerics;
using Corvane.Stages;

namespace Corvane.Tests;

public class LayoutTests
{
    /// <summary>Wishes a width, and a height that depends on it, as a wrapped text does.</summary>
    sealed class Words(float length) : Component, IWishesSize
    {
        /// <summary>
        /// The height is derived from the width the object has at that moment, so the width must be
        /// set first. A length of 150 gives 3 lines or 30 at width 60, and 5 lines or 50 at width
        /// 30.
        /// </summary>
        public Wish GetWish(Axis axis) =>
            axis == Axis.Horizontal ? new(20, length) : new(-1, 10 * MathF.Ceiling(length / Object.Width));
    }

    /// <summary>
    /// The parent is 200 wide. Where the rest is shared, padding takes 20 and the preferred widths
    /// 80; the 100 left are split 1 to 3, so 30 becomes 55 and 30 becomes 105. Where room is short,
    /// 200 lies a third of the way from the least sum 150 to the preferred 300, which gives 133.33
    /// and 66.67. In the first grid, three cells of 60 with two gaps of 10 fill the 200 exactly,
    /// and the fourth starts a new line.
    /// </summary>
    static readonly Dictionary<string, (Arranger Layout, string[] Children, string Expected)> Cases = new()
    {
        // Children are "min preferred flexible" widths, each 10 high; answers are "left+width", from the left.
        ["what fits is aligned"] = (new Row { Spacing = 10, Align = new(0.5f, 1) }, ["0 30 0", "0 40 0"], "60+30 100+40"),
        ["what is left is shared"] = (new Row { Padding = new(5, 0, 15) }, ["0 30 1", "0 30 3", "0 20 0"], "5+55 60+105 165+20"),
        ["too little is given between least and preferred"] = (new Row(), ["100 200 0", "50 100 0"], "0+133.33 133.33+66.67"),
        ["stretching counts as a share of one"] = (new Row { StretchesWidth = true }, ["0 0 0", "0 0 0"], "0+100 100+100"),
        ["own widths stay in their cells"] =
            (new Row { SetsWidth = false, StretchesWidth = true, Align = new(1, 1) }, ["0 0 0", "0 0 0"], "50+50 150+50"),
        ["across, a column clamps"] = (new Column { Align = new(1, 1) }, ["0 30 0", "250 0 0", "0 0 1"], "170+30 -50+250 0+200"),
        ["a grid breaks its lines"] = (new Grid { CellSize = new(60, 10), Spacing = new(10) }, ["", "", "", ""], "0+60 70+60 140+60 0+60"),
        ["a grid from the right, by columns"] =
            (new Grid { CellSize = new(50, 10), Rows = 2, StartAxis = Axis.Vertical, StartCorner = Corner.UpperRight }, ["", "", ""], "50+50 50+50 0+50"),
    };

    /// <summary>
    /// The theory receives only the names and looks up the layout, which makes the name the label
    /// of each case.
    /// </summary>
    public static TheoryData<string> Names => [.. Cases.Keys];

    [Theory, MemberData(nameof(Names))]
    public void Children_get_their_places(string name)
    {
        var (layout, children, expected) = Cases[name];
        using var sheet = new Sheet();
        var places = sheet.Host.Do(() =>
        {
            var parent = new SceneObject("Parent", sheet.Root) { Size = new(200, 100) };
            parent.Add(layout);
            // An inactive child must take up no room. It is the first child, and Skip(1) leaves it
            // out of the answer below.
            parent.AddChild("Off").Active = false;
            foreach (var wishes in children)
            {
                var child = new SceneObject("Child", parent) { Size = new(50, 10) };
                // Without a hint the child has no wishes of its own; the grids give it their cell
                // size.
                if (wishes == "") continue;
                var sizes = wishes.Split(' ').Select(float.Parse).ToArray();
                child.Add(new SizeHint { MinWidth = sizes[0], PreferredWidth = sizes[1], FlexibleWidth = sizes[2], PreferredHeight = 10 });
            }
            parent.Arrange();
            // Bounds count from the middle of the parent, so half its width of 200 is added to
            // count from the left. The invariant format keeps the decimal point whatever the
            // culture.
            return string.Join(' ', parent.Children.Skip(1).Select(c => FormattableString.Invariant($"{c.BoundsIn(parent).Min.X + 100:0.##}+{c.Width:0.##}")));
        });
        Assert.Equal(expected, places);
    }

    [Fact]
    public void Sizes_follow_wrapped_text_up_through_rows_and_columns()
    {
        using var sheet = new Sheet();
        var resized = new List<Vector2>();
        var (panel, words, hint) = sheet.Host.Do(() =>
        {
            var panel = new SceneObject("Panel", sheet.Root) { Size = new(120, 0) };
            panel.Add(new Column { Padding = Margins.All(10), Spacing = 4 });
            panel.Add(new Fit { Height = FitTo.Preferred });
            panel.Add(new Listener(resized));
            var row = panel.AddChild("Row");
            row.Add(new Row());
            var hint = row.AddChild("Picture").Add(new SizeHint { MinWidth = 40, PreferredHeight = 5 });
            var words = row.AddChild("Words");
            words.Add(new Words(150));
            panel.AddChild("Line").Add(new SizeHint { PreferredHeight = 1 });
            return (panel, words, hint);
        });
        sheet.Host.Advance();
        // 100 wide inside, 60 of it for the words: three lines of 10.
        Assert.Equal((new(60, 30), new(120, 55)), (words.Size, panel.Size));
        // The picture now takes 70 of the 100, which leaves 30 for the words. They need five
        // lines, so the panel grows to 10 + 50 + 4 + 1 + 10 = 75.
        sheet.Host.Do(() => hint.MinWidth = 70);
        sheet.Host.Advance();
        Assert.Equal((new(30, 50), new(120, 75)), (words.Size, panel.Size));
        // One entry for each change: the panel may not pass through sizes in between that its
        // components would notice.
        Assert.Equal([new(120, 55), new(120, 75)], resized);
        var place = words.Parent!.Position;
        sheet.Host.Do(() =>
        {
            // Once disabled, the column must not act on the new padding, which would otherwise
            // move the row.
            panel.Get<Column>()!.Enabled = false;
            panel.Get<Column>()!.Padding = Margins.All(50);
        });
        sheet.Host.Advance();
        Assert.Equal(place, words.Parent.Position);
    }

    [Fact]
    public void A_size_that_never_settles_is_named_and_the_frame_goes_on()
    {
        using var sheet = new Sheet();
        var lines = new List<string>();
        sheet.Host.Stage.Log.Written += entry => lines.Add(entry.Text);
        sheet.Host.Do(() => sheet.Root.AddChild("Restless").Fill().Add(new Grower()));
        sheet.Host.Advance();
        // Exactly one line is expected, with the path of the object that was last resized; that
        // Advance returns at all shows that the layout gives up.
        Assert.Equal(["The layout changes itself for ever, last Canvas/Restless."], lines);
    }

    sealed class Grower : Component
    {
        /// <summary>
        /// Growing is itself a change of size, so each call gives cause for the next.
        /// </summary>
        protected override void OnResized() => Object.Width++;
    }

    sealed class Listener(List<Vector2> sizes) : Component
    {
        protected override void OnResized() => sizes.Add(Object.Size);
    }
}
