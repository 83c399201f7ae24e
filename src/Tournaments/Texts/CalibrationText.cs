using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>Says how many calibration games are left. The texts mark the words about that number with "c_desc_h" tags.</summary>
public static class CalibrationText
{
    const string SpanStart = "<c_desc_h>";
    const string SpanEnd = "</c_desc_h>";

    /// <summary>Returns the calibration screen's text: the marked words in a colour, the others with an alpha.</summary>
    public static string Highlighted(ITexts texts, int count, Color highlight, float alpha)
    {
        var alphaTag = $"<alpha=#{Byte(alpha):X2}>";
        var colorTag = $"<color=#{Byte(highlight.R):X2}{Byte(highlight.G):X2}{Byte(highlight.B):X2}>";
        return alphaTag + Counted(texts, "tournaments_calibration_description", count).Replace(SpanStart, colorTag).Replace(SpanEnd, "</color>" + alphaTag);
    }

    /// <summary>Returns the widget's text.</summary>
    public static string Plain(ITexts texts, int count) => Counted(texts, "tournaments_widget_calibration", count).Replace(SpanStart, "").Replace(SpanEnd, "");

    static string Counted(ITexts texts, string key, int count) => count == 1 ? texts.GetText(key + "_1") : texts.GetText(key, count);

    static int Byte(float channel) => (int)(channel * 255);
}
