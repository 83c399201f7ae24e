using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DailyChallenges;

/// <summary>Plays the module's own sounds, while the game has its sound on.</summary>
public sealed class DailyChallengeSoundController : IClickFeedback
{
    readonly IDailyChallengeAppStateSender appStateSender;
    readonly Dictionary<DailyChallengeSoundType, SoundSource> sources = [];

    /// <summary>Adds a source for each sound below <paramref name="host"/>.</summary>
    /// <exception cref="InvalidDataException">The settings lack a sound.</exception>
    public DailyChallengeSoundController(IDailyChallengeAppStateSender appStateSender, DailyChallengeSoundSettings soundSettings, SceneObject host)
    {
        this.appStateSender = appStateSender;
        foreach (var type in Enum.GetValues<DailyChallengeSoundType>())
        {
            var entry = Array.Find(soundSettings.Data, entry => entry.Type == type) ?? throw new InvalidDataException($"The daily challenges have no sound for {type}.");
            sources[type] = host.AddChild(type.ToString()).Add(new SoundSource { Clip = Clip.Load(entry.Clip) });
        }
    }

    /// <summary>Plays a sound from its start.</summary>
    public void PlaySound(DailyChallengeSoundType type)
    {
        if (appStateSender.IsSound) sources[type].Play();
    }

    public void PlayClick() => PlaySound(DailyChallengeSoundType.Click);

    /// <summary>The module has analytics events of its own, and none for single buttons.</summary>
    void IClickFeedback.ReportAction(string screenId, string action, bool isPopup) { }
}
