namespace Corvane.Stages;

/// <summary>Plays a clip. A play lasts its full time and ends even when muted, without a clip, or without an audio device.</summary>
public sealed class SoundSource : Component
{
    float pitch = 1, volume = 1;
    bool muted;
    double endsAt = double.MinValue;
    Voice? voice;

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
        if (Clip is not { Samples.Length: > 0 } || Stage.Host.Speaker is not { } speaker) return;
        voice = new(Clip, delay, Pitch, Gain, Loops);
        speaker.Play(voice);
    }

    public void Stop()
    {
        if (voice != null) Stage.Host.Speaker?.Stop(voice);
        voice = null;
        endsAt = double.MinValue;
    }

    protected override void OnUpdate()
    {
        // Buttons wait for the end, so an idle stage must wake up for it.
        if (IsPlaying) Stage.FrameWithin(endsAt - Stage.Time.Real);
    }

    protected override void OnDisabled() => Stop();

    float Gain => muted ? 0 : volume;

    void SetGain()
    {
        if (voice != null) Stage.Host.Speaker?.SetGain(voice, Gain);
    }
}
