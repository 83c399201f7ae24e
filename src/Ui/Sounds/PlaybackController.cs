using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Plays sounds and music by name. Names may be texts or values of an enumeration.</summary>
public static class PlaybackController
{
    /// <summary>Raised with true when sounds are muted, and with false when they are unmuted.</summary>
    public static event Action<bool>? OnSoundMuteChanged
    {
        add => Kept.Sound.Changed += value;
        remove => Kept.Sound.Changed -= value;
    }

    /// <summary>The same for music.</summary>
    public static event Action<bool>? OnMusicMuteChanged
    {
        add => Kept.Music.Changed += value;
        remove => Kept.Music.Changed -= value;
    }

    public static bool SoundMute => Kept.Sound.IsMuted;
    public static bool MusicMute => Kept.Music.IsMuted;

    static Playback Kept => Stage.Current.Get<Playback>();

    public static void AddSettings(ISoundEngineSettings settings)
    {
        if (!Kept.Settings.Contains(settings)) Kept.Take([.. Kept.Settings, settings]);
    }

    public static void RemoveSettings(ISoundEngineSettings settings) => Kept.Take([.. Kept.Settings.Where(known => known != settings)]);

    /// <summary>Mutes all sounds until every reason has been removed; playback continues meanwhile.</summary>
    public static void AddSoundMuteReason(string reason) => Kept.Sound.Add(reason);

    public static void RemoveSoundMuteReason(string reason) => Kept.Sound.Remove(reason);

    public static void AddMusicMuteReason(string reason) => Kept.Music.Add(reason);

    public static void RemoveMusicMuteReason(string reason) => Kept.Music.Remove(reason);

    /// <summary>
    /// Plays a sound after a delay: once, or looping with a <paramref name="repeatTime"/> of 0. It calls back at its end
    /// even when muted, since buttons wait for that; an unknown sound plays as a short silence. A sound that has
    /// reached its limit of simultaneous plays is not played at all.
    /// </summary>
    public static void PlaySound(object id, double firstPlayDelaySeconds = 0, uint repeatTime = 1, Action? onPlaySoundFinished = null)
    {
        var sound = Kept.Sounds.GetValueOrDefault(Name(id));
        if (sound is { MaxCountSameTime: > 0 and var most } && GetPlayingSounds(id) >= most) return;
        var clip = sound?.AudioClipModels.Random() ?? new(null);
        Kept.Mixer.Play(Name(id), clip, AudioCategory.Sound, firstPlayDelaySeconds, repeatTime, onPlaySoundFinished);
    }

    /// <summary>Stops the play of a sound that was started last.</summary>
    public static void StopLastSound(object id) => Kept.Mixer.StopLast(Name(id));

    public static void StopAllSounds(object id) => Kept.Mixer.StopAll(Name(id));

    public static void StopAllSounds() => Kept.Mixer.StopAll(AudioCategory.Sound);

    /// <summary>Returns how many instances of a sound are playing.</summary>
    public static int GetPlayingSounds(object id) => Kept.Mixer.GetPlayingSounds(Name(id));

    /// <summary>Plays music in place of what was playing; an unknown playlist changes nothing.</summary>
    public static void PlayPlaylist(object id)
    {
        if (Kept.Playlists.TryGetValue(Name(id), out var playlist)) Kept.MusicPlayer.PlayPlaylist(playlist);
    }

    public static void StopCurrentMusicPlaylist() => Kept.MusicPlayer.Stop();

    static string Name(object id) => id.ToString() ?? "";

    /// <summary>The stage's sound catalogue and mixer.</summary>
    sealed class Playback
    {
        public Playback()
        {
            var mixer = new SceneObject("MixerController");
            mixer.KeepAcrossScenes();
            Mixer = mixer.Add(new BaseMixerController());
            MusicPlayer = new(Mixer);
            Sound.Changed += mute => Mixer.SetCategoryMute(AudioCategory.Sound, mute);
            Music.Changed += mute => Mixer.SetCategoryMute(AudioCategory.Music, mute);
        }

        public BaseMixerController Mixer { get; }
        public BaseMusicController MusicPlayer { get; }
        public MuteReasons Sound { get; } = new();
        public MuteReasons Music { get; } = new();
        public ISoundEngineSettings[] Settings { get; private set; } = [];
        public Dictionary<string, SoundModel> Sounds { get; } = [];
        public Dictionary<string, MusicPlaylist> Playlists { get; } = [];

        public void Take(IEnumerable<ISoundEngineSettings> settings)
        {
            Settings = [.. settings.OrderBy(one => one.Priority)];
            Sounds.Clear();
            Playlists.Clear();
            foreach (var one in Settings)
            {
                foreach (var sound in one.SoundsModels) Sounds[sound.Id] = sound;
                foreach (var playlist in one.Playlists) Playlists[playlist.Id] = playlist;
            }
        }
    }

    /// <summary>The reasons for muting; each part of the game can add its own.</summary>
    sealed class MuteReasons
    {
        readonly HashSet<string> reasons = [];

        public event Action<bool>? Changed;

        public bool IsMuted => reasons.Count > 0;

        public void Add(string reason)
        {
            if (reasons.Add(reason) && reasons.Count == 1) Changed?.Invoke(true);
        }

        public void Remove(string reason)
        {
            if (reasons.Remove(reason) && reasons.Count == 0) Changed?.Invoke(false);
        }
    }
}
