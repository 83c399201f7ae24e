/*
 * Wraps another exception logger and puts a dump of the app's state below each message before
 * passing it on with the stack trace unchanged. AddCorvaneInfo empties the shared builder, then
 * AddGeneralInfo and AddGameInfo append their "name: value" lines to it through Add. When reading
 * the state fails, the report still goes out, with the reason in place of the dump.
 */
using System.Globalization;
using System.Text;
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>Adds the state of the app, and of the deal in play, to every crash report. Lines whose service isn't bound are left out.</summary>
public sealed class CorvaneExceptionLogger(ILumoExceptionLogger defaultLogger) : ILumoExceptionLogger
{
    readonly StringBuilder builder = new();

    public void LogException(string message, string stacktrace) => defaultLogger.LogException(AddCorvaneInfo(message), stacktrace);

    /// <summary>Returns the message with the state below it, or with the reason why the state can't be read.</summary>
    public string AddCorvaneInfo(string message)
    {
        try
        {
            // Clearing at the start, not at the end, also drops the lines that a failed gathering
            // left behind.
            builder.Clear().Append(message).Append("\n---Corvane Info---\n");
            AddGeneralInfo();
            AddGameInfo();
            return builder.ToString();
        }
        catch (Exception error)
        {
            // Only the text: a logged exception would be reported, and fail here again.
            Log.Here.Error(error.Message);
            // Built from the message alone, so lines gathered before the failure are not in the
            // report.
            return $"{message}\n no info, error on gathering Info: {error.Message}";
        }
    }

    /// <summary>
    /// Callers test the result for null and skip their lines, so a service that isn't bound costs
    /// only its own part of the dump.
    /// </summary>
    static T? Find<T>() where T : class => ProjectContext.GetInstance<T>();

    void AddGeneralInfo()
    {
        Add("Date Time", Stage.Current.Time.Now.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture));
        Add("Scene", Stage.Current.Scenes.Active.Name);
        if (Find<WindowsManager>() is { } windows)
        {
            // With no window open the value is null, and the line stays with nothing after the
            // colon.
            Add("Screen", windows.GetTop()?.GetType().Name);
            Add("Orientation", windows.Orientation);
        }
        if (Find<InputLocker>() is { } locker) Add("IsInputLocked", locker.IsLocked);
        if (Find<GameModeProvider>() is { } mode) Add("Current Game Mode", mode.CurrentGameMode);
        if (Find<IDrawModeProvider>() is { } draw)
        {
            Add("Draw Mode", draw.SelectedDrawMode);
            // Only the draw mode provider is tested; the scoring mode provider is expected to be
            // bound wherever that one is.
            Add("Score Mode", ProjectContext.Require<ScoringModeProvider>().SelectedScoringMode);
        }
        if (Find<CorvaneAbTestsController>() is { } groups) AddGroups(groups);
        if (Find<HighScoreProvider>() is { } run) Add("HS.NHS enabled", run.NhsEnabled);
        if (Find<AdsManagerCorvane>() is { } ads)
        {
            Add("Ads.CurrentAdState", ads.CurrentAdState);
            Add("Ads.MinDeals", ads.Pacing.MinDeals);
            Add("Ads.MinSolved", ads.Pacing.MinSolved);
        }
    }

    void AddGroups(CorvaneAbTestsController groups)
    {
        Add("AB.TournamentsGroup", groups.TournamentsGroup);
        Add("AB.VariablesGroup", groups.VariablesGroup);
        Add("AB.WinscreenNewGroup", groups.WinscreenNewGroup);
        Add("AB.GsuiTitleGroup", groups.GsuiTitleGroup);
        Add("AB.NewLoopGroup", groups.NewLoopGroup);
        Add("AB.VariablesOldGroup", groups.VariablesOldGroup);
        Add("AB.GsuiTitleOldGroup", groups.GsuiTitleOldGroup);
        Add("AB.WinscreenOldGroup", groups.WinscreenOldGroup);
    }

    void AddGameInfo()
    {
        // Outside the game scene the undo and hint counts are left out as well, not only the deal.
        if (!CorvaneSceneManager.IsCurrentScene(CorvaneSceneManager.GameScene)) return;
        if (Find<IDataProvider>() is { } store)
        {
            // A missing entry reads as -1, so the pattern skips both missing and zero counts; a
            // stored 3 gives "UndoCount: 3".
            if (store.GetValue("undo_count", -1) is > 0 and var undos) Add("UndoCount", undos);
            if (store.GetValue("hints_count", -1) is > 0 and var hints) Add("HintCount", hints);
        }
        if (Find<GamesManager>()?.Game is not { } game) return;

        // Each card is followed by a comma, the last one too: cards 5 and 12 give "||| Cards: 5,
        // 12, |||".
        if (game.Cards.Length > 0) Add("||| Cards", string.Concat(game.Cards.Select(card => card.ToString(CultureInfo.InvariantCulture) + ", ")) + "|||");
        Add("game.LevelNumber", game.LevelNumber);
        Add("game.GameStartPlacement", game.GameStartPlacement);
        Add("game.JokersCount", game.Stats.JokersCount);
        Add("game.MovesCount", game.Stats.MovesCount);
        Add("game.TimeInSeconds", game.Stats.TimeInSeconds);
        // The patterns match by length. Moves A, B, C give C here and B below; a single move gives
        // only this one, and an empty list neither.
        if (game.Moves is [.., var last]) AddMove("LastMove", last);
        if (game.Moves is [.., var beforeLast, _]) AddMove("BeforeLastMove", beforeLast);
    }

    void AddMove(string name, SerializedMove move)
    {
        Add(name + ".MoveType", move.MoveType);
        Add(name + ".SourceId", move.SourceId);
        Add(name + ".TargetId", move.TargetId);
    }

    /// <summary>
    /// Invariant formatting keeps numbers alike whatever the device's language, so reports can be
    /// compared.
    /// </summary>
    void Add(string name, object? value) => builder.Append(CultureInfo.InvariantCulture, $"{name}: {value}\n");
}
