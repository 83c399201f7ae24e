/*
 * Translates what happens to the player's deals into the events that the LiveOps module listens
 * to, and forwards the module's requests to the game's services. Init connects the sources: saves
 * become progress, and opened, won and lost deals become level events, with other game modes
 * filtered out or, for a win, reported separately. Boosters used in abandoned deals are kept in
 * the data store and joined to those of the deal that finally wins. Level ids come from the
 * starter throughout, so the reports on one level agree.
 */
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.LiveOps;
using Corvane.Platform;
using Corvane.Stages;

namespace Corvane.Game.Adapters;

/// <summary>Tells the events how the player's deals go, and does what they ask of the game.</summary>
public sealed class CorvaneLiveOpsAppStateSender(
    LiveOpsLevelStarter starter, LiveOpsContentSegments segments, ILumoAppController app, TutorialProvider tutorial, WinCountProvider wins,
    AudioManager audio, IDataProvider store, TimeProvider time, Func<LiveOpsController> liveOps) : ILiveOpsAppStateSender
{
    public event LevelStartedHandler? LiveOpsLevelStarted;

    public event Action<string, float>? LiveOpsLevelProgressChanged;

    public event LevelCompleteHandler? LiveOpsLevelComplete;

    public event LevelFailedHandler? LiveOpsLevelFailed;

    public event Action? NotLiveOpsLevelComplete;

    /// <summary>
    /// Keeps no handlers here: they are attached directly to the tutorial provider, which raises
    /// the event.
    /// </summary>
    public event Action? TutorialComplete
    {
        add => tutorial.TutorialCompleted += value;
        remove => tutorial.TutorialCompleted -= value;
    }

    public event Action? SessionChanged;

    public bool IsTutorialComplete => tutorial.IsTutorialCompleted;

    public int SessionNumber => app.SessionNumber;

    public int LevelsComplete => wins.Count;

    /// <summary>
    /// A UTC date is converted to the local time zone of the time provider; a date of any other
    /// kind is returned unchanged.
    /// </summary>
    public DateTime InstallDate =>
        app.InstallDate is { Kind: DateTimeKind.Utc } utc ? TimeZoneInfo.ConvertTimeFromUtc(utc, time.LocalTimeZone) : app.InstallDate;

    /// <summary>Begins to follow sessions and deals.</summary>
    public void Init(DealReports deals, GameSaveProvider saves)
    {
        app.SessionStateChanged += state =>
        {
            if (state == LumoSessionState.started) SessionChanged?.Invoke();
        };
        saves.GameSaved += HandleGameSaved;
        deals.Opened += HandleGameStarted;
        deals.Won += InvokeLevelComplete;
        deals.Lost += InvokeLevelFailed;
        deals.Abandoned += AddCumulativeBoosters;
    }

    public void RequestLevelStart(PlayRequestData data) => starter.RequestLevelStart(data);

    /// <summary>
    /// Sounds are looked up by bare file name: a clip named "a/b.wav" is requested as "b", and a
    /// missing clip as an empty name.
    /// </summary>
    public void RequestPlaySound(AudioType audioType, Clip? clip, bool isOn) => audio.PLayLiveOpsSound(Path.GetFileNameWithoutExtension(clip?.Name ?? ""));

    /// <summary>
    /// The controller is fetched at the time of the call, not when this object is built.
    /// </summary>
    public int GetContentSegment() => segments.GetContentSegment(liveOps());

    /// <summary>Accepts every pack: an id that names no deal is replaced by a random one when it is played.</summary>
    public bool ValidateLevelPack(out string? error)
    {
        error = null;
        return true;
    }

    public string? GetBannerType() => null;

    public void DebugInvokeLiveOpsLevelComplete(string levelId, float progress, int time1S) => LiveOpsLevelComplete?.Invoke(levelId, progress, time1S, null);

    public void DebugInvokeLiveOpsLevelProgressChanged(string levelId, float progress) => LiveOpsLevelProgressChanged?.Invoke(levelId, progress);

    void HandleGameStarted(CorvaneGame game)
    {
        // A deal that is continued isn't new, so its start isn't reported a second time.
        if (game is { GameMode: GameMode.LiveOps, IsNewGame: true }) LiveOpsLevelStarted?.Invoke(LevelIdOf(game), game.LevelNumber);
    }

    void HandleGameSaved(GameSave save)
    {
        if (save.GameMode == GameMode.LiveOps) LiveOpsLevelProgressChanged?.Invoke(starter.LevelIdOf(save.SaveKey, save.LevelNumber), save.Progress);
    }

    void InvokeLevelComplete(CorvaneGame game)
    {
        if (game.GameMode != GameMode.LiveOps)
        {
            NotLiveOpsLevelComplete?.Invoke();
            return;
        }
        // Adds what earlier abandoned attempts at this level stored, so the boosters cover those
        // attempts too, while the time sent below is that of the winning deal's own stats.
        var used = EarlierBoosters(game).Add(game.Stats);
        OrderedDictionary<string, int> boosters = new() { ["joker"] = used.JokersCount, ["undo"] = used.UsedUndoCount, ["hint"] = used.UsedHintsCount };
        LiveOpsLevelComplete?.Invoke(LevelIdOf(game), progress: 1, game.Stats.TimeInSeconds, boosters);
    }

    void InvokeLevelFailed(CorvaneGame game)
    {
        // Progress is sent as 0 however much of the deal was solved.
        if (game.GameMode == GameMode.LiveOps) LiveOpsLevelFailed?.Invoke(LevelIdOf(game), progress: 0, game.Stats.TimeInSeconds);
    }

    void AddCumulativeBoosters(CorvaneGame game)
    {
        // Reads the stored sum, adds this deal and writes it back under the same key, so several
        // abandoned attempts accumulate.
        if (game.GameMode == GameMode.LiveOps) store.SetValue(BoosterKey(game), EarlierBoosters(game).Add(game.Stats));
    }

    /// <summary>
    /// The first attempt finds nothing stored and starts from a new record with the same key.
    /// </summary>
    LiveOpsStatsSave EarlierBoosters(CorvaneGame game) => store.GetValue<LiveOpsStatsSave?>(BoosterKey(game), null) ?? new(BoosterKey(game));

    /// <summary>
    /// The event's id is part of the key, so it must still be the current event when the deal ends
    /// for the earlier boosters to be found.
    /// </summary>
    string BoosterKey(CorvaneGame game) => LiveOpsStatsSave.KeyOf(liveOps().CurrentEventId, LevelIdOf(game));

    string LevelIdOf(CorvaneGame game) => starter.LevelIdOf(game.SaveKey, game.LevelNumber);
}
