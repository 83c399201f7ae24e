using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Corvane.Stages;

/// <summary>The audio device, which mixes all voices. Without one, the game is silent.</summary>
/// <remarks>A sound server that hangs can hold SDL for half a minute, or for ever. So all calls are made by a thread of their own, one after another, and no frame waits for them.</remarks>
sealed unsafe class Speaker : IDisposable
{
    /// <summary>An open device costs more CPU than the whole idle game, so it is closed after this much silence.</summary>
    const int MillisecondsOpen = 5000;

    readonly BlockingCollection<Action> steps = [];
    readonly List<Voice> voices = [];
    readonly Thread thread;
    SDL_AudioDeviceID device;
    bool hasNoSound;

    public Speaker(Log log)
    {
        // SDL wants the main thread for this; on Linux any other will do, and only there it waits for a server.
        if (OperatingSystem.IsLinux()) steps.Add(() => Start(log));
        else Start(log);
        thread = new(Work) { IsBackground = true, Name = "Speaker" };
        thread.Start();
    }

    /// <summary>True until the last call has returned, which may be never.</summary>
    public bool IsBusy => thread.IsAlive;

    /// <summary>Plays a voice, unless its turn comes too late.</summary>
    public void Play(Voice voice) => steps.Add(() =>
    {
        // Opening the device may take long too.
        if (hasNoSound || voice.IsLate || device == 0 && !Open() || voice.IsLate) return;
        voices.Add(voice);
        voice.Start(device);
    });

    public void SetGain(Voice voice, float gain) => steps.Add(() => voice.SetGain(gain));

    public void Stop(Voice voice) => steps.Add(() =>
    {
        voices.Remove(voice);
        voice.End();
    });

    /// <summary>Opens another device after one has gone. If it was the open one, that still takes all samples, but nobody hears them.</summary>
    public void Lose() => steps.Add(() =>
    {
        Close();
        if (voices.Count > 0) Open();
    });

    public void Dispose()
    {
        steps.CompleteAdding();
        thread.Join(1000);
    }

    void Start(Log log)
    {
        // Without a sound card Linux may still play through a sound server; probing for hardware would print errors.
        if (OperatingSystem.IsLinux() && !Directory.Exists("/dev/snd")) SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "pipewire,pulseaudio");
        var asked = Environment.TickCount64;
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return;
        log.Info($"There is no sound: {SDL_GetError()}");
        // A server that has only hung is asked again at the next sound.
        hasNoSound = Environment.TickCount64 - asked < MillisecondsOpen;
    }

    void Work()
    {
        while (!steps.IsCompleted)
        {
            var comes = steps.TryTake(out var step, device == 0 ? Timeout.Infinite : MillisecondsOpen);
            voices.RemoveAll(voice => !voice.GoesOn());
            if (comes) step!();
            else if (voices.Count == 0) Close();
        }
        Close();
        if (OperatingSystem.IsLinux()) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>Opens the device, and goes on with what was playing on a lost one. After a restart of Linux's sound server, SDL's audio must start anew.</summary>
    bool Open()
    {
        // ALSA has no server.
        if (!TryOpen() && OperatingSystem.IsLinux() && SDL_GetCurrentAudioDriver() != "alsa")
        {
            // The main thread reads what this frees, whenever it asks for events.
            SDL_RunOnMainThread(&Quit, 0, true);
            SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            TryOpen();
        }
        if (device != 0) voices.ForEach(voice => voice.Start(device));
        return device != 0;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Quit(nint _) => SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);

    bool TryOpen()
    {
        device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        SDL_AudioSpec format;
        int bufferFrames;
        // A device of the former server may open too, but it has no buffer and never plays.
        if (OperatingSystem.IsLinux() && !(SDL_GetAudioDeviceFormat(device, &format, &bufferFrames) && bufferFrames > 0)) device = 0;
        return device != 0;
    }

    void Close()
    {
        voices.ForEach(voice => voice.End());
        if (device != 0) SDL_CloseAudioDevice(device);
        device = 0;
    }
}

/// <summary>One play of a clip, or the rest of it after so many seconds. Only the speaker's thread uses it.</summary>
sealed unsafe class Voice(Clip clip, double delay, float pitch, float gain, bool loops, double secondsBefore)
{
    /// <summary>What a sound server or a busy machine delays by more than this is lost.</summary>
    const int MillisecondsLate = 500;

    /// <summary>How far ahead of the device a looping clip is repeated; more than the speaker ever sleeps.</summary>
    const double SecondsAhead = 10;

    readonly long askedAt = Environment.TickCount64;
    SDL_AudioStream* stream;
    long? startedAt;

    public bool IsLate => Environment.TickCount64 - askedAt > MillisecondsLate;

    /// <summary>Begins to play, or goes on where it was on another device.</summary>
    public void Start(SDL_AudioDeviceID device)
    {
        var framesPlayed = FramesIn(SecondsPlayed);
        startedAt ??= Environment.TickCount64;
        var format = clip.Format;
        stream = SDL_CreateAudioStream(&format, null);
        SDL_SetAudioStreamFrequencyRatio(stream, pitch);
        SDL_SetAudioStreamGain(stream, gain);
        // What is put into a stream before it is bound is never heard.
        SDL_BindAudioStream(device, stream);
        // The delay is silence in the stream, so that the sound comes at its time whatever the frames do.
        var silence = new byte[FramesIn(delay) * clip.BytesPerFrame];
        Array.Fill(silence, (byte)SDL_GetSilenceValueForFormat(format.format));
        byte[] samples = [.. silence, .. clip.Samples];
        var bytesPlayed = framesPlayed * clip.BytesPerFrame;
        // A later round has no silence before it.
        if (loops && bytesPlayed > samples.Length) bytesPlayed = silence.Length + (bytesPlayed - silence.Length) % clip.Samples.Length;
        Put(samples.AsSpan((int)Math.Min(bytesPlayed, samples.Length)));
        if (loops) GoesOn();
        else SDL_FlushAudioStream(stream);
    }

    /// <summary>Repeats a looping clip before it runs out, and ends any other after its time. Returns whether it still plays.</summary>
    public bool GoesOn()
    {
        while (loops && stream != null && SDL_GetAudioStreamQueued(stream) < clip.BytesPerSecond * pitch * SecondsAhead) Put(clip.Samples);
        if (loops || SecondsPlayed < delay + clip.Seconds / pitch + MillisecondsLate / 1000.0) return true;
        End();
        return false;
    }

    public void SetGain(float value)
    {
        gain = value;
        SDL_SetAudioStreamGain(stream, gain);
    }

    public void End()
    {
        SDL_DestroyAudioStream(stream);
        stream = null;
    }

    double SecondsPlayed => secondsBefore + ((Environment.TickCount64 - startedAt) / 1000.0 ?? 0);

    long FramesIn(double seconds) => (long)(seconds * pitch * clip.Format.freq);

    void Put(ReadOnlySpan<byte> samples)
    {
        fixed (byte* first = samples) SDL_PutAudioStreamData(stream, (nint)first, samples.Length);
    }
}
