using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>The categories of audio that are muted separately.</summary>
public enum AudioCategory : byte
{
    Sound,
    Music,
}

/// <summary>Plays all sounds and music through a pool of sound sources.</summary>
sealed class BaseMixerController : Component
{
    readonly Stack<SoundSource> idle = [];
    readonly List<Play> playing = [];
    readonly HashSet<AudioCategory> muted = [];

    /// <summary>Plays a clip after a delay: once, or looping with a <paramref name="repeatTime"/> of 0. It calls back only when it ends by itself.</summary>
    public void Play(string soundId, AudioClipModel model, AudioCategory category, double delay, uint repeatTime, Action? onFinished)
    {
        var source = idle.TryPop(out var free) ? free : Object.Add(new SoundSource());
        source.Clip = model.AudioClip;
        source.Loops = repeatTime == 0;
        source.Pitch = model.GetRandomPitchBetweenMinAndMax();
        source.Volume = model.VolumeFactor;
        source.Muted = muted.Contains(category);
        source.Play(delay);
        var play = new Play(source, soundId, category);
        playing.Add(play);
        if (repeatTime != 0) Run(Watch(play, delay + (model.AudioClip?.Seconds ?? 0) / source.Pitch, onFinished));
    }

    public void StopLast(string soundId)
    {
        if (playing.FindLast(play => play.SoundId == soundId) is { } last) Stop(last);
    }

    public void StopAll(string soundId) => StopAll(play => play.SoundId == soundId);

    public void StopAll(AudioCategory category) => StopAll(play => play.Category == category);

    public int GetPlayingSounds(string soundId) => playing.Count(play => play.SoundId == soundId);

    public void SetCategoryMute(AudioCategory category, bool mute)
    {
        if (mute) muted.Add(category);
        else muted.Remove(category);
        foreach (var play in playing)
            if (play.Category == category)
                play.Source.Muted = mute;
    }

    /// <summary>Waits for the end of one play. Its source may long be playing something else by then.</summary>
    IEnumerator<Wait> Watch(Play play, double seconds, Action? onFinished)
    {
        yield return Wait.RealSeconds(seconds);
        while (playing.Contains(play) && play.Source.IsPlaying) yield return Wait.NextFrame;
        if (!playing.Contains(play)) yield break;
        Stop(play);
        onFinished?.Invoke();
    }

    void StopAll(Predicate<Play> which)
    {
        foreach (var play in playing.FindAll(which)) Stop(play);
    }

    void Stop(Play play)
    {
        play.Source.Stop();
        playing.Remove(play);
        idle.Push(play.Source);
    }
}

/// <summary>One play of a sound.</summary>
sealed class Play(SoundSource source, string soundId, AudioCategory category)
{
    public SoundSource Source => source;
    public string SoundId => soundId;
    public AudioCategory Category => category;
}
