using System.Numerics;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>Colours that run over a graphic and are multiplied with what it shows.</summary>
public sealed record Gradient
{
    enum Kind { Linear, Vertical, Radial, Corners }

    readonly Kind kind;
    readonly Color a, b, c, d;
    readonly float at;
    readonly bool square;

    Gradient(Kind kind, Color a, Color b, Color c, Color d, float at, bool square = false)
    {
        this.kind = kind;
        this.a = a;
        this.b = b;
        this.c = c;
        this.d = d;
        this.at = at;
        this.square = square;
    }

    /// <summary>Whether a caption shows the colours on each letter instead of once over all.</summary>
    public bool PerLetter { get; init; }

    /// <summary>
    /// Two colours along a direction: at 0 degrees the first is at the top, at 90 on the right.
    /// The angle is that of a square stretched with the graphic, unless <paramref name="keepAngle"/> is set.
    /// </summary>
    public static Gradient Linear(Color first, Color second, float angle = 0, bool keepAngle = false) =>
        new(Kind.Linear, first, second, default, default, angle, keepAngle);

    /// <summary>Three colours from top to bottom; the middle one lies at this part of the height, 0 being the lower edge.</summary>
    public static Gradient Vertical(Color top, Color middle, Color bottom, float middleAt = 0.5f) =>
        new(Kind.Vertical, top, middle, bottom, default, middleAt);

    /// <summary>From a colour in the middle to another in the corners.</summary>
    public static Gradient Radial(Color middle, Color corners) => new(Kind.Radial, middle, corners, default, default, 0);

    /// <summary>A colour for each corner.</summary>
    public static Gradient Corners(Color upperLeft, Color upperRight, Color lowerRight, Color lowerLeft) =>
        new(Kind.Corners, upperLeft, upperRight, lowerRight, lowerLeft, 0);

    /// <summary>Creates a shader of the tinted colours for an area whose y grows downwards. The caller caches it.</summary>
    public SKShader ToShader(SKRect area, Color tint)
    {
        // The colours are laid over a square of 1 by 1, which is then stretched over the area.
        var stretch = new SKMatrix(area.Width, 0, area.Left, 0, area.Height, area.Top, 0, 0, 1);
        switch (kind)
        {
            case Kind.Linear:
                var (x, y) = MathF.SinCos(at * MathF.PI / 180);
                var direction = new Vector2(x, -y);
                if (square) direction = Vector2.Normalize(direction with { Y = direction.Y * area.Height / area.Width });
                var (from, to) = (new Vector2(0.5f) - direction / 2, new Vector2(0.5f) + direction / 2);
                return SKShader.CreateLinearGradient(new(from.X, from.Y), new(to.X, to.Y), [Tinted(b), Tinted(a)], null, SKShaderTileMode.Clamp, stretch);
            case Kind.Vertical:
                return SKShader.CreateLinearGradient(new(0, 0), new(0, 1), [Tinted(a), Tinted(b), Tinted(c)], [0, 1 - at, 1], SKShaderTileMode.Clamp, stretch);
            case Kind.Radial:
                return SKShader.CreateRadialGradient(new(0.5f, 0.5f), MathF.Sqrt(0.5f), [Tinted(a), Tinted(b)], null, SKShaderTileMode.Clamp, stretch);
            default:
                // Four pixels whose centres lie on the corners; the colours between them are interpolated.
                using (var bitmap = new SKBitmap(new SKImageInfo(2, 2, SKColorType.Rgba8888, SKAlphaType.Unpremul)))
                {
                    bitmap.Pixels = [Tinted(a), Tinted(b), Tinted(d), Tinted(c)];
                    using var image = SKImage.FromBitmap(bitmap);
                    return image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear),
                        SKMatrix.CreateTranslation(-0.5f, -0.5f).PostConcat(stretch));
                }
        }

        SKColor Tinted(Color color) => (color * tint).ToSkia();
    }
}
