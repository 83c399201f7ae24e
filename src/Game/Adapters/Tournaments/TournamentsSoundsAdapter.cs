/*
 * Answers the tournaments' sound requests with the game's button click when the placement is a
 * click; other placements stay silent.
 */
using Corvane.Game.Shell;
using Corvane.Tournaments;

namespace Corvane.Game.Adapters;

/// <summary>Plays the game's click for the tournaments.</summary>
public sealed class TournamentsSoundsAdapter(AudioManager audio) : ITournamentsSoundsAdapter
{
    public void SoundRequested(TournamnetsSoundPlacement placement)
    {
        if (placement == TournamnetsSoundPlacement.click) audio.PlaySound(SoundType.ButtonClick);
    }
}
