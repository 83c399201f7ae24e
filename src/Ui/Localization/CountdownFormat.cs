using System.Globalization;

namespace Corvane.Ui;

/// <summary>Writes a remaining time in its two largest units, like "2d 05h". The members are the text keys of the units.</summary>
public sealed record CountdownFormat(string Days, string Hours, string Minutes, string Seconds)
{
    /// <summary>Returns the time in Western digits, or "" for a negative one.</summary>
    public string Write(TimeSpan left, ITexts texts)
    {
        return left switch
        {
            { Ticks: < 0 } => "",
            { Days: > 0 } => Join(left.Days, Days, left.Hours, Hours),
            { Hours: > 0 } => Join(left.Hours, Hours, left.Minutes, Minutes),
            _ => Join(left.Minutes, Minutes, left.Seconds, Seconds),
        };

        string Join(int large, string largeUnit, int small, string smallUnit) =>
            string.Create(CultureInfo.InvariantCulture, $"{large}{texts.GetValueByKey(largeUnit)} {small:00}{texts.GetValueByKey(smallUnit)}");
    }
}
