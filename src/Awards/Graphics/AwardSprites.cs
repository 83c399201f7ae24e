using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Awards;

/// <summary>Gives each award its picture: from the local catalog, from a stored package, or from the content service.</summary>
public sealed class AwardSprites(AwardsManagerLocalGraphicCatalog catalog, AwardPackages packages, CupSprites cups)
{
    /// <summary>Whether the picture can be had without the awards service.</summary>
    public bool IsAwardGraphicExists(AwardMeta award) =>
        award.is_local_graphic ? catalog.IsExists(award.id)
        : IsInPackage(award) ? File.Exists(packages.GetPath(award).File)
        : !string.IsNullOrEmpty(award.resource_id);

    /// <summary>Calls back exactly once, now or later, with the picture or null. A picture is given back with <see cref="ReleaseAwardSprite"/>.</summary>
    public void GetAwardSpriteAsync(AwardMeta award, Action<AwardMeta, Picture?> callback)
    {
        if (award.is_local_graphic) callback(award, catalog.GetAwardSprite(award.id));
        else if (!IsAwardGraphicExists(award)) callback(award, null);
        else if (IsInPackage(award)) CoroutineManager.StartCor(ReadFromPackage(award, callback));
        else cups.ProvideCupSprite(award.resource_id, sprite => callback(award, sprite), () => callback(award, null));
    }

    public void ReleaseAwardSprite(AwardMeta award, Picture sprite)
    {
        if (award.is_local_graphic) return;
        if (IsInPackage(award)) sprite.Free();
        else cups.ReleaseCupSprite(sprite);
    }

    public Picture? GetFrameSprite(AwardFrameType type) => catalog.GetFrame(type);

    static bool IsInPackage(AwardMeta award) => award is AwardEvent { EventType: AwardEventType.LiveOps };

    IEnumerator<Wait> ReadFromPackage(AwardMeta award, Action<AwardMeta, Picture?> callback)
    {
        var (file, hash) = packages.GetPath(award);
        var reading = SpriteReader.ReadAsync(file!, hash, Stage.Current);
        yield return Wait.For(reading);
        if (reading.Result == null) packages.Forget(award);
        callback(award, reading.Result);
    }
}
