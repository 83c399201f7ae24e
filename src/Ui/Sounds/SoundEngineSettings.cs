using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>One way in which a sound can sound: a clip, and between which pitches it is played.</summary>
public sealed record AudioClipModel(Clip? AudioClip, float MinPitch = 1, float MaxPitch = 1, float VolumeFactor = 1)
{
    public float GetRandomPitchBetweenMinAndMax() =>
        MinPitch < MaxPitch ? MinPitch + (MaxPitch - MinPitch) * Stage.Current.Random.NextSingle() : MinPitch;
}

/// <summary>A sound by its name: each play takes one of its clips, and so many may play at once; 0 is no limit.</summary>
public sealed record SoundModel(string Id, float MaxCountSameTime, AudioClipModel[] AudioClipModels);

/// <summary>Music that plays on and on, clip after clip.</summary>
public sealed record MusicPlaylist(string Id, bool ShuffleClips, AudioClipModel[] AudioClipModels);

/// <summary>The sounds and the music of the game or of a module.</summary>
public interface ISoundEngineSettings
{
    SoundModel[] SoundsModels { get; }
    MusicPlaylist[] Playlists { get; }

    /// <summary>Of two sounds with one name, the one of the higher priority is played.</summary>
    byte Priority { get; }
}

/// <summary>Sounds and music as a settings file holds them.</summary>
public sealed record SoundEngineSettings(SoundModel[] SoundsModels, MusicPlaylist[] Playlists, byte Priority = 127) : ISoundEngineSettings;
