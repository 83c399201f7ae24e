/*
 * Registers and loads one scene that tries out the stage: 52 cards on felt, a bar with three
 * buttons, and a sheet that plays the sounds. Start adds the scene, and Build fills its canvas,
 * first with the pack and then with the Table component that numbers and places the cards. The
 * buttons call back into Table or open the sheet, while each DemoCard handles its own clicks and
 * drags. Cards keep their number in Place, because their order in the pack changes whenever one is
 * brought to the front.
 */
using System.Numerics;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.Game.App;

/// <summary>What the stage can do, until the game is there: felt, a pack of cards to play with, and a sheet of sounds.</summary>
public static class Demo
{
    static readonly string[] ranks = ["A", "2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K"];

    public static void Start(Stage stage)
    {
        stage.Scenes.Add("Demo", scene =>
        {
            var camera = scene.Root.AddChild("Camera").Add(new Camera());
            scene.Root.AddChild("Canvas", canvas =>
            {
                canvas.Add(new Canvas { Camera = camera });
                Build(canvas);
            });
        });
        stage.Scenes.Load("Demo");
    }

    static void Build(SceneObject canvas)
    {
        canvas.AddChild("Felt").Fill().Add(new Image("pictures/backgrounds/1"));
        // The margin of 104 keeps the cards clear of the bar, which takes up 20 + 68 = 88 at the
        // bottom edge.
        var pack = canvas.AddChild("Pack").Fill(24, 104, 24, 24);
        // Read once, outside the loops, since all 52 faces are made from this one drawing.
        var ace = File.ReadAllText(Path.Combine(canvas.Stage.Host.AssetsFolder, "pictures/faces/1.svg"));
        foreach (var suit in "SHCD")
            foreach (var rank in ranks)
                pack.AddChild($"{rank}{suit}").Add(new DemoCard(Picture.FromSvg(FacePicture.Of(ace, rank, suit))));
        var bar = canvas.AddChild("Bar");
        bar.Inset(Edge.Bottom, 20, 68);
        bar.Width = 320;
        bar.Add(new Panel("#062A239E", 34));
        bar.Add(new Row { Padding = Margins.All(4), StretchesWidth = true, StretchesHeight = true });
        // Comes after the cards are added, since Table numbers those it finds when it is created.
        // It sits on the canvas object because OnResized looks for the Canvas there.
        var table = canvas.Add(new Table(pack));
        Sign(bar, "restart", "Lay out", () => table.LayOut(0.5));
        Sign(bar, "rotate", "Turn over", () => table.TurnOver());
        Sign(bar, "sound", "Sounds", () => Sounds(canvas));
    }

    /// <summary>A button with a white sign above its name.</summary>
    static void Sign(SceneObject bar, string icon, string name, Action act)
    {
        var button = bar.AddChild(name);
        button.Add(new Panel(Color.Clear, 30));
        var sign = button.AddChild("Sign");
        (sign.Size, sign.Y) = (new(28), 9);
        sign.Add(new Image($"pictures/icons/{icon}") { TakesClicks = false });
        var text = button.AddChild("Text").Fill();
        text.Add(new Caption { Text = name, Size = 13, Weight = 500, Color = Color.White.Alpha(0.85f), Align = new(0.5f, 0), Margins = Margins.All(6), TakesClicks = false });
        button.Add(new Button { Target = sign.Get<Image>() }).Clicked += act;
    }

    /// <summary>Opens a sheet that lists every sound of the game; a click plays it.</summary>
    static void Sounds(SceneObject canvas)
    {
        var popup = canvas.AddChild("Popup").Fill();
        var shade = popup.Add(new Panel(Color.Black.Alpha(0)));
        shade.FadeTo(0.35f, 0.2);
        var sheet = popup.AddChild("Sheet");
        sheet.Size = new(400, 520);
        sheet.Add(new Panel(Color.White, 20) { Shadow = new(30, 8, Color.Black.Alpha(0.25f)) });
        sheet.Add(new Column { Padding = new(24, 24, 20, 24), Spacing = 16, StretchesWidth = true });
        sheet.AddChild("Title").Add(new Caption { Text = "Sounds", Size = 22, Weight = 700, Color = "#1B2230", Align = new(0.5f) });
        var view = sheet.AddChild("List");
        view.Add(new SizeHint { FlexibleHeight = 1 });
        var list = view.Add(new ScrollView()).Content;
        list.Add(new Column { Spacing = 4, StretchesWidth = true });
        var source = sheet.Add(new SoundSource());
        foreach (var file in Directory.GetFiles(Path.Combine(canvas.Stage.Host.AssetsFolder, "sounds"), "*.wav").Order(StringComparer.Ordinal))
        {
            var name = Path.GetFileNameWithoutExtension(file);
            Push(list, name, "#F3F5F3", "#1B2230", () =>
            {
                source.Clip = Clip.Load("sounds/" + name);
                source.Play();
            });
        }
        Push(sheet, "Done", "#14705A", "#FFFFFF", () =>
        {
            shade.FadeTo(0, 0.2);
            // The popup is destroyed only when the slide has ended, or the sheet would vanish
            // before it moved.
            sheet.MoveYTo(-canvas.Height, 0.25).Ease(Ease.InCubic).OnEnded(popup.Destroy);
        });
        sheet.Y = -canvas.Height;
        sheet.MoveYTo(0, 0.35).Ease(Ease.OutCubic);
    }

    static void Push(SceneObject parent, string name, Color ground, Color ink, Action act)
    {
        var button = parent.AddChild(name);
        button.Add(new Panel(ground, 14));
        button.Add(new SizeHint { PreferredHeight = 48 });
        button.AddChild("Text").Fill().Add(new Caption { Text = name, Size = 17, Weight = 600, Color = ink, Align = new(0.5f), TakesClicks = false });
        button.Add(new Button()).Clicked += act;
    }

    /// <summary>Lays the cards out in rows that suit the window.</summary>
    sealed class Table(SceneObject pack) : Component
    {
        /// <summary>
        /// The pack's size at the last resize. It starts at zero, so the first real size lays the
        /// cards out.
        /// </summary>
        Vector2 laidOutFor;

        public void LayOut(double seconds)
        {
            var cards = pack.GetAllBelow<DemoCard>().OrderBy(c => c.Place).ToList();
            // Suits lie in rows in a wide window, and as piles in a tall one.
            var wide = Stage.Screen.IsWide;
            var (across, down) = wide ? (13, 4) : (4, 13);
            // A pack 1300 wide in a wide window has cells of 100 and cards of 90 by 126; the
            // missing tenth is the gap between columns.
            var width = pack.Width / across * 0.9f;
            var size = new Vector2(width, width * 1.4f);
            for (var i = 0; i < cards.Count; i++)
            {
                var card = cards[i].Object;
                var (column, row) = wide ? (i % 13, i / 13) : (i / 13, i % 13);
                // Places count from the middle of the pack, hence the half size taken off. Rows
                // spread from edge to edge: with a height of 576 and cards 126 high, four rows
                // step by 150, from 225 down to -225. Cards overlap where the step is less than
                // their height.
                var place = new Vector2((column + 0.5f) * pack.Width / across, pack.Height - size.Y / 2 - row * (pack.Height - size.Y) / (down - 1)) - pack.Size / 2;
                // Done in the order of Place, so that in a pile each later card covers the one
                // before, whatever was dragged to the front.
                card.MoveToFront();
                card.Size = size;
                // A resize passes 0 and places the cards at once. Otherwise they start 0.006 s
                // apart, the last after 51 * 0.006 = 0.306 s.
                if (seconds == 0) card.Position = place;
                else card.MoveTo(place, seconds).Delay(i * 0.006).Ease(Ease.OutCubic);
                card.AngleTo(0, seconds);
            }
        }

        /// <summary>
        /// Turns each card from the side it shows, so a mixed pack stays mixed.
        /// </summary>
        public void TurnOver()
        {
            foreach (var card in pack.GetAllBelow<DemoCard>()) card.TurnOver(card.Place * 0.006);
        }

        protected override void OnCreated()
        {
            var cards = pack.GetAllBelow<DemoCard>();
            for (var i = 0; i < cards.Count; i++) cards[i].Place = i;
        }

        protected override void OnResized()
        {
            var canvas = Get<Canvas>()!;
            canvas.ReferenceSize = Stage.Screen.IsWide ? new(1000, 700) : new(480, 800);
            // Cards that were dragged away stay put unless the pack's size has changed. The
            // reference size is set first because it can change that size.
            if (laidOutFor != pack.Size) LayOut(0);
            laidOutFor = pack.Size;
        }
    }
}
