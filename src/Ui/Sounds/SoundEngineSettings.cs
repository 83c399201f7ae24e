using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>One variant of a sound: a clip and its range of pitches.</summary>
public sealed record AudioClipModel(Clip? AudioClip, float MinPitch = 1, float MaxPitch = 1, float VolumeFactor = 1)
{
    public float GetRandomPitchBetweenMinAndMax() =>
        MinPitch < MaxPitch ? MinPitch + (MaxPitch - MinPitch) * Stage.Current.Random.NextSingle() : MinPitch;
}

/// <summary>A named sound. Each play picks one of its clips; the number of simultaneous plays is limited, unless the limit is 0.</summary>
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
