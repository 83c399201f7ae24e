namespace Corvane.DevTools;

/// <summary>Collects screenshots of the app's screens, language by language.</summary>
public interface IMenuIteratorProvider
{
    /// <summary>With false, screens are only counted.</summary>
    void SetSaveScreens(bool on);

    /// <summary>Begins a set, named after the present time.</summary>
    void PrepareFullScreenSet();

    void OnStartLocale(string locale);

    /// <summary>Captures what the window shows, under this name.</summary>
    void OnScreenChanged(string screenName);

    void OnFinished();

    bool ShouldAutoStart();
}
