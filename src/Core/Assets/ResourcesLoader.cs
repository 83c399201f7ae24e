using Corvane.Stages;

namespace Corvane.Core;

/// <summary>
/// Loads what ships with the game by its path in the assets folder, without the ending:
/// pictures, sounds, texts, and records from JSON files. What is missing is null.
/// </summary>
public sealed class ResourcesLoader
{
    public const string ConfigsFolderName = "Configs/";

    static readonly LibraryJsonProvider Json = new();

    static string Folder { get; } = Path.Combine(AppContext.BaseDirectory, "assets");

    public static T? LoadAsset<T>(string path) where T : class
    {
        if (typeof(T) == typeof(Picture)) return Picture.Find(path) as T;
        if (typeof(T) == typeof(Clip)) return Clip.Load(path) as T;
        var file = new[] { path + ".json", path + ".txt", path }.Select(name => Path.Combine(Folder, name)).FirstOrDefault(File.Exists);
        if (file == null) return null;
        var text = File.ReadAllText(file);
        if (typeof(T) == typeof(string)) return text as T;
        try
        {
            return (T?)Json.FromJson(text, typeof(T));
        }
        catch (Exception error)
        {
            Log.Here.Error(error, file);
            return null;
        }
    }

    /// <summary>Loads on another thread and reports in a later frame.</summary>
    public Routine LoadAssetAsync<T>(string path, Action<T?>? onComplete) where T : class =>
        Stage.Current.Routines.Run(LoadAssetRoutine(path, onComplete));

    /// <summary>The same as steps for a routine of the caller's own.</summary>
    public IEnumerator<Wait> LoadAssetRoutine<T>(string path, Action<T?>? onComplete) where T : class
    {
        var loading = Task.Run(() => LoadAsset<T>(path));
        // However fast it was, the caller hears of it only after its own call.
        yield return Wait.NextFrame;
        yield return Wait.For(loading);
        onComplete?.Invoke(loading.Result);
    }

    /// <summary>Loads everything in a folder, by name.</summary>
    public void LoadAssets<T>(string path, Action<T[]>? onComplete) where T : class
    {
        var folder = Path.Combine(Folder, path);
        var names = Directory.Exists(folder) ? Directory.GetFiles(folder).Select(Path.GetFileNameWithoutExtension) : [];
        onComplete?.Invoke([.. names.Order(StringComparer.Ordinal).Select(name => LoadAsset<T>($"{path.TrimEnd('/')}/{name}")).OfType<T>()]);
    }

    /// <summary>Forgets the pictures that nobody shows.</summary>
    public void UnloadUnusedAssets() => Picture.ReleaseUnused();
}
