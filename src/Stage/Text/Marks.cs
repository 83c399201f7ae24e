using System.Globalization;

namespace Corvane.Stages;

/// <summary>
/// Parses a caption's markup and tracks the open tags and the resulting style: &lt;b&gt;, &lt;i&gt;,
/// &lt;color=#E9C46A&gt;, &lt;alpha=#BB&gt;, &lt;size=120%&gt;, &lt;voffset=0.1em&gt;. Sizes are in percent, em or units.
/// </summary>
sealed class Marks
{
    readonly List<Mark> open = [];
    Lettering plain;
    float scale;

    /// <summary>The lettering at the current place.</summary>
    public Lettering Lettering { get; private set; }

    /// <summary>Starts a text. Its sizes in units are multiplied by the scale, when the text has shrunk to fit.</summary>
    public void Start(Lettering unmarked, float unitScale)
    {
        open.Clear();
        plain = unmarked;
        scale = unitScale;
        Lettering = unmarked;
    }

    /// <summary>Applies the tag at the start of a text and returns its length; 0 when there is no valid tag.</summary>
    public int Read(ReadOnlySpan<char> text)
    {
        var end = text.IndexOf('>');
        if (end < 2) return 0;
        var inner = text[1..end];
        if (inner[0] == '/')
        {
            var last = open.Count - 1;
            while (last >= 0 && !inner[1..].SequenceEqual(open[last].Name)) last--;
            if (last < 0) return 0;
            open.RemoveAt(last);
        }
        else
        {
            var equals = inner.IndexOf('=');
            var mark = equals < 0 ? Plain(inner) : WithValue(inner[..equals], inner[(equals + 1)..].Trim('"'));
            if (mark == null) return 0;
            open.Add(mark.Value);
        }
        Lettering = plain;
        foreach (var mark in open) Lettering = mark.Apply(Lettering);
        return end + 1;
    }

    static Mark? Plain(ReadOnlySpan<char> name) => name switch
    {
        "b" => new("b"),
        "i" => new("i"),
        _ => null,
    };

    Mark? WithValue(ReadOnlySpan<char> name, ReadOnlySpan<char> value)
    {
        switch (name)
        {
            case "color" when Color.TryParse(value, out var color) || TryName(value, out color):
                return new("color", Color: color);
            case "alpha" when byte.TryParse(value.TrimStart('#'), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var alpha):
                return new("alpha", alpha / 255f);
            case "size" when TryMeasure(value, out var size) && size > 0:
                return new("size", size);
            case "voffset" when TryMeasure(value, out var up):
                return new("voffset", up);
            default:
                return null;
        }
    }

    bool TryMeasure(ReadOnlySpan<char> value, out float units)
    {
        var factor = scale;
        if (value.EndsWith("em")) factor = Lettering.Size;
        else if (value.EndsWith("%")) factor = plain.Size / 100;
        var isNumber = float.TryParse(value.TrimEnd("em%"), NumberStyles.Float, CultureInfo.InvariantCulture, out units);
        units *= factor;
        return isNumber;
    }

    static bool TryName(ReadOnlySpan<char> name, out Color color)
    {
        color = name switch
        {
            "white" => Color.White,
            "black" => Color.Black,
            "red" => "#FF0000",
            "green" => "#008000",
            "blue" => "#0000FF",
            "yellow" => "#FFEB04",
            "orange" => "#FFA500",
            "magenta" => "#FF00FF",
            _ => Color.Clear,
        };
        return color != Color.Clear;
    }

    readonly record struct Mark(string Name, float Number = 0, Color Color = default)
    {
        public Lettering Apply(Lettering to) => Name switch
        {
            "b" => to with { Weight = Math.Max(to.Weight, 700) },
            "i" => to with { Italic = true },
            "color" => to with { Color = Color, Alpha = Color.A },
            "alpha" => to with { Alpha = Number },
            "size" => to with { Size = Number },
            _ => to with { Raised = Number },
        };
    }
}
