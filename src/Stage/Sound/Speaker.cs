using SDL;
using static SDL.SDL3;

namespace Corvane.Stages;

/// <summary>The audio device, which mixes all voices. Without one, the game is silent.</summary>
sealed unsafe class Speaker : IDisposable
{
    /// <summary>An open device costs more CPU than the whole idle game, so it is closed after this much silence.</summary>
    const long MillisecondsOpen = 5000;

    SDL_AudioDeviceID device;
    Task closing = Task.CompletedTask, restarting = Task.CompletedTask;
    bool isLost;
    int voices;
    long quietSince;

    Speaker() { }

    public static Speaker? Find(Log log)
    {
        // Without a sound card Linux may still play through a sound server; probing for hardware would print errors.
        if (OperatingSystem.IsLinux() && !Directory.Exists("/dev/snd")) SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "pipewire,pulseaudio");
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return new();
        log.Info($"There is no sound: {SDL_GetError()}");
        return null;
    }

    /// <summary>Plays a clip after so many seconds; null when the device won't.</summary>
    public Voice? Play(Clip clip, double delay, float pitch, float gain, bool loops)
    {
        if (device == 0 && !Open()) return null;
        var format = clip.Format;
        var stream = SDL_CreateAudioStream(&format, null);
        if (stream == null) return null;
        SDL_SetAudioStreamFrequencyRatio(stream, pitch);
        SDL_SetAudioStreamGain(stream, gain);
        // What is put into a stream before it is bound is never heard.
        if (!SDL_BindAudioStream(device, stream))
        {
            SDL_DestroyAudioStream(stream);
            return null;
        }
        // The delay is silence in the stream, so that the sound comes at its time whatever the frames do.
        var silence = new byte[(int)(delay * pitch * format.freq) * clip.BytesPerFrame];
        Array.Fill(silence, (byte)SDL_GetSilenceValueForFormat(format.format));
        Voice.Put(stream, silence);
        Voice.Put(stream, clip.Samples);
        if (!loops) SDL_FlushAudioStream(stream);
        voices++;
        return new(this, stream, loops ? clip : null);
    }

    /// <summary>Notes that a device has gone. If it is the open one, it still takes all samples, but nobody hears them.</summary>
    public void Lose() => isLost = true;

    /// <summary>Closes the device when nothing has played for a while, or when it is lost; that takes too long for a frame.</summary>
    public void Rest()
    {
        if (device == 0 || voices > 0 || !isLost && Environment.TickCount64 - quietSince < MillisecondsOpen) return;
        var left = device;
        device = 0;
        isLost = false;
        closing = Task.Run(() => SDL_CloseAudioDevice(left));
    }

    public void Dispose()
    {
        Task.WaitAll(closing, restarting);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    internal void Ended()
    {
        voices--;
        quietSince = Environment.TickCount64;
    }

    /// <summary>Opens the device. After a restart of Linux's sound server, SDL's audio must start anew. That takes too long for a frame, so the first sound is lost.</summary>
    bool Open()
    {
        if (!restarting.IsCompleted) return false;
        device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        if (!OperatingSystem.IsLinux()) return device != 0;
        SDL_AudioSpec format;
        int bufferFrames;
        // A device of the former server may open too, but it has no buffer and never plays.
        if (SDL_GetAudioDeviceFormat(device, &format, &bufferFrames) && bufferFrames > 0) return true;
        device = 0;
        restarting = Task.Run(Restart);
        return false;
    }

    void Restart()
    {
        closing.Wait();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }
}

/// <summary>One play of a clip on the sound device.</summary>
sealed unsafe class Voice(Speaker speaker, SDL_AudioStream* stream, Clip? looping) : IDisposable
{
    /// <summary>How far ahead of the device a looping clip is repeated; far more than the longest pause between two frames.</summary>
    const double SecondsAhead = 2;

    public static void Put(SDL_AudioStream* stream, byte[] samples)
    {
        fixed (byte* first = samples) SDL_PutAudioStreamData(stream, (nint)first, samples.Length);
    }

    /// <summary>Whether the device has consumed all samples.</summary>
    public bool IsHeard => SDL_GetAudioStreamQueued(stream) <= 0;

    public void SetGain(float gain) => SDL_SetAudioStreamGain(stream, gain);

    /// <summary>Repeats a looping clip before it runs out.</summary>
    public void Feed()
    {
        if (looping is not { Samples.Length: > 0 }) return;
        while (SDL_GetAudioStreamQueued(stream) < looping.BytesPerSecond * SecondsAhead) Put(stream, looping.Samples);
    }

    public void Dispose()
    {
        SDL_DestroyAudioStream(stream);
        speaker.Ended();
    }
}
