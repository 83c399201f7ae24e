using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>A row of postcards with page dots. It slides one of them into the middle, and the others recede beside it.</summary>
public sealed class PostcardStrip(ScrollView scrollRect, Row cardsLayout, DragListener dragListener, LumoPaginator paginator) : Component
{
    const double MoveSeconds = 0.33;
    const float DotsHeight = 28, SideMargin = 24, SmallestCard = 96;

    readonly List<PostcardStageView> cards = [];
    Motion? slide;

    /// <summary>Raised by a drag or the wheel, with 1 for the next postcard, -1 for the one before, and 0 for a drag that ended where it began.</summary>
    public event Action<int>? Swiped;

    /// <summary>Raised by a click that hit no tile.</summary>
    public event Action? MissClicked;

    public IReadOnlyList<PostcardStageView> Cards => cards;

    /// <summary>The index of the postcard in the middle, or on its way there.</summary>
    public int Index { get; private set; }

    public bool IsDraggable
    {
        get => scrollRect.Enabled;
        set => scrollRect.Enabled = value;
    }

    SceneObject Content => scrollRect.Content;

    /// <summary>The distance from one postcard to the next.</summary>
    float Pitch => cards.Count == 0 ? 0 : cards[0].Object.Width + cardsLayout.Spacing;

    /// <summary>Adds an empty strip that fills the window.</summary>
    public static PostcardStrip AddTo(SceneObject window)
    {
        var view = window.AddChild("Cards").Fill();
        var scroll = view.Add(new ScrollView { Horizontal = true, Vertical = false, Inertia = false, WheelStep = 0 });
        var layout = scroll.Content.Add(new Row { SetsWidth = false, SetsHeight = false });
        var dots = window.AddChild("Dots");
        dots.AnchorMin = new(0, 1);
        dots.AnchorMax = new(1, 1);
        dots.Height = DotsHeight;
        var strip = view.Add(new PostcardStrip(scroll, layout, view.Add(new DragListener()), LumoPaginator.Build(dots)));
        view.Add(new MissClick(() => strip.MissClicked?.Invoke()));
        return strip;
    }

    /// <summary>Replaces the postcards by those of an event; <paramref name="build"/> makes the one of a stage on an object.</summary>
    public void Fill(int eventId, int count, Func<SceneObject, int, PostcardStageView> build)
    {
        foreach (var old in cards) old.Object.Destroy();
        cards.Clear();
        for (var stage = 0; stage < count; stage++) cards.Add(build(Content.AddChild($"Postcard {stage + 1}"), stage));
        paginator.Initialize(count, eventId);
    }

    /// <summary>Gives the postcards their size, or as much of it as fits between the strips that are taken at the top and the bottom.</summary>
    public void Resize(float cardSize, float takenAtTop, float takenAtBottom)
    {
        var free = Object.Height - takenAtTop - PostcardStageView.CounterHeight - DotsHeight - takenAtBottom;
        var room = Math.Min(free, Object.Width - 2 * SideMargin);
        var size = MathF.Floor(Math.Max(SmallestCard, Math.Min(cardSize, room)));
        var side = MathF.Floor((Object.Width - size) / 2);
        var top = MathF.Floor(takenAtTop + (free - size) / 2);
        cardsLayout.Padding = new(side, 0, side, top);
        cardsLayout.Spacing = Math.Clamp(side / 2, 12, 40);
        paginator.Object.Y = -(top + size + PostcardStageView.CounterHeight + DotsHeight / 3);
        foreach (var card in cards) card.Resize(size);
        Content.Arrange();
        SlideTo(Index, withAnimation: false);
    }

    public void SlideTo(int index, bool withAnimation)
    {
        Index = index;
        paginator.SetActiveDot(index);
        slide?.Kill();
        scrollRect.Stop();
        if (withAnimation) slide = Content.MoveXTo(-index * Pitch, MoveSeconds).RealTime();
        else Content.X = -index * Pitch;
        Recede();
    }

    protected override void OnCreated()
    {
        scrollRect.Scrolled += Recede;
        dragListener.DragStarted += () => slide?.Kill();
        dragListener.DragEnded += direction => Swiped?.Invoke(direction);
        dragListener.Wheeled += direction => Swiped?.Invoke(direction);
    }

    void Recede()
    {
        for (var i = 0; i < cards.Count; i++) cards[i].Recede(i + Content.X / Pitch);
    }

    sealed class MissClick(Action clicked) : Component, IClickable
    {
        void IClickable.Clicked(Pointer pointer) => clicked();
    }
}
