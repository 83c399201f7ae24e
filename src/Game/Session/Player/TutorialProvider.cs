using Corvane.Core;

namespace Corvane.Game.Session;

/// <summary>Stores whether the tutorial was completed.</summary>
public sealed class TutorialProvider(IDataProvider dataProvider)
{
    const string CompletedKey = "is_tutorial_completed";

    /// <summary>Raised when the tutorial is completed for the first time.</summary>
    public event Action? TutorialCompleted;

    public bool IsTutorialCompleted { get; private set; } = dataProvider.GetValue(CompletedKey, false);

    /// <summary>Whether the tutorial was started again from the settings.</summary>
    public bool StartedFromSettings { get; private set; }

    public void StartTutorial(bool startedFromSettings) => StartedFromSettings = startedFromSettings;

    public void FinishTutorial()
    {
        if (IsTutorialCompleted) return;
        IsTutorialCompleted = true;
        StartedFromSettings = false;
        dataProvider.SetValue(CompletedKey, true);
        TutorialCompleted?.Invoke();
    }
}
