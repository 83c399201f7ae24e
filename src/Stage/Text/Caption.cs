using System.Numerics;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>What happens to text that its rectangle can't hold.</summary>
public enum Overflow
{
    /// <summary>It is drawn beyond the edges.</summary>
    Spill,

    /// <summary>It ends with "…".</summary>
    Ellipsis,

    /// <summary>It is cut at the edges.</summary>
    Cut,
}

/// <summary>
/// Draws text in its object's rectangle. Under a mirrored parent only position and alignment are mirrored,
/// never the letters. The text may hold markup tags: &lt;b&gt;, &lt;i&gt;, &lt;color=#E9C46A&gt;,
/// &lt;alpha=#BB&gt;, &lt;size=120%&gt;, &lt;voffset=0.1em&gt;.
/// </summary>
public sealed class Caption : Graphic, IWishesSize
{
    string text = "";
    string? language;
    SKTypeface? typeface;
    float size = 17, leastSize, lineSpacing = 1.1f, letterSpacing;
    int weight = 500;
    bool italic, upperCase, wraps = true, hasMarks = true, tabularFigures = true, hasShadow;
    Overflow overflow;
    Vector2 align = new(0, 0.5f);
    Margins margins;

    // The text on one line, wrapped at a width, and as it is shown in a box; often all three are the same.
    SetText? natural, wrapped, shown;
    float wrappedWidth, shownSize;
    Vector2 shownBox;
    (int Version, bool PerLetter, bool Mirrored) setFor;

    public string Text
    {
        get => text;
        set => Change(ref text, value ?? "");
    }

    /// <summary>The size of the letters; with a <see cref="LeastSize"/>, the largest.</summary>
    public float Size
    {
        get => size;
        set => Change(ref size, value);
    }

    /// <summary>Down to this size the letters shrink until the text fits into the rectangle; 0 keeps them as they are.</summary>
    public float LeastSize
    {
        get => leastSize;
        set => Change(ref leastSize, value);
    }

    /// <summary>A typeface of this text alone. The letters that it lacks are the usual ones.</summary>
    public SKTypeface? Typeface
    {
        get => typeface;
        set => Change(ref typeface, value);
    }

    /// <summary>The font weight: 400 is regular, 500 medium, 600 semibold, 700 bold.</summary>
    public int Weight
    {
        get => weight;
        set => Change(ref weight, value);
    }

    public bool Italic
    {
        get => italic;
        set => Change(ref italic, value);
    }

    /// <summary>The language of this text, where it isn't <see cref="Typesetter.Language"/>.</summary>
    public string? Language
    {
        get => language;
        set => Change(ref language, value);
    }

    /// <summary>The distance between lines; 1 is the typeface's own, which is close.</summary>
    public float LineSpacing
    {
        get => lineSpacing;
        set => Change(ref lineSpacing, value);
    }

    /// <summary>The additional distance between letters, in parts of their size.</summary>
    public float LetterSpacing
    {
        get => letterSpacing;
        set => Change(ref letterSpacing, value);
    }

    /// <summary>The distances of the text from the edges of the rectangle.</summary>
    public Margins Margins
    {
        get => margins;
        set => Change(ref margins, value);
    }

    /// <summary>Where the text stands in its rectangle: 0, 0 is lower left, 0.5, 0.5 the middle, 1, 1 upper right.</summary>
    public Vector2 Align
    {
        get => align;
        set => Change(ref align, value);
    }

    /// <summary>Whether all letters are shown as capitals.</summary>
    public bool UpperCase
    {
        get => upperCase;
        set => Change(ref upperCase, value);
    }

    /// <summary>Whether text that is wider than the rectangle goes on in the next line.</summary>
    public bool Wraps
    {
        get => wraps;
        set => Change(ref wraps, value);
    }

    public Overflow Overflow
    {
        get => overflow;
        set => Change(ref overflow, value);
    }

    /// <summary>Whether markup tags are interpreted; if not, they are shown literally.</summary>
    public bool HasMarks
    {
        get => hasMarks;
        set => Change(ref hasMarks, value);
    }

    /// <summary>Whether all digits are equally wide, so that a running number stands still.</summary>
    public bool TabularFigures
    {
        get => tabularFigures;
        set => Change(ref tabularFigures, value);
    }

    /// <summary>Whether a soft shadow lies behind the letters.</summary>
    public bool HasShadow
    {
        get => hasShadow;
        set => Change(ref hasShadow, value);
    }

    /// <summary>The lines as they are shown in the rectangle's current size.</summary>
    public IReadOnlyList<CaptionLine> Lines => Arrange(Object.Size).Lines;

    /// <summary>The size that the letters have in the rectangle's current size.</summary>
    public float ShownSize
    {
        get
        {
            Arrange(Object.Size);
            return shownSize;
        }
    }

    /// <summary>The width of the text when nothing makes it wrap.</summary>
    public float PreferredWidth => Natural.Size.X + margins.Size.X;

    /// <summary>The height of the text in the rectangle's current width.</summary>
    public float PreferredHeight => HeightIn(Object.Width);

    /// <summary>The height of the text in a rectangle of some width.</summary>
    public float HeightIn(float width) => Wrapped(width - margins.Size.X).Size.Y + margins.Size.Y;

    /// <summary>The width that another text would have on one line of this caption.</summary>
    public float WidthOf(string other)
    {
        (var own, text) = (text, other);
        using var set = Setter.Set(this, size);
        text = own;
        return set.Size.X;
    }

    Wish IWishesSize.GetWish(Axis axis) => new(0, axis == Axis.Horizontal ? PreferredWidth : PreferredHeight);

    protected internal override void Draw(Painter painter)
    {
        var set = Arrange(painter.Size);
        if (set.Pieces.Length == 0) return;
        if (setFor.Mirrored) painter.Unmirror();
        var (canvas, paint) = (painter.Canvas, painter.Paint);
        var room = painter.Size - margins.Size - set.Size;
        var at = new Vector2((setFor.Mirrored ? margins.Right : margins.Left) + room.X * Side, margins.Top + room.Y * (1 - align.Y));
        if (overflow == Overflow.Cut)
        {
            canvas.Save();
            canvas.ClipRect(new(0, 0, painter.Size.X, painter.Size.Y));
        }
        if (set.Shadow != null)
        {
            canvas.Save();
            set.Shadow.Draw(painter, at);
            canvas.Restore();
        }
        canvas.Translate(at.X, at.Y);
        var plain = painter.Color;
        foreach (ref var piece in set.Pieces.AsSpan())
        {
            // A colour tag replaces the colour, but the caption's alpha still applies.
            var color = piece.Color is { } own ? own.Alpha(Color.A) * StateColor : plain;
            if (piece.Alpha is { } alpha) color = color.Alpha(Math.Min(Color.A, alpha) * StateColor.A);
            painter.Color = color;
            if (Gradient is { PerLetter: true }) painter.Ink(piece.Place, ref piece.Shading);
            else painter.Ink(new(-at.X, -at.Y, painter.Size.X - at.X, painter.Size.Y - at.Y));
            canvas.DrawText(piece.Letters, 0, 0, paint);
        }
        if (overflow == Overflow.Cut) canvas.Restore();
    }

    /// <summary>Where the lines stand as they are seen: 0 is left, 1 is right.</summary>
    internal float Side => setFor.Mirrored ? 1 - align.X : align.X;

    protected override void OnDestroyed() => Forget();

    SetText Natural => natural ??= Setter.Set(this, size);

    /// <summary>The stage's typesetter; when its language, the way of colouring or the reading direction has changed, older text is forgotten.</summary>
    Typesetter Setter
    {
        get
        {
            var setter = Stage.Get<Typesetter>();
            var now = (setter.Version, Gradient is { PerLetter: true }, Object.World.GetDeterminant() < 0);
            if (setFor != now) Forget();
            setFor = now;
            return setter;
        }
    }

    float Slack => size * Typesetter.Slack;

    bool Fits(SetText set, Vector2 box) => !set.TearsWords && set.Size.X <= box.X + Slack && set.Size.Y <= box.Y + Slack;

    /// <summary>The text in its full size in some width.</summary>
    SetText Wrapped(float width)
    {
        var setter = Setter;
        if (!wraps || natural != null && natural.Size.X <= width + Slack) return Natural;
        if (wrapped != null && wrappedWidth == width) return wrapped;
        var set = Balance(setter, setter.Set(this, size, width), size, width);
        if (!set.Wraps && natural == null) return natural = set;
        if (!ReferenceEquals(wrapped, shown)) wrapped?.Dispose();
        wrappedWidth = width;
        return wrapped = set;
    }

    /// <summary>
    /// Sets wrapped text narrower, but in no more lines: centred text as narrow as can be, so that its lines are about equally long,
    /// and other text only until its last line isn't short.
    /// </summary>
    SetText Balance(Typesetter setter, SetText set, float letterSize, float width)
    {
        var isCentred = align.X == 0.5f;
        if (!set.Wraps || !isCentred && !set.EndsShort) return set;
        var (tooNarrow, tooWide) = (width / 2, width);
        while (tooWide - tooNarrow > letterSize / 2)
        {
            var middle = (tooWide + tooNarrow) / 2;
            var tried = setter.Set(this, letterSize, middle);
            var isAsGood = tried.Lines.Length == set.Lines.Length && (set.TearsWords || !tried.TearsWords);
            if (isAsGood && (isCentred || tried.EndsShort)) tooWide = middle;
            else tooNarrow = middle;
            if (isAsGood && (isCentred || !tried.EndsShort)) (tried, set) = (set, tried);
            tried.Dispose();
        }
        return set;
    }

    /// <summary>The text as it is shown in a rectangle of some size.</summary>
    SetText Arrange(Vector2 rectangle)
    {
        var setter = Setter;
        var box = Vector2.Max(rectangle - margins.Size, Vector2.Zero);
        if (shown != null && shownBox == box) return shown;
        if (!ReferenceEquals(shown, natural) && !ReferenceEquals(shown, wrapped)) shown?.Dispose();
        shownBox = box;
        shownSize = size;
        shown = Wrapped(box.X);
        if (Fits(shown, box)) return shown;
        if (leastSize > 0 && leastSize < size) shown = Shrink(setter, box);
        if (overflow == Overflow.Ellipsis && !Fits(shown, box))
        {
            var lines = 1;
            for (var height = shown.Lines[0].Height; lines < shown.Lines.Length; lines++)
                if ((height += shown.Lines[lines].Height) > box.Y + Slack) break;
            shown = setter.Set(this, shownSize, box.X, lines);
        }
        return shown;
    }

    /// <summary>Finds the largest size that fits, to a hundredth.</summary>
    SetText Shrink(Typesetter setter, Vector2 box)
    {
        float? width = wraps ? box.X : null;
        var (fits, tooLarge) = (leastSize, size);
        while (tooLarge - fits > size / 100)
        {
            var middle = (fits + tooLarge) / 2;
            using var tried = setter.Set(this, middle, width);
            if (Fits(tried, box)) fits = middle;
            else tooLarge = middle;
        }
        shownSize = fits;
        return Balance(setter, setter.Set(this, fits, width), fits, box.X);
    }

    /// <summary>Sets a field that affects the text layout.</summary>
    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Forget();
        if (Object is { IsActive: true }) Stage.Changes.Layout(Object);
    }

    void Forget()
    {
        natural?.Dispose();
        wrapped?.Dispose();
        shown?.Dispose();
        natural = wrapped = shown = null;
    }
}
