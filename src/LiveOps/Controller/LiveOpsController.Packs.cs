using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

// What the packs of the current event hold. Without an event, or before the pack is read, the answer is null or empty.
public sealed partial class LiveOpsController
{
    public string? GetLevelString(string? levelId) => CurrentEvent is { } ev && !string.IsNullOrEmpty(levelId)
        ? ResourceManager.LoadQzrString(levelId, ev.LevelPackId, LiveOpsResourceType.LevelsPack)
        : null;

    public byte[]? GetLevelBytes(string? levelId) => CurrentEvent is { } ev && !string.IsNullOrEmpty(levelId)
        ? ResourceManager.LoadQzrBytes(levelId, ev.LevelPackId, LiveOpsResourceType.LevelsPack)
        : null;

    public T? GetFromLevelsPack<T>() where T : class => CurrentEvent is { } ev ? ResourceManager.LoadFromLevelPack<T>(ev.LevelPackId) : null;

    /// <summary>Returns the open level pack, which the caller disposes.</summary>
    public QZRPackageParser? GetCurrentLevelPackParser() => CurrentEvent is { } ev ? ResourceManager.GetLevelPackParser(ev.LevelPackId) : null;

    public Picture? GetSpriteFromLevelsPack(string spritePath) =>
        CurrentEvent is { } ev ? GetSprite(spritePath, ev.LevelPackId, LiveOpsResourceType.LevelsPack, QzrTextureType.Standard) : null;

    public Picture? GetSprite(string spritePath, int packId, LiveOpsResourceType resourceType, QzrTextureType inPackType) =>
        ResourceManager.LoadQzrSprite(spritePath, packId, resourceType, inPackType);

    /// <summary>Returns the picture of an award: the current event's own, or else the one in the award's container.</summary>
    public Picture? GetSprite(LiveOpsGraphicReward? award) => award switch
    {
        null => null,
        { ResourceType: LiveOpsResourceType.CustomReward } => GetCustomAward((int)award.RewardValue),
        _ => GetSprite(award.Name, award.PackId, LiveOpsResourceType.CustomReward, award.InPackType),
    };

    public string GetPackByPackId(int packId, LiveOpsResourceType resourceType) => ResourceManager.GetResourceFile(packId, resourceType);

    /// <summary>Returns the path of any event's pack other than its banner.</summary>
    public string? GetPackFileByEventId(int eventId, LiveOpsResourceType resourceType)
    {
        if (resourceType == LiveOpsResourceType.Banner) throw new ArgumentOutOfRangeException(nameof(resourceType), resourceType, null);
        return FindEntry(eventId)?.GetPack(resourceType) is { } pack ? GetPackByPackId(pack.id, resourceType) : null;
    }

    /// <summary>Returns the award container of any event.</summary>
    public QzrLiveOpsPack? GetCustomAwardsPack(int eventId) => FindEntry(eventId) is { custom_awards: { awards: { } awards } pack } entry
        ? new(GetPackByPackId(pack.id, LiveOpsResourceType.CustomReward), entry.updated_at, pack.id,
            awards.Where(award => award?.name != null).DistinctBy(award => award!.id).ToDictionary(award => award!.id, award => HashValue.Hash(award!.name!)))
        : null;

    public List<RewardFrameAsset>? GetAllFrames() =>
        CurrentEventBundleData?.GetCustomAwards().Select(award => new RewardFrameAsset(award.Quality, award.Frame)).ToList();

    public Picture? GetFrame(int style) => FindAward(style)?.Frame;

    public Picture? GetCustomAward(int quality) => FindAward(quality)?.Sprite;

    public List<Picture> GetCustomAwards() =>
        CurrentEvent is { IsInitialized: true, BundleData: { } look } ? [.. look.GetCustomAwards().Select(award => award.Sprite)] : [];

    public (Color Top, Color Bottom) GetMainColors() => CurrentEventBundleData is { } look ? (look.EventTopColor, look.EventBottomColor) : default;

    public Picture? GetIcon(bool withBack) => withBack ? CurrentEventBundleData?.EventIconWithBack : CurrentEventBundleData?.EventIcon;

    public UiTemplate? GetUiTemplate<T>() => CurrentEvent?.Windows?.GetPrefab<T>(ScreenUtils.IsTablet);

    /// <summary>The current event runs on its own entry, which the configuration may have dropped since.</summary>
    LiveOpsEventConfig? FindEntry(int eventId) => eventId == CurrentEventId ? CurrentEventConfig : Config?.Find(eventId);

    QualityAward? FindAward(int quality) => CurrentEventBundleData?.GetCustomAwards().FirstOrDefault(award => award.Quality == quality);
}
