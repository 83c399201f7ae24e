using System.Globalization;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>Writes an event's text with values into the caption on its object. The text comes from a pack, so its format may be wrong.</summary>
/// <param name="key">The key of the text.</param>
/// <param name="fallback">The format to use when the text's own can't take the values.</param>
public sealed class EventText(string key, string fallback) : LocalizedRichTextComponent
{
    object[] values = [];
    bool hasComplained;

    /// <summary>A counter like "2 of 4".</summary>
    public static EventText Progress() => new("liveops_postcard_progress", "{0}/{1}");

    public void Show(params object[] newValues)
    {
        values = newValues;
        if (IsFollowing) Apply();
    }

    public override void Apply()
    {
        if (values.Length == 0) return;
        try
        {
            Caption.Text = Localization?.GetText(key, values) ?? key;
        }
        catch (FormatException error)
        {
            if (!hasComplained) Stage.Log.Error($"[liveops] wrong localization format of {key}\nException: {error}");
            hasComplained = true;
            Caption.Text = string.Format(CultureInfo.InvariantCulture, fallback, values);
        }
    }
}
