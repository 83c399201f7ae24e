using SDL;
using static SDL.SDL3;

namespace Corvane.Stages;

/// <summary>The machine's sound device, which mixes all voices. Where there is none, there is silence.</summary>
sealed unsafe class Speaker : IDisposable
{
    readonly SDL_AudioDeviceID device;

    Speaker(SDL_AudioDeviceID device) => this.device = device;

    public static Speaker? Open(Log log)
    {
        // Without hardware of its own, Linux may still play through another machine; the look for hardware would write lines of its own.
        if (OperatingSystem.IsLinux() && !Directory.Exists("/dev/snd")) SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "pipewire,pulseaudio");
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            var device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
            if (device != 0) return new(device);
        }
        log.Info($"There is no sound: {SDL_GetError()}");
        return null;
    }

    /// <summary>Plays a clip after so many seconds; null when the device won't.</summary>
    public Voice? Play(Clip clip, double delay, float pitch, bool loops)
    {
        var format = clip.Format;
        var stream = SDL_CreateAudioStream(&format, null);
        if (stream == null) return null;
        // The delay is silence in the stream, so that the sound comes at its time whatever the frames do.
        var silence = new byte[(int)(delay * pitch * format.freq) * clip.BytesPerFrame];
        if (silence.Length > 0) Array.Fill(silence, (byte)SDL_GetSilenceValueForFormat(format.format));
        Voice.Put(stream, silence);
        Voice.Put(stream, clip.Samples);
        SDL_SetAudioStreamFrequencyRatio(stream, pitch);
        if (!loops) SDL_FlushAudioStream(stream);
        if (SDL_BindAudioStream(device, stream)) return new(stream, loops ? clip : null);
        SDL_DestroyAudioStream(stream);
        return null;
    }

    public void Dispose()
    {
        SDL_CloseAudioDevice(device);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }
}

/// <summary>One play of a clip on the sound device.</summary>
sealed unsafe class Voice(SDL_AudioStream* stream, Clip? looping) : IDisposable
{
    /// <summary>How far ahead of the device a looping clip is repeated; far more than the longest pause between two frames.</summary>
    const double SecondsAhead = 2;

    public static void Put(SDL_AudioStream* stream, byte[] samples)
    {
        fixed (byte* first = samples) SDL_PutAudioStreamData(stream, (nint)first, samples.Length);
    }

    public void SetGain(float gain) => SDL_SetAudioStreamGain(stream, gain);

    /// <summary>Repeats a looping clip before it runs out.</summary>
    public void Feed()
    {
        if (looping is not { Samples.Length: > 0 }) return;
        while (SDL_GetAudioStreamQueued(stream) < looping.BytesPerSecond * SecondsAhead) Put(stream, looping.Samples);
    }

    public void Dispose() => SDL_DestroyAudioStream(stream);
}
