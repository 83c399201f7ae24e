using System.Text.Json;
using Corvane.Core;
using Corvane.Stages;
using SkiaSharp;

namespace Corvane.LiveOps;

/// <summary>
/// A resource, localization or banner pack in memory: a container whose entries are JSON records, pictures and font files.
/// A picture or font in a record is the name of another entry, which is read by <see cref="DownloadedPicture"/> or <see cref="DownloadedFont"/>.
/// So a pack can choose no class, and reach no file but the drawings that ship with the game.
/// </summary>
public sealed class AssetBundle
{
    readonly QZRPackageParser container;
    readonly Dictionary<string, Picture?> pictures = [];
    readonly Dictionary<string, SKTypeface?> fonts = [];

    AssetBundle(QZRPackageParser container) => this.container = container;

    /// <summary>Returns null when the bytes are no container.</summary>
    public static AssetBundle? Open(byte[] bytes)
    {
        var container = new QZRPackageParser();
        return container.Initialize(bytes) ? new(container) : null;
    }

    /// <summary>Returns the record of an entry, by default of the one named like its type; null when it is missing or damaged.</summary>
    public T? Load<T>(string? name = null) where T : class
    {
        name ??= typeof(T).Name;
        try
        {
            return Read(name) is { } json ? PackRecordReader.Read<T>(json, this) : null;
        }
        catch (Exception error) when (error is JsonException or FormatException or ArgumentException or InvalidOperationException)
        {
            Log.Here.Warning($"{LiveOpsSettings.Tag} The entry \"{name}\" can't be read: {error.Message}");
            return null;
        }
    }

    /// <summary>Returns the picture of an entry, the same one each time; null when it is missing or damaged.</summary>
    public Picture? LoadPicture(string name)
    {
        if (pictures.TryGetValue(name, out var known)) return known;
        return pictures[name] = Read(name) is { } bytes ? DownloadedPicture.Read(bytes, name) : null;
    }

    /// <summary>Returns the typeface of an entry, the same one each time; null when it is missing or damaged.</summary>
    public SKTypeface? LoadFont(string name)
    {
        if (fonts.TryGetValue(name, out var known)) return known;
        return fonts[name] = DownloadedFont.Read(container, name);
    }

    byte[]? Read(string name)
    {
        try
        {
            return container.ResourceBytes(name);
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }
}
