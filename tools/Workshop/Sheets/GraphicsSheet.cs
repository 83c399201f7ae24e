using System.Numerics;
using Corvane.Stages;

namespace Corvane.Workshop.Sheets;

/// <summary>Every kind of graphic, side by side.</summary>
static class GraphicsSheet
{
    const int Columns = 7;
    static readonly Vector2 Cell = new(150, 175), Card = new(90, 126), Wide = new(126, 90);

    public static void Build(SceneObject parent)
    {
        const string face = "pictures/faces/1", back = "pictures/backs/17", star = "pictures/icons/star-full";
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
            ("pill", new(126, 44), new Panel("#14705A", 999)),
            ("border", new(126, 44), new Panel("#E4EFEB", 999) { Border = "#14705A", BorderWidth = 2 }),
            ("see-through", Wide, new Panel("#062A239E", 20)),
            ("two colours", Wide, new Panel(Color.White, 12) { Gradient = Gradient.Linear("#E9C46A", "#D23A34") }),
            ("at 45 degrees", Wide, new Panel(Color.White, 12) { Gradient = Gradient.Linear("#E9C46A", "#D23A34", 45, keepAngle: true) }),
            ("three colours", Wide, new Panel(Color.White, 12) { Gradient = Gradient.Vertical("#2C5282", "#FFFFFF", "#1E3A5F", 0.7f) }),
            ("four corners", Wide, new Panel(Color.White, 12) { Gradient = Gradient.Corners("#E9C46A", "#D23A34", "#2C5282", "#1C7A63") }),
            ("from the middle", Wide, new Panel(Color.White, 12) { Gradient = Gradient.Radial("#1C7A63", "#0A3A31") }),
            ("caption", Wide, new Caption { Text = "9,215", Size = 34, Weight = 700, Align = new(0.5f), Gradient = Gradient.Linear("#FFF3D0", "#E9C46A") }),
        ];
        for (var i = 0; i < shown.Length; i++)
        {
            var cell = parent.AddChild(shown[i].Name);
            cell.Anchor = new(0.5f);
            cell.Size = Cell;
            cell.Position = new((i % Columns - (Columns - 1) / 2f) * Cell.X, (1.5f - i / Columns) * Cell.Y);
            var graphic = cell.AddChild("Graphic");
            graphic.Size = shown[i].Size;
            graphic.Position = new(0, 14);
            graphic.Add(shown[i].Graphic);
            var label = cell.AddChild("Label");
            label.Inset(Edge.Bottom, 0, 22);
            label.Width = Cell.X;
            label.Add(new Caption { Text = shown[i].Name, Size = 13, Align = new(0.5f) });
        }
    }
}
