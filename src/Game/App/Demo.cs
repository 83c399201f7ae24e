using SkiaSharp;
using Corvane.Stages;

namespace Corvane.Game.App;

/// <summary>What the stage can do: felt and a pack of cards to play with.</summary>
public static class Demo
{
    public static void Start(Stage stage)
    {
        stage.Scenes.Add("Demo", Build);
        stage.Scenes.Load("Demo");
    }

    static void Build(Scene scene)
    {
        scene.Root.AddChild("Camera", o => o.Add(new Camera { Background = "#1C7A63" }));
        for (var i = 0; i < 13; i++) scene.Root.AddChild("Card", o =>
        {
            o.Size = new(1, 1.4f);
            o.Position = new(i * 0.6f - 3.6f, 0);
            o.Add(new Card());
        });
    }

    sealed class Card : Graphic
    {
        protected override void Draw(Painter painter)
        {
            painter.Paint.Color = SKColors.White;
            painter.Canvas.DrawRoundRect(0, 0, painter.Size.X, painter.Size.Y, 0.09f, 0.09f, painter.Paint);
            painter.Paint.Color = new(0, 0, 0, 40);
            painter.Paint.IsStroke = true;
            painter.Canvas.DrawRoundRect(0, 0, painter.Size.X, painter.Size.Y, 0.09f, 0.09f, painter.Paint);
            painter.Paint.IsStroke = false;
        }
    }
}
