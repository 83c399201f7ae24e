/*
 * Puts text between an opening and a closing tag. Calls can be chained and the last one ends up
 * outermost: "x".Red().Bold() has the colour tag inside the bold one.
 */
namespace Corvane.Core;

/// <summary>Wraps a log line in colour tags for the log viewer.</summary>
public static class DebugStringExtension
{
    public static string Red(this string text) => Colored(text, "red");

    public static string Green(this string text) => Colored(text, "green");

    public static string Yellow(this string text) => Colored(text, "yellow");

    public static string Blue(this string text) => Colored(text, "blue");

    /// <summary>
    /// The tag's colour name is magenta, not pink.
    /// </summary>
    public static string Pink(this string text) => Colored(text, "magenta");

    public static string Orange(this string text) => Colored(text, "orange");

    public static string Bold(this string text) => $"<b>{text}</b>";

    static string Colored(string text, string color) => $"<color={color}>{text}</color>";
}
