/*
 * Checks what is drawn, mostly by the colours of single pixels in a picture of a sheet of 100 by
 * 100. Show fills such a sheet with one graphic, and AssertColor compares a pixel with some
 * tolerance. A Witness paints nothing but notes when and where it is drawn, for tests about order,
 * place and omission. Host.Picture gives a finished picture at once, whereas the tests that set
 * Host.Canvas draw like a window, frame by frame, and have to wait for pictures prepared on other
 * threads.
 */
using System.Numerics;
using Corvane.Stages;
using SkiaSharp;

namespace Corvane.Tests;

public class DrawingTests
{
    /// <summary>
    /// Ground is the colour of a bare sheet, so finding it means that nothing was drawn there.
    /// </summary>
    static readonly Color Red = new(1, 0, 0), Blue = new(0, 0, 1), Ground = "#F3F5F3";

    /// <summary>Notes each time that it is drawn, and where.</summary>
    sealed class Witness : Graphic
    {
        public List<Vector2> Corners { get; } = [];

        /// <summary>
        /// The translation is where the graphic's own origin lands on the canvas, in pixels.
        /// </summary>
        protected override void Draw(Painter painter) => Corners.Add(painter.Matrix.Translation);
    }

    /// <summary>A sheet of 100 by 100 pixels with one graphic over all of it.</summary>
    static Sheet Show(Graphic graphic)
    {
        // The caller has to dispose of the sheet.
        var sheet = new Sheet(100, 100);
        sheet.Host.Do(() => sheet.Root.AddChild("Graphic").Fill().Add(graphic));
        return sheet;
    }

    /// <summary>
    /// 4 by 4 pixels of 4 bytes, all 255: opaque white, which takes on exactly the colour it is
    /// multiplied by.
    /// </summary>
    static Picture White() => Picture.FromPixels([.. Enumerable.Repeat((byte)255, 4 * 4 * 4)], 4, 4);

    static void AssertColor(Color expected, SKImage image, int x, int y, string what = "")
    {
        using var pixels = image.PeekPixels();
        var (found, wanted) = (pixels.GetPixelColor(x, y), SKColor.Parse(expected.ToString()));
        // The channel that is furthest off decides, and may differ by 6 of 255, which leaves room
        // for rounding and blending. Alpha is not compared.
        var far = Math.Max(Math.Abs(found.Red - wanted.Red), Math.Max(Math.Abs(found.Green - wanted.Green), Math.Abs(found.Blue - wanted.Blue)));
        Assert.True(far <= 6, $"{found} instead of {wanted} at {x}, {y} {what}");
    }

    /// <summary>
    /// The numbers are pixels, with y counted from the top. The middle colour's 0.8 is counted from
    /// the bottom, so it lies at 20 from the top. Corners takes the upper right one second, and
    /// halfway between two red and two blue corners both are at 0.5.
    /// </summary>
    public static TheoryData<string, Gradient, int, int, Color> Gradients => new()
    {
        { "first above", Gradient.Linear(Red, Blue), 50, 1, Red },
        { "second below", Gradient.Linear(Red, Blue), 50, 98, Blue },
        { "first on the right", Gradient.Linear(Red, Blue, 90), 98, 50, Red },
        { "second on the left", Gradient.Linear(Red, Blue, 90), 1, 50, Blue },
        { "middle colour at its height", Gradient.Vertical(Red, Color.White, Blue, 0.8f), 50, 20, Color.White },
        { "upper right corner", Gradient.Corners(Blue, Red, Blue, Blue), 99, 0, Red },
        { "between the corners", Gradient.Corners(Red, Red, Blue, Blue), 50, 50, new(0.5f, 0, 0.5f) },
    };

    [Theory]
    [MemberData(nameof(Gradients))]
    public void Gradients_run_over_panels_and_pictures(string what, Gradient gradient, int x, int y, Color expected)
    {
        foreach (var graphic in (Graphic[])[new Panel { Gradient = gradient }, new Image(White()) { Gradient = gradient }])
        {
            using var sheet = Show(graphic);
            using var image = sheet.Host.Picture();
            AssertColor(expected, image, x, y, what);
        }
    }

    /// <summary>
    /// A radial fill sweeps from its origin around the centre: half a turn clockwise from the top
    /// covers the right side, and from the bottom the left. The pixels looked at lie well away from
    /// the border between the halves.
    /// </summary>
    [Theory]
    [InlineData(ImageFill.Horizontal, Edge.Left, true, "left")]
    [InlineData(ImageFill.Horizontal, Edge.Right, true, "right")]
    [InlineData(ImageFill.Radial, Edge.Top, true, "right")]
    [InlineData(ImageFill.Radial, Edge.Top, false, "left")]
    [InlineData(ImageFill.Radial, Edge.Bottom, true, "left")]
    public void A_half_filled_image_shows_one_half(ImageFill fill, Edge origin, bool clockwise, string half)
    {
        using var sheet = Show(new Image(White()) { Color = Red, Fill = fill, Origin = origin, Clockwise = clockwise, Amount = 0.5f });
        using var image = sheet.Host.Picture();
        AssertColor(half == "left" ? Red : Ground, image, 20, 60);
        AssertColor(half == "right" ? Red : Ground, image, 80, 60);
    }

    [Fact]
    public void Colours_and_alphas_are_multiplied_and_cut_only_when_drawn()
    {
        // Red is 4, far above what can be shown. It is cut to 1 only in drawing, and the group's
        // alpha then mixes the result half and half with the ground.
        var graphic = new Image(White()) { Color = new(4, 0.5f, 0) };
        using var sheet = Show(graphic);
        sheet.Host.Do(() => sheet.Root.Add(new Group { Alpha = 0.5f }));
        using (var image = sheet.Host.Picture()) AssertColor(Color.Lerp(Ground, new(1, 0.5f, 0), 0.5f), image, 50, 50);
        // 4 times 0.25 is 1, so the picture stays the same. Had the 4 been cut when it was set,
        // red would now be 0.25.
        sheet.Host.Do(() => graphic.Color *= new Color(0.25f, 1, 1));
        using (var image = sheet.Host.Picture()) AssertColor(Color.Lerp(Ground, new(1, 0.5f, 0), 0.5f), image, 50, 50);
    }

    [Fact]
    public void A_missing_picture_is_seen_and_logged_with_its_path()
    {
        using var sheet = Show(new Image("pictures/never-drawn"));
        var lines = new List<string>();
        // The listener comes after the image was made and still gets the line: the picture is
        // missed when it is drawn, not before. Find, by contrast, answers with null.
        sheet.Host.Stage.Log.Written += entry => lines.Add(entry.Text);
        using var image = sheet.Host.Picture();
        AssertColor("#D23AC8", image, 50, 50);
        Assert.Contains("pictures/never-drawn", Assert.Single(lines));
        Assert.Null(Picture.Find("pictures/never-drawn"));
    }

    [Fact]
    public void A_loaded_picture_is_shared_until_nobody_uses_it()
    {
        var picture = Picture.Load("pictures/icons/crown");
        Assert.Equal(("crown", new Vector2(24)), (picture.Name, picture.Size));
        // The variable above still holds the picture, so it counts as used, and the next Load must
        // return the same object rather than a second copy.
        Picture.ReleaseUnused();
        Assert.Same(picture, Picture.Load("pictures/icons/crown"));
        Assert.Contains(Picture.Load("pictures/icons/crown"), Picture.LoadAll("pictures/icons"));
    }

    [Fact]
    public void In_a_window_pictures_come_from_other_threads_and_then_nothing_is_drawn_until_something_moves()
    {
        using var surface = SKSurface.Create(new SKImageInfo(100, 100));
        using var sheet = Show(new Image(Picture.FromPixels([255, 0, 0, 255], 1, 1)));
        sheet.Host.Canvas = surface.Canvas;
        // The picture is made ready on another thread in real time, so frames are run until its
        // red appears, however many that takes.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            sheet.Host.Advance();
            using var shot = surface.Snapshot();
            using var pixels = shot.PeekPixels();
            return pixels.GetPixelColor(50, 50) == SKColors.Red;
        }, RealTime.Patience));
        // After a moment to settle, a whole second passes without one frame drawn.
        sheet.Host.Advance(0.1);
        var drawn = sheet.Host.FramesDrawn;
        sheet.Host.Advance(1);
        Assert.Equal(drawn, sheet.Host.FramesDrawn);
        sheet.Host.Do(() => sheet.Root.Children[0].X += 5);
        sheet.Host.Advance(1);
        // A single move is worth one or two frames, not a second full of them.
        Assert.InRange(sheet.Host.FramesDrawn - drawn, 1, 2);
    }

    /// <summary>A drawing without a box of its own shows more of its pattern when it is larger: a small one stretched would be another picture.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_new_picture_never_shows_a_piece_of_itself_enlarged(bool replacesAnother)
    {
        // The blue edge is 10 wide at any size of the drawing, so a drawing 10 wide is blue all
        // over, while one 100 wide is white in the middle.
        const string blueEdge = """<svg xmlns="http://www.w3.org/2000/svg" width="100" height="100"><rect width="100%" height="100%" fill="#fff"/><rect width="10" height="100%" fill="#00f"/></svg>""";
        using var surface = SKSurface.Create(new SKImageInfo(100, 100));
        var image = new Image(replacesAnother ? Picture.FromPixels([255, 0, 0, 255], 1, 1) : null);
        using var sheet = Show(image);
        sheet.Host.Canvas = surface.Canvas;
        // The old picture has to be on screen first, or there would be nothing to replace.
        if (replacesAnother) Assert.True(SpinWait.SpinUntil(() => Next() == SKColors.Red, RealTime.Patience));

        var picture = Picture.FromSvg(blueEdge);
        // Has a small version ready, which is the temptation: stretched to 100 it would make the
        // middle blue.
        picture.PaintAhead(width: 10);
        sheet.Host.Do(() => image.Picture = picture);

        var frames = 0;
        Assert.True(SpinWait.SpinUntil(() =>
        {
            var seen = Next();
            // While the new picture is not ready, the old one may stay. With no old one, the very
            // first frame must be white already, for the bare ground fails here too.
            Assert.True(seen == SKColors.White || (replacesAnother && seen == SKColors.Red), $"{seen} was seen.");
            // At least ten frames are watched, so that a wrong one after the first white one is
            // noticed as well.
            return ++frames >= 10 && seen == SKColors.White;
        }, RealTime.Patience));

        SKColor Next()
        {
            sheet.Host.Advance();
            using var shot = surface.Snapshot();
            using var pixels = shot.PeekPixels();
            return pixels.GetPixelColor(50, 50);
        }
    }

    [Fact]
    public void Parts_that_move_together_keep_their_distance_on_whole_pixels()
    {
        using var surface = SKSurface.Create(new SKImageInfo(100, 100));
        using var sheet = new Sheet(100, 100);
        sheet.Host.Canvas = surface.Canvas;
        var (card, parts) = sheet.Host.Do(() =>
        {
            var whole = sheet.Root.AddChild("Card");
            return (whole, (Witness[])[Part(0.2f), Part(7.7f)]);

            Witness Part(float x)
            {
                var part = whole.AddChild("Part");
                // The fractions are chosen so that rounding each part by itself would change the
                // distance: 0.2 and 7.7 round to 0 and 8, but moved by 0.37 they round to 1 and 8.
                part.Position = new(x, x);
                return part.Add(new Witness());
            }
        });
        sheet.Host.Advance(0.1);
        // Forgets the frames before the movement, so that only places on the way are compared.
        foreach (var part in parts) part.Corners.Clear();
        for (var i = 0; i < 20; i++)
        {
            sheet.Host.Do(() => card.Position += new Vector2(0.37f, 0.61f));
            sheet.Host.Advance();
        }
        // Zip pairs the notes of the same frame. One distinct difference means that the distance
        // never changed.
        Assert.Single(parts[0].Corners.Zip(parts[1].Corners, (a, b) => b - a).Distinct());
        Assert.All(parts[0].Corners, c => Assert.Equal(new(MathF.Round(c.X), MathF.Round(c.Y)), c));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(90)]
    [InlineData(180)]
    [InlineData(270)]
    public void Pictures_end_sharply_when_they_rest_upright(float angle)
    {
        using var sheet = new Sheet(100, 100);
        sheet.Host.Do(() =>
        {
            // 20 wide and 0.3 off the middle, the square would reach from 40.3 to 60.3 and leave
            // mixed colours at its edges. At rest it is moved to whole pixels, so 40 to 59 are
            // fully red and 39 and 60 are bare, at each quarter turn.
            var turned = sheet.Root.AddChild("Turned");
            (turned.Size, turned.Position, turned.Angle) = (new(20), new(0.3f, 0.4f), angle);
            turned.Add(new Image(White()) { Color = Red });
        });
        using var image = sheet.Host.Picture();
        foreach (var (x, y) in ((int, int)[])[(40, 40), (59, 40), (40, 59), (59, 59)]) AssertColor(Red, image, x, y);
        foreach (var (x, y) in ((int, int)[])[(39, 50), (60, 50), (50, 39), (50, 60)]) AssertColor(Ground, image, x, y);
    }

    [Fact]
    public void What_a_full_opaque_panel_hides_is_not_drawn()
    {
        var behind = new Witness();
        using var sheet = Show(behind);
        var panel = sheet.Host.Do(() => sheet.Root.AddChild("Screen").Fill().Add(new Panel(Blue)));
        // The picture itself is not needed, only the drawing that it causes.
        sheet.Host.Picture().Dispose();
        Assert.Empty(behind.Corners);
        // Half transparent, the panel no longer hides what is behind it, which is now drawn
        // exactly once.
        sheet.Host.Do(() => panel.Color = Blue.Alpha(0.5f));
        sheet.Host.Picture().Dispose();
        Assert.Single(behind.Corners);
    }

    [Fact]
    public void A_mask_cuts_to_the_shape_of_a_graphic()
    {
        using var sheet = Show(new Panel(Red));
        sheet.Host.Do(() =>
        {
            // Corners of 50 on a sheet of 100 make a circle. The pixel at (3, 3) is about 66 from
            // the middle and so is cut away, while the white shape itself does not cover the red.
            var shape = new Panel(Color.White, 50);
            sheet.Root.Add(new Mask { Shape = shape });
            sheet.Root.Add(shape);
        });
        using var image = sheet.Host.Picture();
        AssertColor(Red, image, 50, 50);
        AssertColor(Ground, image, 3, 3);
    }

    [Fact]
    public void A_second_camera_takes_a_picture_of_chosen_layers_cut_to_pixels()
    {
        using var sheet = new Sheet(100, 100);
        sheet.Host.Do(() =>
        {
            // The first camera sees 10 units: one of them is 10 pixels.
            var card = new SceneObject("Card") { Size = new(10, 2), Position = new(0, 4), Layer = 2 };
            card.Add(new Panel(Red));
            // Large enough to fill the whole view, but on another layer than the one the camera
            // sees. Were it not left out, the lower part of the picture would be blue.
            var button = new SceneObject("Button") { Size = new(10) };
            button.Add(new Panel(Blue));
            var camera = new SceneObject("Second") { Active = false }.Add(new Camera { Sees = 2 });
            // The rectangle is in pixels counted from below. The card covers heights 80 to 100, so
            // the picture, which goes from 70 to 100, is red in its upper 20 rows and empty in the
            // lower 10.
            var picture = camera.TakePicture(new(new(0, 70), new(40, 100)));
            Assert.Equal(new(40, 30), picture.Size);
            // With the originals gone, red can only come from the picture taken. Stretched over
            // the sheet, its red ends at about 67 from the top, and the white panel shows through
            // below.
            card.Destroy();
            button.Destroy();
            var shown = sheet.Root.AddChild("Shown").Fill();
            shown.Add(new Panel(Color.White));
            shown.Add(new Image(picture));
        });
        using var image = sheet.Host.Picture();
        AssertColor(Red, image, 50, 10);
        AssertColor(Color.White, image, 50, 90);
    }

    [Fact]
    public void Particles_fly_for_their_time_and_can_be_played_again()
    {
        var particles = new Particles(new() { Picture = White(), AtOnce = 10, Duration = 0.5f, Life = (0.5f, 1), Speed = (10, 20) });
        using var sheet = Show(particles);
        // The second round shows that playing to the end leaves nothing behind that would prevent
        // another start.
        for (var round = 0; round < 2; round++)
        {
            sheet.Host.Do(particles.Play);
            // The shortest life is 0.5 seconds, so after 0.4 all particles still fly.
            sheet.Host.Advance(0.4);
            Assert.True(particles.IsPlaying);
            sheet.Host.Advance(particles.Duration);
            Assert.False(particles.IsPlaying);
        }
        sheet.Host.Do(particles.Play);
        sheet.Host.Advance(0.1);
        sheet.Host.Do(() =>
        {
            // Stop lets the particles in the air fly on, so it still counts as playing. Clear
            // removes them at once.
            particles.Stop();
            Assert.True(particles.IsPlaying);
            particles.Clear();
            Assert.False(particles.IsPlaying);
        });
    }
}
