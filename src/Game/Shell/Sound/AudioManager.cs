using Corvane.Core;
using Corvane.Ui;

namespace Corvane.Game.Shell;

/// <summary>Plays the game's sounds, unless the player has turned them off.</summary>
public sealed class AudioManager
{
    const string SoundMuteReason = "settings_sound_off", EnabledKey = "sounds_enabled", SoundsConfigName = "SoundsConfigSpider";

    readonly IDataProvider store;
    bool isSoundsEnabled;

    public AudioManager(IDataProvider store)
    {
        this.store = store;
        IsSoundsEnabled = store.GetValue(EnabledKey, true);
        new ResourcesLoader().LoadAssetAsync<SoundEngineSettings>(ResourcesLoader.ConfigsFolderName + SoundsConfigName, settings =>
        {
            if (settings != null) PlaybackController.AddSettings(settings);
        });
    }

    /// <summary>The player's sound setting, which is stored.</summary>
    public bool IsSoundsEnabled
    {
        get => isSoundsEnabled;
        set
        {
            isSoundsEnabled = value;
            if (value) PlaybackController.RemoveSoundMuteReason(SoundMuteReason);
            else PlaybackController.AddSoundMuteReason(SoundMuteReason);
            store.SetValue(EnabledKey, value);
        }
    }

    /// <summary>Plays a sound, and calls back at its end, even while the game is muted.</summary>
    public void PlaySound(SoundType type, Action? played = null) => PlaySoundWithDelay(type, 0, played);

    public void PlaySoundWithDelay(SoundType type, double delay, Action? completed = null) =>
        PlaybackController.PlaySound(type, delay, onPlaySoundFinished: completed);

    /// <summary>Stops the play of a sound that was started last.</summary>
    public void StopSound(SoundType type) => PlaybackController.StopLastSound(type);

    public void StopAllSounds() => PlaybackController.StopAllSounds();

    /// <summary>Plays the game's sound for the name of a clip of the events module.</summary>
    public void PLayLiveOpsSound(string clip) => PlaySound(clip switch
    {
        "ButtonClick" => SoundType.LiveOpsButtonClick,
        "WinSound" => SoundType.LiveOpsWinSound,
        "TrophySound" => SoundType.LiveOpsTrophySound,
        _ => SoundType.ButtonClick,
    });
}
