using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

// Reading the packs on disk. What is missing or damaged is null, or an empty text.
public sealed partial class LiveOpsResourceManager
{
    const int PixelsPerUnit = 300;

    readonly Dictionary<(PackId Pack, string Entry), Picture> sprites = [];

    public byte[]? LoadQzrBytes(string entryName, int id, LiveOpsResourceType type)
    {
        try
        {
            return containers.GetResourceBytes(new PackId(type, id).FileName, entryName);
        }
        catch (InvalidDataException error)
        {
            Log.Here.Warning($"{LiveOpsSettings.Tag} The entry \"{entryName}\" can't be read: {error.Message}");
            return null;
        }
    }

    public string LoadQzrString(string entryName, int id, LiveOpsResourceType type) => Payload.Text(LoadQzrBytes(entryName, id, type));

    /// <summary>Returns an open level pack, which the caller disposes.</summary>
    public QZRPackageParser? GetLevelPackParser(int id) => containers.GetPackageParser(new PackId(LiveOpsResourceType.LevelsPack, id).FileName);

    /// <summary>Returns the record in the level pack's entry that is named like its type.</summary>
    public T? LoadFromLevelPack<T>(int id) where T : class =>
        LoadQzrString(typeof(T).Name, id, LiveOpsResourceType.LevelsPack) is { Length: > 0 } text ? json.FromJson<T>(text) : null;

    /// <summary>Reads a resource, localization or banner pack.</summary>
    public AssetBundle? LoadBundle(PackId pack) => bundles.LoadBundle(BundleName(pack.Id, pack.Type));

    /// <summary>Returns a record of a resource, localization or banner pack, by default the one named like its type.</summary>
    public T? LoadResource<T>(PackId pack, string? assetName = null) where T : class => bundles.LoadAsset<T>(BundleName(pack.Id, pack.Type), assetName);

    public UiTemplate? LoadBanner(int packId, IPackTemplates templates) => bundles.LoadBanner(BundleName(packId, LiveOpsResourceType.Banner), templates);

    /// <summary>Returns the picture of an entry, the same one until it is unloaded.</summary>
    public Picture? LoadQzrSprite(string entryName, int id, LiveOpsResourceType type, QzrTextureType textureType)
    {
        var key = (new PackId(type, id), entryName);
        if (sprites.GetValueOrDefault(key).Alive() is { } known) return known;
        if (LoadQzrBytes(entryName, id, type) is not { } bytes) return null;

        var sprite = textureType switch
        {
            QzrTextureType.Standard => DownloadedPicture.Read(bytes, entryName, PixelsPerUnit),
            QzrTextureType.ETC => Sprites.ToSprite(bytes, isPvr: true, PixelsPerUnit, entryName),
            _ => throw new ArgumentOutOfRangeException(nameof(textureType), "The type of texture obtained is unknown"),
        };
        if (sprite != null) sprites[key] = sprite;
        return sprite;
    }

    public Picture? LoadLevelPreviewQzrSprite(string levelId, int packId) =>
        LoadQzrSprite("Preview/" + levelId, packId, LiveOpsResourceType.LevelsPack, QzrTextureType.Standard);

    /// <summary>Ends a picture of <see cref="LoadQzrSprite"/>; returns false for any other.</summary>
    public bool UnloadResource(Picture? sprite)
    {
        if (sprite == null || !sprites.ContainsValue(sprite)) return false;
        sprites.Remove(sprites.First(pair => pair.Value == sprite).Key);
        sprite.Free();
        return true;
    }

    /// <summary>Ends all pictures of <see cref="LoadQzrSprite"/>.</summary>
    public void UnloadResources()
    {
        foreach (var sprite in sprites.Values) sprite.Free();
        sprites.Clear();
    }

    static string BundleName(int id, LiveOpsResourceType resourceType) =>
        resourceType is LiveOpsResourceType.ResourcePack or LiveOpsResourceType.Localization or LiveOpsResourceType.Banner
            ? new PackId(resourceType, id).FileName
            : throw new ArgumentOutOfRangeException(nameof(resourceType), resourceType, null);
}
