using Corvane.Awards;
using Corvane.Stages;

namespace Corvane.Tournaments;

/// <summary>Gets the pictures of medals from the awards module, which downloads and shares them.</summary>
public sealed class TournamentMedalSpriteManager(CupSprites awards)
{
    /// <summary>Asks for a picture; nothing is called when there is no id, or when it does not come.</summary>
    public void ProvideMedalSprite(string? medalId, Action<Picture> onLoaded)
    {
        if (!string.IsNullOrEmpty(medalId)) awards.ProvideCupSprite(medalId, onLoaded);
    }

    public void ReleaseMedalSprite(Picture? sprite) => awards.ReleaseCupSprite(sprite);

    /// <summary>Has a picture downloaded before it is needed.</summary>
    public void CacheMedal(string medalId) => awards.CacheCupSprite(medalId);
}
