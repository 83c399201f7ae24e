using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>A style to be chosen: its preview rises under the pointer, and has a ring and a tick when it is the chosen one.</summary>
public sealed class CustomizationButton : Control
{
    public const float CaptionHeight = 28;

    const float Rise = 3, Gap = 3, Ring = 6, Halo = 9, TickSize = 26;

    /// <summary>The corner of a card, as a share of its width.</summary>
    const float CornerShare = 0.09f;

    static readonly StateColors HaloColors = new()
    {
        Normal = Color.White.Alpha(0),
        Over = Color.White.Alpha(0.16f),
        Pressed = Color.White.Alpha(0.32f),
        Selected = Color.White.Alpha(0.45f),
        Disabled = Color.White.Alpha(0),
    };

    /// <summary>Shows whether the style is the chosen one.</summary>
    public required IndicatorViewBase Indicator { get; init; }

    /// <summary>What rises under the pointer.</summary>
    public required SceneObject Body { get; init; }

    /// <summary>Cuts the preview to the corners of a card.</summary>
    public required Mask? Mask { get; init; }

    public required Panel RingPanel { get; init; }

    public required Panel GapPanel { get; init; }

    /// <summary>Called when the player chooses the style.</summary>
    public event Action? Clicked;

    /// <summary>Called with an arrow key; returns whether the selection moved.</summary>
    public Func<Key, bool>? Stepping { get; set; }

    /// <param name="grid">Where the button takes its place.</param>
    /// <param name="name">What the style is called in the files.</param>
    /// <param name="captionKey">The text below the preview, if there is one.</param>
    /// <param name="isTable">Whether the preview is a piece of the table rather than a card.</param>
    /// <param name="preview">Fills the preview.</param>
    public static CustomizationButton Build(SceneObject grid, string name, string? captionKey, bool isTable, Action<SceneObject> preview)
    {
        var cell = grid.AddChild(name);
        cell.Add(new EmptyGraphic());
        if (captionKey != null) AddCaption(cell, captionKey);
        var body = cell.AddChild("Seat").Fill(bottom: captionKey == null ? 0 : CaptionHeight).AddChild("Body").Fill();
        body.Add(new LocalizedRectTransform());
        var halo = body.AddChild("Halo").Fill(-Halo, -Halo, -Halo, -Halo).Add(new Panel { TakesClicks = false }).Themed(CommonThemeColor.MainColor);
        var ring = body.AddChild("Ring").Fill(-Ring, -Ring, -Ring, -Ring);
        var ringPanel = ring.Add(new Panel { TakesClicks = false }).Themed(CommonThemeColor.MainColor);
        // The gap sets the ring off from a preview of the same green.
        var gap = ring.AddChild("Gap").Fill(Ring - Gap, Ring - Gap, Ring - Gap, Ring - Gap);
        var gapPanel = gap.Add(new Panel { TakesClicks = false }).Themed(UiElementsThemeColorKey.popup_background);
        var picture = body.AddChild("Preview").Fill();
        var mask = isTable ? picture.Add(new Mask()) : null;
        preview(picture);
        var tick = body.AddChild("Tick");
        tick.Anchor = new(1, 1);
        tick.Size = new(TickSize);
        tick.Add(new Panel(Color.White, TickSize) { TakesClicks = false, Border = Color.White, BorderWidth = 2 }).Themed(CommonThemeColor.MainColor);
        tick.AddIcon("check", 16, CommonThemeColor.Label4);
        return cell.Add(new CustomizationButton
        {
            Body = body,
            Mask = mask,
            RingPanel = ringPanel,
            GapPanel = gapPanel,
            Target = halo,
            Colors = HaloColors,
            Indicator = cell.Add(new IndicatorViewComposite(ring.Add(new ObjectActiveIndicator()), tick.Add(new ObjectActiveIndicator()))),
        });
    }

    protected override void Choose() => Clicked?.Invoke();

    protected override bool KeyPressed(Key key, Modifiers modifiers) => base.KeyPressed(key, modifiers) || Stepping?.Invoke(key) == true;

    protected override void ShowState()
    {
        base.ShowState();
        if (Object != null && IsActive)
            Body.MoveYTo(State is ControlState.Over or ControlState.Selected ? Rise : 0, 0.12).Ease(Ease.OutQuad).RealTime();
    }

    static void AddCaption(SceneObject cell, string key)
    {
        var caption = cell.AddText(key, ProjectFontStyle.FootnoteMedium, CommonThemeColor.Label2);
        caption.Align = new(0.5f, 0);
        caption.Wraps = false;
        caption.LeastSize = 10;
        caption.Object.Fill().Inset(Edge.Bottom, 0, CaptionHeight);
    }

    protected override void OnResized()
    {
        var corner = Object.Width * CornerShare;
        Mask?.Corner = corner;
        GapPanel.Corner = corner + Gap;
        RingPanel.Corner = corner + Ring;
        ((Panel)Target!).Corner = corner + Halo;
    }
}
