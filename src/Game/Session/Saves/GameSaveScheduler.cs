using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.Game.Session;

/// <summary>Saves the deal in play: soon after each move, every few seconds, and at once when the window loses focus.</summary>
public sealed class GameSaveScheduler(CoreGameController controller, GamesManager games, GameSaveProvider saves, IGameTable table) : Component
{
    const int SaveInterval = 5;

    /// <summary>The longest time in seconds that a save waits for the cards to stop; with a fast player they never do.</summary>
    const double LongestWait = 1;

    double? requestTime;

    /// <summary>Saves as soon as no card moves, within a second at most, or at once if <paramref name="instant"/> is set.</summary>
    public void RequestGameSave(bool instant = false)
    {
        requestTime ??= Stage.Time.Real;
        if (instant) Save();
    }

    public void RequestGameSave(int framesDelay) => Deferred.WaitFrames(framesDelay, () => RequestGameSave(), this);

    protected override void OnCreated() => controller.OnSecondsChanged += OnSecondsChanged;

    protected override void OnUpdate()
    {
        if (requestTime == null) return;
        if (!table.AreCardsMoving || Stage.Time.Real - requestTime >= LongestWait) Save();
    }

    protected override void OnFocusChanged(bool focused)
    {
        if (!focused) Save();
    }

    protected override void OnPauseChanged(bool paused)
    {
        if (paused) Save();
    }

    protected override void OnQuit() => Save();

    protected override void OnDestroyed() => controller.OnSecondsChanged -= OnSecondsChanged;

    void OnSecondsChanged(int seconds)
    {
        if (seconds - controller.Game.LastTimeSaved >= SaveInterval) RequestGameSave();
    }

    void Save()
    {
        requestTime = null;
        // Not the controller's deal: while the scene fades out, the next one has already taken its place and its save.
        saves.SaveGame(games.Game!);
    }
}
