/*
 * Builds one table twice, as scene objects on a headless stage and as bare Skia calls, and times
 * both on a shared canvas. Run warms both up and compares their median frames, then looks at the
 * stage alone: its time under an empty clip, its allocations, a caption change and the frames
 * drawn at rest. The mover's step ties the two tables together, since card places and changing
 * colours are derived from it. It must keep running until the check at rest disables it.
 */
using System.Diagnostics;
using System.Numerics;
using Corvane.Stages;
using SkiaSharp;

namespace Corvane.Workshop.Bench;

/// <summary>Measures what the stage costs: the same moving table is drawn through it and by bare Skia, frame by frame in turn.</summary>
static class DrawingBench
{
    /// <summary>
    /// Both tables read these counts, so a change here keeps them alike.
    /// </summary>
    const int Width = 1920, Height = 1080, Frames = 300, Cards = 104, Signs = 40, Captions = 30;
    static readonly Vector2 CardSize = new(110, 154), SignSize = new(32);

    public static void Run(TextWriter output)
    {
        using var host = new HeadlessHost(Width, Height);
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
        using var bare = new BareTable();
        var mover = host.Do(() => Build(host.Stage));
        // From here on the host draws on the surface that the bare table uses, so both pay for the
        // same kind of target.
        host.Canvas = surface.Canvas;
        // Until all pictures are painted and the code is compiled.
        for (var frame = 0; frame < 300; frame++)
        {
            host.Advance();
            bare.Draw(surface.Canvas, mover.Step);
        }

        var (stageTimes, bareTimes) = (new double[Frames], new double[Frames]);
        // Taking turns spreads a slow spell of the machine over both series. The step is read
        // after the stage has advanced, so the bare table draws the places that the mover has just
        // set.
        for (var frame = 0; frame < Frames; frame++)
        {
            stageTimes[frame] = Time(() => host.Advance());
            bareTimes[frame] = Time(() => bare.Draw(surface.Canvas, mover.Step));
        }
        // Taken now, because the stage's array is filled anew below.
        var (through, direct) = (Median(stageTimes), Median(bareTimes));
        Print($"{Cards} moving cards, {Captions} captions, {Signs} pictures", $"{through:0.00} ms", "");
        Print("  the same by bare Skia", $"{direct:0.00} ms", $"{through / direct:0.00} times as long, at most 1.2");

        surface.Canvas.Save();
        // Under an empty clip Skia has no pixels to fill, and what remains is mostly the stage's
        // own work. The clip stays for the allocation count as well, until Restore lifts it.
        surface.Canvas.ClipRect(SKRect.Empty);
        for (var frame = 0; frame < Frames; frame++) stageTimes[frame] = Time(() => host.Advance());
        Print("the stage's own time, with drawing clipped away", $"{Median(stageTimes):0.00} ms", "at most 0.30");

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < Frames; frame++) host.Advance();
        // Whole-number division: fewer than 300 bytes over all 300 frames print as 0. Only this
        // thread's allocations are counted.
        Print("allocated per frame while places, colours and alpha change", $"{(GC.GetAllocatedBytesForCurrentThread() - before) / Frames} bytes", "0");
        surface.Canvas.Restore();

        var caption = host.Do(() => mover.Object.GetBelow<Caption>()!);
        var allocated = new double[Frames];
        for (var change = 0; change < Frames; change++)
        {
            // The string is made before the count starts, so it isn't charged to the caption. The
            // texts run from "Score 1000" to "Score 1299", so each change is a real one.
            var text = $"Score {change + 1000}";
            before = GC.GetAllocatedBytesForCurrentThread();
            host.Do(() => caption.Text = text);
            host.Advance();
            allocated[change] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Print("allocated when a caption changes", $"{Median(allocated):0} bytes", "at most 4096");

        // With the mover off, nothing of this table changes any more. The advance by 1 lets its
        // last changes be drawn before the frame counter is read.
        host.Do(() => mover.Enabled = false);
        host.Advance(1);
        var drawn = host.FramesDrawn;
        host.Advance(5);
        Print("frames drawn in 5 seconds at rest", $"{host.FramesDrawn - drawn}", "0");

        // The goal is only printed as text; nothing here compares it with the value.
        void Print(string what, string value, string wanted) => output.WriteLine($"{what,-62}{value,12}   {wanted}");
    }

    static double Time(Action action)
    {
        var start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>
    /// A few stray slow frames hardly move the median. Of 300 sorted times it takes index 150, the
    /// upper of the two middle ones, and the array itself keeps its order.
    /// </summary>
    static double Median(double[] times) => times.Order().ElementAt(times.Length / 2);

    /// <summary>
    /// The top left corner of a card, with y counted downwards. Cards lie 13 to a row and circle
    /// with a radius of 30 around their place: card 20 is in column 7 of row 1, so it circles
    /// around 1020, 150. A full circle takes about 126 steps.
    /// </summary>
    static Vector2 CardAt(int index, int step) =>
        new(40 + index % 13 * 140 + 30 * MathF.Sin((step + index) * 0.05f), 40 + index / 13 * 110 + 30 * MathF.Cos((step + index) * 0.05f));

    static Vector2 SignAt(int index) => new(20 + index * 47, 1030);

    /// <summary>
    /// Fifteen captions to a row: number 16 is the second of the lower row, at 145, 488.
    /// </summary>
    static Vector2 CaptionAt(int index) => new(20 + index % 15 * 125, 8 + index / 15 * 480);

    /// <summary>
    /// Adds felt, cards, signs and captions in the order in which BareTable.Draw paints them.
    /// Change both together, or the comparison no longer holds.
    /// </summary>
    static Mover Build(Stage stage)
    {
        var camera = new SceneObject("Camera").Add(new Camera());
        var canvas = new SceneObject("Table").Add(new Canvas { ReferenceSize = new(Width, Height), Camera = camera }).Object;
        canvas.AddChild("Felt").Fill().Add(new Image("pictures/backgrounds/1"));
        var mover = canvas.Add(new Mover());
        for (var i = 0; i < Cards; i++) mover.Cards[i] = Place("Card", CardAt(i, 0), CardSize, new Image("pictures/faces/1")).Object;
        for (var i = 0; i < Signs; i++) mover.Signs[i] = Place("Sign", SignAt(i), SignSize, new Image("pictures/icons/star-full"));
        for (var i = 0; i < Captions; i++) Place("Caption", CaptionAt(i), new(120, 30), new Caption { Text = $"Score {i:000}", Size = 20 });
        return mover;

        T Place<T>(string name, Vector2 corner, Vector2 size, T graphic) where T : Graphic
        {
            // The scene counts y upwards from the anchor at the top left, while the corners count
            // it downwards; a corner at 40, 150 becomes the position 40, -150.
            var made = new SceneObject(name, canvas) { Pivot = new(0, 1), Anchor = new(0, 1), Size = size, Position = corner * new Vector2(1, -1) };
            return made.Add(graphic);
        }
    }

    /// <summary>Moves the cards, and changes the colour of one sign and the alpha of another.</summary>
    sealed class Mover : Component
    {
        public SceneObject[] Cards { get; } = new SceneObject[DrawingBench.Cards];
        public Image[] Signs { get; } = new Image[DrawingBench.Signs];
        public int Step { get; private set; }

        protected override void OnUpdate()
        {
            Step++;
            // Needs the same flip of y as in Build, or the cards would leave the top of the table.
            for (var i = 0; i < Cards.Length; i++) Cards[i].Position = CardAt(i, Step) * new Vector2(1, -1);
            Signs[0].Color = ColorAt(Step);
            // Borrows the red part as alpha, since it swings between 0 and 1. The bare table does
            // the same for its sign 1.
            Signs[1].Color = Color.White.Alpha(ColorAt(Step).R);
        }
    }

    /// <summary>
    /// Only red changes, between 0 and 1, and comes round after about 63 steps: step 0 gives 0.5,
    /// step 16 nearly 1.
    /// </summary>
    static Color ColorAt(int step) => new(0.5f + 0.5f * MathF.Sin(step * 0.1f), 1, 0.5f);

    /// <summary>The same table by hand, as fast as Skia allows.</summary>
    sealed class BareTable : IDisposable
    {
        /// <summary>
        /// The pictures are painted once at the size at which they are drawn, so Draw never has to
        /// scale them.
        /// </summary>
        readonly SKImage felt = Paint("pictures/backgrounds/1", new(Width, Height));
        readonly SKImage card = Paint("pictures/faces/1", CardSize);
        readonly SKImage sign = Paint("pictures/icons/star-full", SignSize);
        readonly SKFont font = new(SKTypeface.Default, 20) { Edging = SKFontEdging.Antialias };
        readonly SKTextBlob[] captions;
        readonly SKPaint paint = new() { IsAntialias = true };

        /// <summary>
        /// The texts are shaped once here, so a frame only draws finished glyphs.
        /// </summary>
        public BareTable() => captions = [.. Enumerable.Range(0, Captions).Select(i => SKTextBlob.Create($"Score {i:000}", font)!)];

        public void Draw(SKCanvas canvas, int step)
        {
            var exact = new SKSamplingOptions(SKFilterMode.Nearest);
            canvas.ResetMatrix();
            canvas.DrawImage(felt, 0, 0, exact);
            // At whole pixels and full size, nearest sampling copies pixel for pixel, without any
            // blending between neighbours.
            for (var i = 0; i < Cards; i++) canvas.DrawImage(card, MathF.Round(CardAt(i, step).X), MathF.Round(CardAt(i, step).Y), exact);
            for (var i = 0; i < Signs; i++)
            {
                var color = i == 0 ? ColorAt(step) : Color.White;
                // Only sign 0 is tinted. Modulate multiplies each pixel by the colour, so at step
                // 0 the filter is 127, 255, 127. For the other signs it is null, which using
                // accepts.
                using var filter = i > 0 ? null : SKColorFilter.CreateBlendMode(new((byte)(color.R * 255), (byte)(color.G * 255), (byte)(color.B * 255)), SKBlendMode.Modulate);
                paint.ColorFilter = filter;
                paint.Color = SKColors.White.WithAlpha(i == 1 ? (byte)(ColorAt(step).R * 255) : (byte)255);
                canvas.DrawImage(sign, SignAt(i).X, SignAt(i).Y, exact, paint);
            }
            paint.ColorFilter = null;
            paint.Color = SKColors.White;
            // Skia places text by its baseline rather than its top, hence the 22 below the
            // caption's corner.
            for (var i = 0; i < Captions; i++) canvas.DrawText(captions[i], CaptionAt(i).X, CaptionAt(i).Y + 22, paint);
        }

        public void Dispose()
        {
            foreach (var image in new[] { felt, card, sign }) image.Dispose();
            foreach (var caption in captions) caption.Dispose();
            font.Dispose();
            paint.Dispose();
        }

        /// <summary>
        /// Has a small stage of its own scale and draw the picture, so that both tables start from
        /// the same look. The clear background keeps transparent parts transparent.
        /// </summary>
        static SKImage Paint(string picture, Vector2 size)
        {
            using var host = new HeadlessHost((int)size.X, (int)size.Y, _ =>
            {
                var camera = new SceneObject("Camera").Add(new Camera { Background = Color.Clear });
                new SceneObject("Sheet").Add(new Canvas { ReferenceSize = size, Camera = camera }).Object.Add(new Image(picture));
            });
            using var image = host.Picture();
            // These pixels belong to the image, which ends with this method, so the result has to
            // be a copy.
            using var pixels = image.PeekPixels();
            // What covers everything below it is copied four times as fast.
            return SKImage.FromPixelCopy(pixels.GetPixelColor(0, 0).Alpha == 255 ? pixels.WithAlphaType(SKAlphaType.Opaque) : pixels);
        }
    }
}
