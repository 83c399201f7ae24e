using System.Globalization;
using System.Text;
using Corvane.Stages;

namespace Corvane.Core;

public static class ApplicationUtils
{
    public static bool IsInternetConnection => Stage.Current.Get<WebAccess>().IsReachable;

    /// <summary>1 when the first version is older than the second, -1 when it is newer, 0 when they are equal.</summary>
    public static int CompareVersions(string? first, string? second)
    {
        if (string.IsNullOrEmpty(first) || string.IsNullOrEmpty(second))
            return string.IsNullOrEmpty(first).CompareTo(string.IsNullOrEmpty(second));
        var (older, newer) = (first.Split('.'), second.Split('.'));
        for (var i = 0; i < Math.Max(older.Length, newer.Length); i++)
        {
            // A part that is no number counts as older than any number and ends the comparison.
            var (a, b) = (Part(older, i), Part(newer, i));
            if (a != b || a == null) return Nullable.Compare(b, a);
        }
        return 0;

        static int? Part(string[] version, int index) =>
            index >= version.Length ? 0
            : int.TryParse(version[index], NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number
            : null;
    }

    /// <summary>The checksum of a text in UTF-32.</summary>
    public static int CalculateChecksum(string text) => CalculateChecksum(Encoding.UTF32.GetBytes(text));

    /// <summary>The sum of the bytes, modulo 256.</summary>
    public static int CalculateChecksum(byte[] bytes) => bytes.Aggregate(0, (sum, next) => (sum + next) % 256);

    /// <summary>Throws an exception, to test error reporting.</summary>
    public static void TestNonfatal() => throw new InvalidOperationException(nameof(TestNonfatal));

    /// <summary>Blocks the calling thread until the system considers the program frozen.</summary>
    public static void TestAnr() => Thread.Sleep(TimeSpan.FromSeconds(7));

    /// <summary>Ends the process as a real crash does, without saving.</summary>
    public static void TestCrash() => Environment.FailFast("This is a test crash, ignore.");
}
