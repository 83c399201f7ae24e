/*
 * Fills one scene with a grid of small labelled cells that show what images, panels, captions,
 * particles, camera views and masks look like with various settings. Build creates the graphics in
 * a table, and AddCell turns an index into a place and returns the object that takes the graphic.
 * The masked cells come from AddMasked, which carries on the numbering after the table, since a
 * mask needs a child to cut. Aside sets up a separate little world for the cell that shows another
 * camera's view.
 */
using System.Numerics;
using Corvane.Stages;

namespace Corvane.Workshop.Sheets;

/// <summary>Every kind of graphic, side by side.</summary>
static class GraphicsSheet
{
    /// <summary>
    /// A cell has room for the tallest graphic, 126, and the label of 22 below it: 148 of 165.
    /// </summary>
    static readonly Vector2 Cell = new(150, 165), Card = new(90, 126), Wide = new(126, 90);

    public static void Build(SceneObject parent)
    {
        const string face = "pictures/faces/1", back = "pictures/backs/17", star = "pictures/icons/star-full";
        // Loops keeps the pieces coming until the picture is taken. At 60 per second, living 0.9
        // to 1.2 seconds, about 63 are in the air at a time.
        var confetti = new Spray
        {
            Picture = "pictures/table/confetti",
            Loops = true,
            PerSecond = 60,
            Life = (0.9f, 1.2f),
            Size = (10, 16),
            Direction = (60, 120),
            Speed = (60, 130),
            Pull = new(0, -140),
            Spin = (-200, 200),
            Tumble = (200, 600),
            Colors = ["#E9C46A", "#D23A34", "#2C5282", "#FFFFFF", "#14705A"],
        };
        var sparks = new Spray { Picture = "pictures/table/spark", Loops = true, PerSecond = 40, Size = (4, 14), Speed = (10, 50), SizeAtEnd = 0, Colors = ["#FFF3D0", "#E9C46A"] };
        // Added before the cells, so that it lies behind them.
        parent.AddChild("Felt").Fill().Add(new Image("pictures/backgrounds/1"));
        (string Name, Vector2 Size, Graphic Graphic)[] shown =
        [
            ("picture", Card, new Image(face)),
            ("tinted", Card, new Image(face) { Color = "#808080" }),
            ("grey", Card, new Image(back) { Grey = true }),
            ("own proportions", Wide, new Image(back) { KeepAspect = true }),
            ("filled from the left", Card, new Image(back) { Fill = ImageFill.Horizontal, Amount = 0.6f }),
            ("filled around", Card, new Image(back) { Fill = ImageFill.Radial, Origin = Edge.Top, Amount = 0.7f }),
            ("with a gradient", Card, new Image(face) { Gradient = Gradient.Linear("#FFFFFF", "#E9C46A") }),
            ("edges kept", Wide, new Image("pictures/table/outline") { Stretch = Margins.All(40) }),
            ("sign in a colour", new(64), new Image(star) { Color = "#E9C46A" }),
            ("missing", Card, new Image("pictures/not-there")),
            ("sheet", Wide, new Panel("#FFFFFF", 20) { Shadow = new(24, 6, "#00000040") }),
            ("pill", new(126, 44), new Panel("#2C5282", 999)),
            ("border", new(126, 44), new Panel("#E4EFEB", 999) { Border = "#E9C46A", BorderWidth = 3 }),
            ("see-through", Wide, new Panel("#062A239E", 20)),
            ("two colours", Wide, new Panel(Color.White, 12) { Gradient = Gradient.Linear("#E9C46A", "#D23A34") }),
            ("at 45 degrees", Wide, new Panel(Color.White, 12) { Gradient = Gradient.Linear("#E9C46A", "#D23A34", 45, keepAngle: true) }),
            ("three colours", Wide, new Panel(Color.White, 12) { Gradient = Gradient.Vertical("#2C5282", "#FFFFFF", "#1E3A5F", 0.7f) }),
            ("four corners", Wide, new Panel(Color.White, 12) { Gradient = Gradient.Corners("#E9C46A", "#D23A34", "#2C5282", "#1C7A63") }),
            ("from the middle", Wide, new Panel(Color.White, 12) { Gradient = Gradient.Radial("#1C7A63", "#0A3A31") }),
            ("caption", Wide, new Caption { Text = "9,215", Size = 34, Weight = 700, Align = new(0.5f), Gradient = Gradient.Linear("#FFFFFF", "#E9A23A") with { PerLetter = true } }),
            ("another's view", Wide, new CameraView(Aside(parent, back))),
            ("confetti", new(40, 1), new Particles(confetti)),
            ("sparks", new(60, 40), new Particles(sparks)),
        ];
        // The masked cells take the places after the table. With its 23 entries they get the
        // indices 23, 24 and 25. The index alone decides the place, so it does not matter that
        // they are added first.
        AddMasked(parent, shown.Length, back, star);
        for (var i = 0; i < shown.Length; i++)
        {
            var graphic = AddCell(parent, i, shown[i].Name, shown[i].Size);
            graphic.Add(shown[i].Graphic);
            // Particles have to be started. For the other graphics Get finds none and nothing
            // happens.
            graphic.Get<Particles>()?.Play();
        }
    }

    /// <summary>Makes the place for a graphic, with its name below.</summary>
    static SceneObject AddCell(SceneObject parent, int index, string name, Vector2 size)
    {
        var cell = parent.AddChild(name);
        cell.Size = Cell;
        // At most 7 columns, fewer if the parent is narrow: 1600 / 150 gives 10, cut to 7, and 800
        // / 150 gives 5. The parent must be at least 150 wide, as with 0 columns the division
        // below fails.
        var columns = Math.Min(7, (int)(parent.Width / Cell.X));
        cell.Anchor = new(0.5f, 1);
        // Centres the columns and counts the rows down from the top edge. With 7 columns, index 9
        // is column 2 of row 1: x = (2 - 3) * 150 = -150 and y = -(1 + 0.6) * 165 = -264.
        cell.Position = new((index % columns - (columns - 1) / 2f) * Cell.X, -(index / columns + 0.6f) * Cell.Y);
        var label = cell.AddChild("Label");
        label.Inset(Edge.Bottom, 0, 22);
        label.Width = Cell.X;
        label.Add(new Caption { Text = name, Size = 13, Align = new(0.5f) });
        var graphic = cell.AddChild("Graphic");
        graphic.Size = size;
        // Moved up to make room for the label at the bottom of the cell.
        graphic.Position = new(0, 14);
        return graphic;
    }

    /// <summary>A card cut to a rectangle, to round corners and to a star.</summary>
    static void AddMasked(SceneObject parent, int index, string card, string star)
    {
        Add("cut", new Mask());
        Add("cut round", new Mask { Corner = 30 });
        // One image serves twice: the mask refers to it as its shape, and it is added to the same
        // object as the mask, which gives it a place and a size.
        var shape = new Image(star);
        Add("cut to a shape", new Mask { Shape = shape }).Add(shape);

        SceneObject Add(string name, Mask mask)
        {
            // The parameter index is shared by the calls of this local function, so each call
            // takes the next place.
            var cut = AddCell(parent, index++, name, new(100));
            cut.Add(mask);
            var below = cut.AddChild("Card");
            // Larger than the mask's 100 by 100 and turned, so that there is something to cut off.
            below.Size = new(120, 168);
            below.Angle = 20;
            below.Add(new Image(card));
            return cut;
        }
    }

    /// <summary>A camera that looks at a card of its own, somewhere else in the world.</summary>
    static Camera Aside(SceneObject parent, string card)
    {
        // The card is put on this layer and the camera sees the same one, which ties the two
        // together. The layer and the distance of 1000 keep the card apart from the sheet.
        const uint layer = 2;
        var place = new SceneObject("Elsewhere") { Position = new(1000, 0) };
        var seen = place.AddChild("Card");
        seen.Layer = layer;
        // World units, not those of the sheet: the card is 7 high before a camera with a height of
        // 8.
        seen.Size = new(5, 7);
        seen.Angle = -30;
        seen.Add(new Image(card));
        return place.Add(new Camera { IsAside = true, Sees = layer, Height = 8 });
    }
}
