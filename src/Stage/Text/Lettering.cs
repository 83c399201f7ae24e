using SkiaSharp;
using Topten.RichTextKit;

namespace Corvane.Stages;

/// <summary>The style of a run of text. Size and raising are in units, spacing is a fraction of the size.</summary>
readonly record struct Lettering(float Size, int Weight, bool Italic = false, float Spacing = 0, float Raised = 0, Color? Color = null, float? Alpha = null);

/// <summary>A text style with its typeface, as the layout library takes it.</summary>
sealed class Letters(Lettering lettering, SKTypeface typeface, bool isInter) : IStyle
{
    public Lettering Lettering => lettering;
    public SKTypeface Typeface => typeface;

    public string FontFamily => typeface.FamilyName;
    public float FontSize => lettering.Size;
    public int FontWeight => lettering.Weight;
    public SKFontStyleWidth FontWidth => SKFontStyleWidth.Normal;
    public bool FontItalic => lettering.Italic;
    public UnderlineStyle Underline => UnderlineStyle.None;
    public StrikeThroughStyle StrikeThrough => StrikeThroughStyle.None;
    public float LineHeight => 1;
    public SKColor TextColor => default;
    public SKColor BackgroundColor => default;
    public SKColor HaloColor => default;
    public float HaloWidth => 0;
    public float HaloBlur => 0;
    public float LetterSpacing => isInter ? (lettering.Spacing + Tightness) * lettering.Size : 0;
    public FontVariant FontVariant => FontVariant.Normal;
    public TextDirection TextDirection => TextDirection.Auto;
    public char ReplacementCharacter => '\0';

    /// <summary>
    /// Inter is spaced for small print; this is its designers' formula for tightening larger sizes. It doesn't apply
    /// to tiny sizes, which are in world units rather than points.
    /// </summary>
    float Tightness => lettering.Size < 6 ? 0 : -0.0223f + 0.185f * MathF.Exp(-0.1745f * lettering.Size);

    /// <summary>Finds the typeface of letters, which were chosen with one.</summary>
    public sealed class Mapper : FontMapper
    {
        public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) => ((Letters)style).Typeface;
    }

    /// <summary>Is asked for the ellipsis where a typeface has none, and for characters that no typeface has.</summary>
    public sealed class Matcher : ICharacterMatcher
    {
        public SKTypeface? MatchCharacter(string familyName, int weight, int width, SKFontStyleSlant slant, string[] languages, int character) =>
            character == '…' ? Typefaces.Inter(weight, false) : null;
    }
}
