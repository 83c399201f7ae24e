using System.Globalization;

namespace Corvane.Stages;

/// <summary>The command-line options, with which every screen can be reached and tested.</summary>
public sealed record StartOptions
{
    /// <summary>The usage text.</summary>
    public const string Usage = """
        --device phone|tablet   lay the screens out for this kind of device
        --size 390x844          begin with a window of this size
        --lang de               speak this language
        --ab NAME=GROUP         be in this test group; may come more than once
        --remote FILE           read the remote settings from this file
        --data FOLDER           keep the player's files here
        --help                  print this list
        SCHEME://ADDRESS        open this link once the program has started
        """;

    /// <summary>"phone" or "tablet"; "" leaves it to the game.</summary>
    public string DeviceClass { get; init; } = "";

    /// <summary>The window's width and height in points, or null.</summary>
    public (int Width, int Height)? Size { get; init; }

    /// <summary>A language like "de", or "" for the system's own.</summary>
    public string Language { get; init; } = "";

    /// <summary>The A/B groups by the names of the tests.</summary>
    public IReadOnlyDictionary<string, string> TestGroups { get; init; } = new Dictionary<string, string>();

    /// <summary>The file of remote settings, or "".</summary>
    public string RemoteFile { get; init; } = "";

    /// <summary>The folder of the player's files, or "" for the usual one.</summary>
    public string DataFolder { get; init; } = "";

    /// <summary>The address that the program was opened with, or "".</summary>
    public string Link { get; init; } = "";

    /// <summary>Whether the program is only to print <see cref="Usage"/>.</summary>
    public bool WantsHelp { get; init; }

    /// <summary>Parses a command line; throws a <see cref="FormatException"/> that names what is wrong.</summary>
    public static StartOptions Parse(IReadOnlyList<string> arguments)
    {
        var options = new StartOptions();
        var groups = new Dictionary<string, string>();
        for (var i = 0; i < arguments.Count; i++)
        {
            var name = arguments[i];
            if (!name.StartsWith('-') && name.Contains("://"))
            {
                options = options with { Link = name };
                continue;
            }
            string Value() => ++i < arguments.Count && arguments[i].Length > 0 ? arguments[i] : throw new FormatException($"{name} needs a value.");
            options = name switch
            {
                "--device" => options with { DeviceClass = Value() is var kind and ("phone" or "tablet") ? kind : throw new FormatException("--device is phone or tablet.") },
                "--size" => options with { Size = ParseSize(Value()) },
                "--lang" => options with { Language = Value() },
                "--ab" => AddGroup(options, groups, Value()),
                "--remote" => options with { RemoteFile = Path.GetFullPath(Value()) },
                "--data" => options with { DataFolder = Path.GetFullPath(Value()) },
                "--help" or "-h" => options with { WantsHelp = true },
                _ => throw new FormatException($"{name} is unknown."),
            };
        }
        return options with { TestGroups = groups };
    }

    static (int Width, int Height) ParseSize(string text)
    {
        var parts = text.Split('x');
        return parts.Length == 2 && Side(parts[0], out var width) && Side(parts[1], out var height)
            ? (width, height)
            : throw new FormatException($"\"{text}\" is not a size like 390x844.");

        static bool Side(string digits, out int side) =>
            int.TryParse(digits, NumberStyles.None, CultureInfo.InvariantCulture, out side) && side is > 0 and <= 16384;
    }

    static StartOptions AddGroup(StartOptions options, Dictionary<string, string> groups, string text)
    {
        var parts = text.Split('=', 2);
        if (parts.Length != 2) throw new FormatException($"\"{text}\" is not a test group like NAME=GROUP.");
        groups[parts[0]] = parts[1];
        return options;
    }
}
