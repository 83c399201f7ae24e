using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>The occasions on which the module's screens make a sound.</summary>
public enum AudioPlacement
{
    None,
    ButtonClick,
    WinSound,
    TrophySound,
}

/// <summary>Whether a sound belongs to a control or to an effect.</summary>
public enum AudioType
{
    None,
    Ui,
    Gfx,
}

/// <summary>Which clip plays on which occasion.</summary>
public sealed record LiveOpsSoundSettings(IReadOnlyList<LiveOpsSoundSettings.AudioData> Data)
{
    public sealed record AudioData(AudioPlacement Placement, AudioType AudioType, Clip? Clip);
}

/// <summary>Asks the game to play the module's sounds.</summary>
public sealed class LiveOpsSoundManager(LiveOpsSoundSettings settings)
{
    public event Action<AudioType, Clip?, bool>? SoundRequest;

    /// <summary>Requests the first sound listed for a placement; a placement without one is silent.</summary>
    public void RequestSound(AudioPlacement placement, bool isOn = true)
    {
        if (settings.Data.FirstOrDefault(entry => entry.Placement == placement) is { } sound) SoundRequest?.Invoke(sound.AudioType, sound.Clip, isOn);
    }
}
