using Corvane.Awards;
using Corvane.Game.Shell;

namespace Corvane.Game.Adapters;

/// <summary>Gives the awards screen the game's button click.</summary>
public sealed class CorvaneAwardsAdapterSounds(AudioManager audio) : IAwardsAdapterSounds
{
    public void SoundRequest(AwardsSoundPlacements placement) => audio.PlaySound(SoundType.ButtonClick);
}
