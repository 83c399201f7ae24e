/*
 * Builds the objects that results screens fill, and fits them to the window. Build makes the tree;
 * the Add methods then put in a board or prize, rows and buttons. Each late update compares the
 * room and the content's height with those last arranged for, and calls Arrange if either differs.
 * Arrange takes its sizes from ResultsMetrics, moves the frame between the scrolling column and
 * the room, and leaves the placing to PlaceSideBySide or PlaceInMiddle.
 */
using System.Numerics;
using Corvane.Game.Adapters;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>
/// The template of every results screen. In a tall window the score, the picture, the details and the widget scroll above the buttons;
/// in a wide one the picture stands beside all the rest.
/// </summary>
public sealed class ResultsLayout(ResultsColors colors, bool isTablet) : Component
{
    const float WidestColumn = 344, LeastMargin = 16;

    (Vector2 Room, float Content) arrangedFor;
    /// <summary>
    /// Height divided by width. It stays 1, a square, for a prize or a missing picture. Only
    /// Arrange reads it, so a change alone moves nothing.
    /// </summary>
    float pictureAspect = 1;
    ResultsRows? rows;

    public required WinScreenBackground Background { get; init; }

    /// <summary>Fades everything but the ground.</summary>
    public required Group WinLayer { get; init; }

    public required ResultsHead Head { get; init; }

    /// <summary>The place of the board picture, or of the prize.</summary>
    public required SceneObject Frame { get; init; }

    /// <summary>The statistics or the records; off until <see cref="AddRows"/> is called.</summary>
    public required ResultsBlock Details { get; init; }

    /// <summary>The column for the widgets of other modules; off while it is empty.</summary>
    public required ResultsBlock Widgets { get; init; }

    public required ResultsBlock Buttons { get; init; }
    public required NHSScrollHandler Scrolling { get; init; }
    public BoardPicture? Board { get; private set; }

    /// <summary>Whether a phone shows everything smaller.</summary>
    public bool IsCompressed { get; set; }

    public required SceneObject Room { private get; init; }
    public required SceneObject Side { private get; init; }
    public required SceneObject Slot { private get; init; }
    public required SceneObject ButtonStack { private get; init; }
    public required Particles Fireworks { private get; init; }

    /// <summary>
    /// A square room counts as tall.
    /// </summary>
    bool IsWide => Room.Width > Room.Height;

    /// <summary>What the light and the fireworks are centred on.</summary>
    SceneObject Focus => IsWide && Board != null ? Head.Number.Object : Frame;

    public static ResultsLayout Build(SceneObject window, ResultsColors colors, bool isTablet)
    {
        // The ground is added before the layer of results, so fading WinLayer leaves it untouched.
        var ground = window.Fill().AddChild("Ground").Fill();
        var layer = window.AddChild("Results").Fill();
        var background = WinScreenBackground.Build(ground, layer, colors);
        var room = layer.AddChild("Room").Fill();
        room.Add(new CorvaneSafeArea());

        var side = room.AddChild("Side");
        side.Add(new Column { StretchesWidth = true, Align = new(0.5f), Padding = new(Bottom: LeastMargin) });
        var view = side.AddChild("Scroll");
        // With no least height the view can shrink when the column runs out of room, and the
        // results scroll while the buttons keep their place; with no flexible height it does not
        // grow beyond its content.
        view.Add(new SizeHint { MinHeight = 0, FlexibleHeight = 0 });
        var scroll = view.Add(new ScrollView());
        scroll.Content.Add(new Column { StretchesWidth = true });
        var head = ResultsHead.Build(scroll.Content);
        // Keeps the frame's place in the scrolling column. The frame is a child of its own, so
        // that Arrange can take it out in a wide window.
        var slot = scroll.Content.AddChild("Slot");
        slot.Add(new SizeHint());
        var frame = slot.AddChild("Frame");
        var details = ResultsBlock.Build(scroll.Content, "Details", isActive: false);
        var widgets = ResultsBlock.Build(scroll.Content, "Widgets", isActive: false);
        var buttons = ResultsBlock.Build(side, "Foot");

        return window.Add(new ResultsLayout(colors, isTablet)
        {
            Background = background,
            WinLayer = layer.Add(new Group()),
            Head = head,
            Frame = frame,
            Details = details,
            Widgets = widgets,
            Buttons = buttons,
            Scrolling = NHSScrollHandler.Build(scroll, layer, colors.Ground, frame, details.Object, background),
            Room = room,
            Side = side,
            Slot = slot,
            ButtonStack = buttons.Object.AddButtons(),
            Fireworks = window.AddChild("Fireworks").Add(new Particles(Confetti) { TakesClicks = false }),
        });
    }

    /// <summary>Puts a picture of the board into the frame. It is freed with the screen.</summary>
    public BoardPicture AddBoard(Picture? picture)
    {
        // A picture of 1000 by 800 gives 0.8. Without a picture the old value stays.
        if (picture != null) pictureAspect = picture.Size.Y / picture.Size.X;
        return Board = BoardPicture.Build(Frame.AddChild("Board").Fill(), picture, colors.Shadow ?? colors.Ground);
    }

    /// <summary>Puts the picture of what was won into the frame.</summary>
    public SceneObject AddPrize(Picture picture)
    {
        const float inset = 0.14f;
        // The anchors leave 14% free on each side, so the prize takes the middle 72% of the frame
        // and follows its size.
        var prize = Frame.AddChild("Prize").Fill();
        prize.AnchorMin = new(inset);
        prize.AnchorMax = new(1 - inset);
        prize.Add(new Image(picture) { TakesClicks = false });
        return prize;
    }

    public ResultsRows AddRows()
    {
        // Build leaves the block off, so that a screen without rows has no empty column.
        Details.Object.Active = true;
        return rows = ResultsRows.Build(Details.Object, PanelColor);
    }

    /// <summary>Adds the one thing to do next.</summary>
    public Button AddMainButton(string key, Action clicked) => ButtonStack.AddColoredButton(key, Color.White, colors.Ground, clicked);

    public Button AddSecondButton(string key, Action clicked) => ButtonStack.AddColoredButton(key, PanelColor, Color.White, clicked);

    /// <summary>Lets confetti fly and the rays turn for a while.</summary>
    public void Celebrate()
    {
        // The place is read once at the start; confetti already in the air does not follow a later
        // scroll or resize.
        Fireworks.Object.WorldPosition = Focus.WorldPosition;
        Fireworks.Play();
        Background.TurnRays();
    }

    protected override void OnLateUpdate()
    {
        // Arranging changes spacing and sizes, which can change the content's height; the
        // comparison then fails again and another pass follows, until the height settles.
        if (arrangedFor != (Room.Size, Scrolling.Scroll.Content.Height)) Arrange();
        // Done at every late update, since the focus also moves when the results scroll.
        Background.Light(Focus);
    }

    /// <summary>
    /// The layout owns the board's picture, so whoever passes one to AddBoard must not use it after
    /// this screen is gone.
    /// </summary>
    protected override void OnDestroyed() => Board?.Picture?.Free();

    Color PanelColor => colors.Panel ?? Color.Black.Alpha(0.28f);

    static Spray Confetti => new()
    {
        Picture = "pictures/table/confetti",
        Colors = [Felt.Gold, Felt.PaleGold, Color.White],
        AtOnce = 70,
        Duration = 0.1f,
        Life = (1.2f, 2.2f),
        Size = (8, 15),
        Direction = (-10, 190),
        Speed = (160, 620),
        Drag = 0.88f,
        Pull = new(0, -260),
        Spin = (-240, 240),
        Tumble = (180, 540),
    };

    void Arrange()
    {
        var room = Room.Size;
        var content = Scrolling.Scroll.Content.Height;
        arrangedFor = (room, content);
        var metrics = ResultsMetrics.For(room, pictureAspect, isTablet, IsCompressed);
        // The height follows from the width: 300 wide at an aspect of 0.8 gives 240. The slot and
        // both placing methods read this size, so it is set first.
        Frame.Size = new(metrics.GameViewWidth, MathF.Round(metrics.GameViewWidth * pictureAspect));
        Board?.BorderSize = metrics.BorderSize;
        Head.Number.Size = metrics.NumberSize;
        Head.Arrange(metrics.IsLow);
        rows?.Arrange(metrics.IsLow);
        Background.RaysScale = metrics.RaysScale;

        var lines = Scrolling.Scroll.Content.Get<Column>()!;
        lines.Spacing = metrics.Spacing;
        lines.Padding = new(Top: LeastMargin);
        // In a wide window with neither details nor widgets, only the head stands above the
        // buttons, and they get twice the usual distance from it.
        var followsText = IsWide && !Details.IsActive && !Widgets.IsActive;
        Side.Get<Column>()!.Spacing = followsText ? 2 * metrics.Spacing : metrics.Spacing;
        // The view asks for just the height of its content, so short results leave no gap above
        // the buttons.
        Scrolling.Get<SizeHint>()!.PreferredHeight = content;

        // The slot is off in a wide window, where it would keep an empty space among the texts.
        Slot.Active = !IsWide;
        Slot.Get<SizeHint>()!.PreferredHeight = Frame.Height;
        Scrolling.ShrinksPicture = !IsWide;
        // The frame changes parent before it is placed, because its position is counted from the
        // new parent.
        Frame.SetParent(IsWide ? Room : Slot, keepWorld: false);
        if (IsWide) PlaceSideBySide(room);
        else PlaceInMiddle(room);
        // Sizes that follow from these are known after the next layout.
        Stage.FrameWithin(0);
    }

    void PlaceSideBySide(Vector2 room)
    {
        // Four least margins are kept free, so the gap below cannot fall under 64 / 3, about 21,
        // unless the width itself is cut.
        var width = MathF.Min(WidestColumn, room.X - Frame.Width - 4 * LeastMargin);
        // What is left is shared among the two edges and the middle. In a room 1000 wide with a
        // frame of 400, the column gets 344 and the gap is 256 / 3, about 85; the frame then
        // stands at -215 and the column at 243. Above 112 the gap stops growing, and the pair
        // stays together in the middle.
        var gap = MathF.Min((room.X - Frame.Width - width) / 3, 112);
        Frame.Position = new(MathF.Round(-(width + gap) / 2), 0);
        Side.Position = new(MathF.Round((Frame.Width + gap) / 2), 0);
        Side.Size = new(width, room.Y);
    }

    void PlaceInMiddle(Vector2 room)
    {
        Frame.Position = Side.Position = Vector2.Zero;
        // The column may be 40 wider here, up to 384: a room of 390 gives 358, one of 600 gives
        // 384.
        Side.Size = new(MathF.Min(WidestColumn + 40, room.X - 2 * LeastMargin), room.Y);
    }
}
