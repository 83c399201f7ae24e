using SDL;
using static SDL.SDL3;

namespace Corvane.Stages;

/// <summary>A recorded sound, read whole into memory.</summary>
public sealed unsafe class Clip
{
    readonly SDL_AudioSpec format;

    Clip(string name, SDL_AudioSpec format, byte[] samples)
    {
        Name = name;
        this.format = format;
        Samples = samples;
        Seconds = (double)samples.Length / BytesPerSecond;
    }

    /// <summary>The name of its file, without folder and ending.</summary>
    public string Name { get; }

    /// <summary>How long it lasts at its own pitch.</summary>
    public double Seconds { get; }

    internal SDL_AudioSpec Format => format;
    internal byte[] Samples { get; }

    /// <summary>Bytes of one moment in all channels.</summary>
    internal int BytesPerFrame => SDL_AUDIO_BYTESIZE(format.format) * format.channels;
    internal int BytesPerSecond => BytesPerFrame * format.freq;

    /// <summary>The WAV file at a path below the shipped folder, like "sounds/deal"; null, and a line in the log, when it is missing or broken.</summary>
    public static Clip? Load(string path)
    {
        var file = Path.Combine(Host.ShippedFolder, Path.ChangeExtension(path, ".wav"));
        SDL_AudioSpec format;
        byte* samples;
        uint length;
        if (!SDL_LoadWAV(file, &format, &samples, &length))
        {
            Log.Here.Warning($"The sound \"{path}\" can't be played: {SDL_GetError()}");
            return null;
        }
        try
        {
            return new(Path.GetFileNameWithoutExtension(file), format, new ReadOnlySpan<byte>(samples, (int)length).ToArray());
        }
        finally
        {
            SDL_free(samples);
        }
    }

    public override string ToString() => Name;
}
