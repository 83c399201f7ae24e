using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Awards;

/// <summary>The pictures of cups and tournament medals from the content service. Askers share one load and one picture, which lives until the last gives it back.</summary>
public sealed class CupSprites(ResourcesProvider content)
{
    static readonly uint TextureEntry = HashValue.Hash("texture");

    readonly Dictionary<string, Picture> loaded = [];
    readonly Dictionary<Picture, int> usages = [];
    readonly Dictionary<string, List<Asker>> loading = [];

    /// <summary>Raised with the id of a resource that has come. Who asked for it in vain can ask again.</summary>
    public event Action<string>? CupLoaded;

    /// <summary>Calls exactly one of the two, now or later. The picture is given back with <see cref="ReleaseCupSprite"/>.</summary>
    public void ProvideCupSprite(string? resourceId, Action<Picture> onSuccess, Action? onFailed = null)
    {
        if (string.IsNullOrEmpty(resourceId))
        {
            Log.Here.Error("[Awards] requesting cup sprite with empty/null tamlo id, call onFailed");
            onFailed?.Invoke();
        }
        else if (loaded.TryGetValue(resourceId, out var sprite) && usages.ContainsKey(sprite))
        {
            usages[sprite]++;
            onSuccess(sprite);
        }
        else if (loading.TryGetValue(resourceId, out var askers))
        {
            askers.Add(new(onSuccess, onFailed));
        }
        else
        {
            LoadCup(resourceId, [new(onSuccess, onFailed)]);
        }
    }

    /// <summary>Fetches a resource to the disk without making a picture of it.</summary>
    public void CacheCupSprite(string? resourceId)
    {
        if (string.IsNullOrEmpty(resourceId)) Log.Here.Error("[Awards] caching cup sprite with empty/null tamlo id");
        else if (!loading.ContainsKey(resourceId)) LoadCup(resourceId, []);
    }

    /// <summary>Gives back one use of a picture; one that is not in use is ignored.</summary>
    public void ReleaseCupSprite(Picture? sprite)
    {
        if (sprite == null || !usages.ContainsKey(sprite) || --usages[sprite] > 0) return;
        usages.Remove(sprite);
        sprite.Free();
    }

    void LoadCup(string resourceId, List<Asker> askers)
    {
        loading[resourceId] = askers;
        content.GetResourcePath(resourceId,
            file => CoroutineManager.StartCor(Read(resourceId, file)),
            () => Answer(resourceId, null),
            onRetrySuccess: _ => CupLoaded?.Invoke(resourceId));
    }

    IEnumerator<Wait> Read(string resourceId, string file)
    {
        if (loading[resourceId].Count == 0)
        {
            loading.Remove(resourceId);
            yield break;
        }
        var reading = SpriteReader.ReadAsync(file, TextureEntry, Stage.Current);
        yield return Wait.For(reading);
        if (reading.Result == null) content.InvalidateResource(resourceId);
        Answer(resourceId, reading.Result);
    }

    void Answer(string resourceId, Picture? sprite)
    {
        if (!loading.Remove(resourceId, out var askers)) return;
        if (sprite == null)
        {
            foreach (var asker in askers) asker.OnFailed?.Invoke();
            return;
        }
        // Counted before anyone is told: an asker may give the picture back at once.
        loaded[resourceId] = sprite;
        usages[sprite] = askers.Count;
        foreach (var asker in askers) asker.OnSuccess(sprite);
        CupLoaded?.Invoke(resourceId);
    }

    sealed record Asker(Action<Picture> OnSuccess, Action? OnFailed);
}
