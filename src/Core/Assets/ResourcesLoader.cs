using Corvane.Stages;

namespace Corvane.Core;

/// <summary>
/// Loads shipped assets by their path in the assets folder, without the extension:
/// pictures, sounds, texts, and records from JSON files. Returns null for a missing one.
/// </summary>
public sealed class ResourcesLoader
{
    public const string ConfigsFolderName = "Configs/";

    static readonly LibraryJsonProvider Json = new();

    public static T? LoadAsset<T>(string path) where T : class => Load<T>(Host.AssetsHere, path);

    /// <summary>Loads a JSON file that the game can't do without.</summary>
    /// <param name="path">Its path, without the ending.</param>
    /// <param name="read">Reads and checks its text; by default it is read as a record.</param>
    /// <exception cref="InvalidDataException">The file is missing or wrong; the message names it.</exception>
    public static T Require<T>(string path, Func<string, T?>? read = null) where T : class
    {
        var file = Path.Combine(Host.AssetsHere, path + ".json");
        try
        {
            return (read ?? Parse<T>)(File.ReadAllText(file)) ?? throw new InvalidDataException("It is empty.");
        }
        catch (Exception error)
        {
            throw new InvalidDataException($"{file} can't be used: {error.Message}", error);
        }
    }

    /// <summary>Loads on a worker thread and calls back in a later frame.</summary>
    public Routine LoadAssetAsync<T>(string path, Action<T?>? onComplete) where T : class =>
        Stage.Current.Routines.Run(LoadAssetRoutine(path, onComplete));

    /// <summary>Loads on a worker thread, as steps for the caller's own routine.</summary>
    public IEnumerator<Wait> LoadAssetRoutine<T>(string path, Action<T?>? onComplete) where T : class
    {
        var folder = Host.AssetsHere;
        var loading = Task.Run(() => Load<T>(folder, path));
        // The callback never runs inside the caller's own call, however fast the load was.
        yield return Wait.NextFrame;
        yield return Wait.For(loading);
        onComplete?.Invoke(loading.Result);
    }

    /// <summary>Loads everything in a folder, by name.</summary>
    public void LoadAssets<T>(string path, Action<T[]>? onComplete) where T : class
    {
        var folder = Path.Combine(Host.AssetsHere, path);
        var names = Directory.Exists(folder) ? Directory.GetFiles(folder).Select(Path.GetFileNameWithoutExtension) : [];
        onComplete?.Invoke([.. names.Order(StringComparer.Ordinal).Select(name => LoadAsset<T>($"{path.TrimEnd('/')}/{name}")).OfType<T>()]);
    }

    /// <summary>Releases the pictures that are no longer referenced.</summary>
    public void UnloadUnusedAssets() => Picture.ReleaseUnused();

    static T? Load<T>(string folder, string path) where T : class
    {
        if (typeof(T) == typeof(Picture)) return Picture.Find(path) as T;
        if (typeof(T) == typeof(Clip)) return Clip.Load(path) as T;

        var file = new[] { path + ".json", path + ".txt", path }.Select(name => Path.Combine(folder, name)).FirstOrDefault(File.Exists);
        if (file == null) return null;

        var text = File.ReadAllText(file);
        if (typeof(T) == typeof(string)) return text as T;
        try
        {
            return Parse<T>(text);
        }
        catch (Exception error)
        {
            Log.Here.Error(error, file);
            return null;
        }
    }

    static T? Parse<T>(string text) => (T?)Json.FromJson(text, typeof(T));
}
