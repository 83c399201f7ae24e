namespace Corvane.Awards;

public enum AwardsSoundPlacements
{
    click,
}

/// <summary>Plays the game's sound for something that happens on the awards screen.</summary>
public interface IAwardsAdapterSounds
{
    void SoundRequest(AwardsSoundPlacements placement);
}
