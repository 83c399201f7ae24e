namespace Corvane.Stages;

/// <summary>Plays a clip. A play lasts its full time and ends even when muted, without a clip, or without an audio device.</summary>
public sealed class SoundSource : Component
{
    float pitch = 1, volume = 1;
    bool muted;
    double endsAt = double.MinValue;
    Voice? voice;

    /// <summary>Makes a voice for the rest of what is playing.</summary>
    Func<Voice>? newVoice;

    /// <summary>What the next play plays.</summary>
    public Clip? Clip { get; set; }

    /// <summary>Whether the next play goes on until it is stopped.</summary>
    public bool Loops { get; set; }

    /// <summary>How fast the next play runs, and how high it sounds.</summary>
    public float Pitch
    {
        get => pitch;
        set => pitch = Math.Clamp(value, 0.01f, 100);
    }

    /// <summary>From 0 to 1; also for what is playing.</summary>
    public float Volume
    {
        get => volume;
        set
        {
            volume = value;
            SetGain();
        }
    }

    /// <summary>Whether the output is muted; playback continues meanwhile.</summary>
    public bool Muted
    {
        get => muted;
        set
        {
            muted = value;
            SetGain();
        }
    }

    /// <summary>True from the call of <see cref="Play"/>, through the delay, to the end of the clip.</summary>
    public bool IsPlaying => Stage.Time.Real < endsAt;

    /// <summary>Plays the clip from its start, after so many seconds; what was playing is cut off.</summary>
    public void Play(double delay = 0)
    {
        Stop();
        delay = Math.Max(0, delay);
        endsAt = Stage.Time.Real + delay + (Clip == null ? 0 : Loops ? double.PositiveInfinity : Clip.Seconds / Pitch);
        if (Clip is not { Samples.Length: > 0 } clip) return;
        var (startedAt, speed, loops) = (Stage.Time.Real, Pitch, Loops);
        newVoice = () => new(clip, delay, speed, Gain, loops, Stage.Time.Real - startedAt);
        SetGain();
    }

    public void Stop()
    {
        Hush();
        newVoice = null;
        endsAt = double.MinValue;
    }

    protected override void OnUpdate()
    {
        // Buttons wait for the end, so an idle stage must wake up for it.
        if (IsPlaying) Stage.FrameWithin(endsAt - Stage.Time.Real);
    }

    protected override void OnDisabled() => Stop();

    float Gain => muted ? 0 : volume;

    /// <summary>Keeps a voice only while it can be heard: a silent one would hold the audio device open too.</summary>
    void SetGain()
    {
        if (Gain == 0) Hush();
        else if (voice != null) Stage.Host.Speaker?.SetGain(voice, Gain);
        else if (IsPlaying && newVoice != null) Stage.Host.Speaker?.Play(voice = newVoice());
    }

    void Hush()
    {
        if (voice != null) Stage.Host.Speaker?.Stop(voice);
        voice = null;
    }
}
