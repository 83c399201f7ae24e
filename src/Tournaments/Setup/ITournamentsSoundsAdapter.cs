namespace Corvane.Tournaments;

/// <summary>The occasions on which the module wants a sound.</summary>
public enum TournamnetsSoundPlacement
{
    click,
}

/// <summary>Plays the game's sounds for the module.</summary>
public interface ITournamentsSoundsAdapter
{
    void SoundRequested(TournamnetsSoundPlacement placement);
}
