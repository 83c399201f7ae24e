using Corvane.Stages;

namespace Corvane.Game.Shell;

/// <summary>Raises the pitch by a step for each card that reaches a foundation soon after the previous one.</summary>
public sealed class KlondikeSerialSoundAdapter(AudioManager audio)
{
    const double MaxSoundInterval = 2;
    const int Steps = 16, RollBackIndexOnOverflow = 4;

    int index;
    double lastPlayed;

    public void Play()
    {
        var now = Stage.Current.Time.SinceSceneLoaded;
        if (now - lastPlayed >= MaxSoundInterval) index = 0;
        else if (index + 1 < Steps) index++;
        else index -= RollBackIndexOnOverflow;
        lastPlayed = now;
        audio.PlaySound(SoundType.Foundation1 + index);
    }

    public void Reset()
    {
        index = 0;
        lastPlayed = 0;
    }
}
