using System.Globalization;
using System.Runtime.InteropServices;

namespace Corvane.Stages;

/// <summary>Facts about the machine, the operating system and the command line. Tests set what they need.</summary>
public sealed class Device(string userFolder)
{
    string language = "en-US";
    long? freeDisk;
    DateTime? installed;

    /// <summary>The command-line options.</summary>
    public StartOptions Options { get; set; } = new();

    /// <summary>The system's language, like "de-DE"; Chinese names its script, like "zh-Hant-TW", though not every system says so.</summary>
    public string Language
    {
        get => language;
        set => language = value is "zh-TW" or "zh-HK" or "zh-MO" ? value.Replace("-", "-Hant-") : value;
    }

    public DayOfWeek FirstWeekday { get; set; } = DayOfWeek.Sunday;

    /// <summary>The program's version, like "1.0.0".</summary>
    public string Version { get; set; } = typeof(Device).Assembly.GetName().Version!.ToString(3);

    /// <summary>A description of the operating system.</summary>
    public string Model { get; set; } = "Computer";

    public int MemoryMegabytes { get; set; } = 8192;

    /// <summary>The free disk space for the player's files; more than enough where the system doesn't tell it, as for a network share on Windows.</summary>
    public long FreeDiskBytes
    {
        get => freeDisk ?? ReadFreeDisk();
        set => freeDisk = value;
    }

    /// <summary>When the player's folder was made, in local time.</summary>
    public DateTime InstalledAt
    {
        get => installed ?? Directory.GetCreationTime(userFolder);
        set => installed = value;
    }

    /// <summary>The facts of this machine.</summary>
    internal static Device Here(StartOptions options, string userFolder)
    {
        var language = options.Language.Length > 0 ? options.Language : CultureInfo.CurrentUICulture.Name;
        return new(userFolder)
        {
            Options = options,
            Language = language.Length > 0 ? language : "en-US",
            FirstWeekday = Region.DateTimeFormat.FirstDayOfWeek,
            Model = RuntimeInformation.OSDescription,
            MemoryMegabytes = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20),
        };
    }

    /// <summary>The region whose formats the player uses. On Linux that may not be the language's, which is all that .NET reads there.</summary>
    static CultureInfo Region
    {
        get
        {
            string[] variables = OperatingSystem.IsLinux() ? ["LC_ALL", "LC_TIME", "LANG"] : [];
            var locale = variables.Select(Environment.GetEnvironmentVariable).FirstOrDefault(name => !string.IsNullOrEmpty(name)) ?? "C";
            try
            {
                return CultureInfo.GetCultureInfo(locale.Split('.', '@')[0].Replace('_', '-'), predefinedOnly: true);
            }
            catch (CultureNotFoundException)
            {
                // "C" and "POSIX" are no region either.
                return CultureInfo.CurrentCulture;
            }
        }
    }

    long ReadFreeDisk()
    {
        try
        {
            return new DriveInfo(userFolder).AvailableFreeSpace;
        }
        catch (Exception error) when (error is ArgumentException or IOException or UnauthorizedAccessException)
        {
            return long.MaxValue;
        }
    }
}
