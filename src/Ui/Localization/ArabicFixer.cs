using System.Text.RegularExpressions;

namespace Corvane.Ui;

/// <summary>Prepares Arabic text for display. Joining and ordering the letters is left to the stage, which does it for every text.</summary>
public static partial class ArabicFixer
{
    /// <summary>Drops the vowel marks unless they shall be shown, and writes all digits in Eastern Arabic or in Western ones.</summary>
    public static string Fix(string text, bool showTashkeel, bool useHinduNumbers) => Changing().Replace(text, found => found.Value switch
    {
        ['<' or '{', ..] => found.Value,
        [>= '\u064B' and <= '\u0652'] => showTashkeel ? found.Value : "",
        // In both rows of digits the last four bits are the number.
        _ => ((char)((useHinduNumbers ? '\u0660' : '0') + (found.Value[0] & 0xF))).ToString(),
    });

    /// <summary>Marks like &lt;size=120%&gt; and placeholders like {0}, which stay as they are, vowel marks, and digits.</summary>
    [GeneratedRegex("<[^>]*>|{[^}]*}|[\u064B-\u0652]|[0-9\u0660-\u0669]")]
    private static partial Regex Changing();
}
